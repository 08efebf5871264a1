import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { Page } from '#core/ui/common/Page';
import type { IMap } from '#products/corvane/ui/map/Map';

/** Leads from a page to the place of the event that was tapped there. */
export function showEvent(event: IEventLog | undefined, page: Page): void {
  if (!event) return;
  if (event.getPositionId() && event.getGeoPos()) {
    page.leadTo<IMap>('mapPage', (map) => map.showEventLog(event));
  } else appDomain.app.getUIManager().alert(Strings.get('POSITION_UNKNOWN'), Strings.get('ATTENTION'));
}
