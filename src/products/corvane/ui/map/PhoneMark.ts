import { GeoLocationFactory } from '#core/geo/GeoLocationFactory';
import { GeoObject } from '#core/geo/GeoObject';
import type { IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import type { IMapMarker } from '#core/geo/maps/IGeoMap';
import { PositionError } from '#core/geo/PositionError';
import { GeoPoint } from '#core/math/GeoPoint';

/** The phone's own place on the map. It is watched until the mark is removed. */
export class PhoneMark extends GeoObject {
  private readonly m_source = GeoLocationFactory.createInstance({ timeout: 1000 });

  constructor(
    private readonly m_marker: IMapMarker,
    /** Called when the user does not let the application know where he is. */
    onDenied: () => void,
  ) {
    super();
    this.m_source.addCBWatchPosition(
      (point) => this.moveTo(point),
      ({ code }) => code === PositionError.PERMISSION_DENIED && onDenied(),
    );
  }

  remove(): void {
    this.m_source.release();
    this.m_marker.remove();
  }

  private moveTo({ lat, lng }: IGeoLocationPoint): void {
    const place = new GeoPoint(Number(lng), Number(lat));
    if (!place.isValid()) return;
    this.m_marker.setPosition(place, true);
    this.setPos(place);
  }
}
