import type { Outcome } from '#core/base/Deferred';
import { isCancelled } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from './BaseUIControl';
import { explainFailure } from './explainFailure';
import type { IPage } from './IPage';

/**
 * Tells the user that a request has failed. Who has gone elsewhere since he began it on a page reads which one that
 * was, or what he wanted there, where the page's heading doesn't say so. Nobody hears of a request that ended with its
 * user.
 */
export function tellFailure(
  failure: readonly unknown[],
  textId = 'ERROR_MESSAGE',
  page?: IPage,
  topicId?: string,
): void {
  tell(failure, Strings.get(textId), page, topicId && Strings.get(topicId));
}

/** The same with the reason, where that may help him. */
export function tellReason(failure: readonly unknown[], page?: IPage): void {
  tell(failure, explainFailure(failure), page);
}

/** Tells of a load that fails who is still on its page, or when he is back from his PIN. */
export function tellLoadFailure(control: BaseUIControl, load: Outcome<unknown[], RequestFailure>): void {
  control.whenHere(load).fail(appDomain.app.getUIManager().alertHttpError);
}

function tell(failure: readonly unknown[], text: string, page?: IPage, topic?: string): void {
  if (isCancelled(failure as unknown as RequestFailure)) return;
  const hasLeft = page && !page.isSeen();
  const title = hasLeft && (topic || page.getTitle());
  appDomain.app.getUIManager().alert(text, title || Strings.get('ERROR'));
}
