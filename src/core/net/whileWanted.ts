import { Deferred, type Outcome } from '#core/base/Deferred';
import { CANCELLED } from './cancelled';
import type { RequestFailure } from './RequestFailure';

/** Hands an answer on if it is still wanted when it comes; otherwise the request ends as cancelled. */
export function whileWanted<D extends unknown[], F extends unknown[] = RequestFailure>(
  request: Outcome<D, F>,
  isWanted: () => boolean,
): Outcome<D, F> {
  const result = new Deferred<D, F>();
  const cancelled = CANCELLED as unknown as F;
  request
    .progress((...news) => result.notify(...news))
    .done((...answer) => {
      if (isWanted()) result.resolve(...answer);
      else result.reject(...cancelled);
    })
    .fail((...failure) => result.reject(...(isWanted() ? failure : cancelled)));
  return result.promise();
}
