import type { IEventLog } from '#core/trackers/log/IEventLog';
import type { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import type { IMap } from '#products/corvane/ui/map/Map';

/** Leads from a page to the place of the event that was tapped there. */
export function showEvent(event: IEventLog, page: Page): void {
  if (event.getPositionId() && event.getGeoPos()) {
    page.leadTo<IMap>('mapPage', (map) => map.showEventLog(event));
  } else tellUser('POSITION_UNKNOWN');
}
