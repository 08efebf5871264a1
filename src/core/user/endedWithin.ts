import { Deferred, type Outcome } from '#core/base/Deferred';
import { after, cancel } from '#platform/clock';

/** Resolved when all of these have ended, whichever way, or when the time is up. */
export function endedWithin(milliseconds: number, outcomes: readonly Outcome[]): Outcome<[]> {
  const ended = new Deferred<[]>();
  const timer = after(milliseconds, () => ended.resolve());
  ended.done(() => cancel(timer));
  const onEnd = () => {
    if (outcomes.every((outcome) => outcome.state() !== 'pending')) ended.resolve();
  };
  for (const outcome of outcomes) outcome.always(onEnd);
  if (!outcomes.length) ended.resolve();
  return ended.promise();
}
