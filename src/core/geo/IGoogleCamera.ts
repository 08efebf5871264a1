import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { GeoBounds, IGeoObject, LatLng } from './IGeoObject';

/**
 * Moves a map, and keeps one object in its view. It tells of "clearWatch" when it gives that up because
 * the user has moved the map away.
 */
export interface IGoogleCamera extends Observable {
  /**
   * Follows an object, or none. The outcome is resolved when the object has a position. `zoom` is that of
   * `fitObject`.
   */
  watchObject(
    object: IGeoObject | null,
    center?: boolean,
    fitBounds?: boolean,
    zoom?: true | number,
  ): Outcome<[]> | undefined;
  /** Stops following; with `trigger` it tells so. */
  clearWatch(trigger?: boolean): void;
  /** Centres on the followed object as soon as it has a position and the map stands still. */
  showCenterObject(): void;
  /** Shows an object by its bounds; one without them at the camera's own zoom (true) or at least at the given one. */
  fitObject(object: IGeoObject, zoom?: true | number): void;
  fitBounds(southWest: LatLng, northEast: LatLng): void;
  getCenter(): GeoPoint;
  setCenter(lat: number, lng: number): void;
  getZoom(): number;
  setZoom(zoom: number): void;
  /** Shows a whole route; an empty one leaves the place and takes the default zoom. */
  showRoute(routeView: { getBounds(): GeoBounds | null }, defaultZoom?: number): void;
}
