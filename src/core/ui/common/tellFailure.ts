import { isCancelled } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';

/** Tells the user that a request has failed. Nobody hears of one that ended with its user. */
export function tellFailure(failure: readonly unknown[], textId = 'ERROR_MESSAGE'): void {
  if (!isCancelled(failure as unknown as RequestFailure))
    appDomain.app.getUIManager().alert(Strings.get(textId), Strings.get('ERROR'));
}
