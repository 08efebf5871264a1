import type { IMapMarker } from '#core/geo/maps/IGeoMap';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import { MapMark } from './MapMark';

const describe = (event: IEventLog, address: string): string => {
  const time = Strings.get('DATE_FORMAT_FULL', new Date(event.getTime() * 1000));
  return fill('MAP_EVENT_LOG_GEO_INFO_TEMPLATE', { name: event.getName(), time, address });
};

/** Where an event happened. Its bubble opens by itself. */
export class EventMark extends MapMark {
  constructor(marker: IMapMarker, event: IEventLog) {
    super(
      marker,
      () => event.getAddress(),
      (address) => describe(event, address),
    );
    this.showInfo();
  }
}
