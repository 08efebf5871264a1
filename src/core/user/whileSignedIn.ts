import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';

/** Hands an answer on as long as the user who has asked for it is there; afterwards it ends as cancelled. */
export function whileSignedIn<D extends unknown[], F extends unknown[] = RequestFailure>(
  request: Outcome<D, F>,
): Outcome<D, F> {
  const user = appDomain.app.getUser();
  return whileWanted(request, () => user === appDomain.app.getUser());
}
