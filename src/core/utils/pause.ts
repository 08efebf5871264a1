import { Deferred, type Outcome } from '#core/base/Deferred';
import { after } from '#platform/clock';

/** Resolved so many milliseconds later. */
export function pause(milliseconds: number): Outcome<[], never> {
  const over = new Deferred<[], never>();
  after(milliseconds, () => over.resolve());
  return over.promise();
}
