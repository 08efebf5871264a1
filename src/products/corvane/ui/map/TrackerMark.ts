import { findAddress } from '#core/geo/geocoders/findAddress';
import type { IMapMarker } from '#core/geo/maps/IGeoMap';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { findHeading } from '#core/trackers/findHeading';
import type { ITracker } from '#core/trackers/ITracker';
import { MapMark } from './MapMark';

const describe = (tracker: ITracker, address: string): string => {
  const { lat, lng } = tracker.getGeoPos()!;
  const coords = Strings.get('GEO_COORDS', lat!, lng!);
  return fill('TRACKER_INFO_TOOLTIP_TEMPLATE', { name: tracker.getName(), address, coords });
};

/** A vehicle on the map, which moves with it as long as it follows it. */
export class TrackerMark extends MapMark {
  /** What the vehicle was called when it was put there. */
  readonly name: string;
  private readonly m_onMove = () => {
    const place = this.tracker.getGeoPos();
    this.m_marker.setPosition(place?.isValid() ? place : null, true);
    this.m_marker.pointTo?.(findHeading(this.tracker));
    this.updateInfo();
  };

  constructor(
    marker: IMapMarker,
    readonly tracker: ITracker,
  ) {
    super(
      marker,
      () => findAddress(tracker.getGeoPos()),
      (address) => describe(tracker, address),
    );
    this.name = tracker.getName();
  }

  follow(): void {
    WatchHelper.addWatch('setPos', this.tracker, this.m_onMove);
    this.m_onMove();
  }

  rest(): void {
    WatchHelper.removeWatch('setPos', this.tracker, this.m_onMove);
    this.closeInfo();
  }

  override remove(): void {
    this.rest();
    super.remove();
  }
}
