import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';

/** Hands an answer on if the same tracker is still selected when it comes; otherwise it ends as cancelled. */
export function whileSelected<D extends unknown[]>(
  request: Outcome<D, RequestFailure>,
): Outcome<D, RequestFailure> {
  const tracker = appDomain.app.getTracker();
  return whileWanted(request, () => appDomain.app.getTracker() === tracker);
}
