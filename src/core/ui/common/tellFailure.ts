import type { Outcome } from '#core/base/Deferred';
import { isCancelled } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from './BaseUIControl';
import { explainFailure } from './explainFailure';
import type { IPage } from './IPage';

interface Told {
  textId?: string;
  /** Where the request began. Who has gone elsewhere since then reads its title. */
  page?: IPage;
  /** What he wanted there, in the place of that title. */
  topicId?: string;
}

/** Tells the user that a request has failed, wherever he is. Nobody hears of one that ended with its user. */
export function tellFailure(
  failure: readonly unknown[],
  { textId = 'ERROR_MESSAGE', page, topicId }: Told = {},
): void {
  tell(failure, Strings.get(textId), page, topicId && Strings.get(topicId));
}

/** The same with the reason, where that may help him. */
export function tellReason(failure: readonly unknown[], page?: IPage): void {
  tell(failure, explainFailure(failure), page);
}

/** Tells its user that a load has failed, unless he has left the page. While he enters his PIN, that waits. */
export function tellLoadFailure(control: BaseUIControl, load: Outcome<unknown[], RequestFailure>): void {
  control.whenHere(load).fail(appDomain.app.getUIManager().alertHttpError);
}

function tell(failure: readonly unknown[], text: string, page?: IPage, topic?: string): void {
  if (isCancelled(failure as unknown as RequestFailure)) return;
  const hasLeft = page && !page.isSeen();
  const title = hasLeft && (topic || page.getTitle());
  appDomain.app.getUIManager().alert(text, title || Strings.get('ERROR'));
}
