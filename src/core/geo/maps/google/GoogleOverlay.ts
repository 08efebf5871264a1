import type { IMapOverlay, IMapProjection, OverlayCallbacks } from '#core/geo/maps/IGeoMap';
import { Point } from '#core/math/Point';
import { type ApiMap, type ApiOverlay, type MapApi, toPlace } from './MapApi';

export class GoogleOverlay implements IMapOverlay {
  private readonly m_overlay: ApiOverlay;

  constructor(
    private readonly m_api: MapApi,
    private readonly m_map: ApiMap,
    callbacks: OverlayCallbacks,
  ) {
    this.m_overlay = Object.assign(new m_api.OverlayView(), callbacks);
  }

  /** No other pane takes taps. */
  getPane(): HTMLElement {
    return this.m_overlay.getPanes().overlayMouseTarget;
  }

  getProjection(): IMapProjection | undefined {
    const projection = this.m_overlay.getProjection();
    const { LatLng, Point: Pixel } = this.m_api;
    return (
      projection && {
        fromLatLngToDivPixel: ({ lat, lng }) => {
          const { x, y } = projection.fromLatLngToDivPixel(new LatLng(lat, lng));
          return new Point(x, y);
        },
        fromDivPixelToLatLng: ({ x, y }) => toPlace(projection.fromDivPixelToLatLng(new Pixel(x, y))),
      }
    );
  }

  getAttached(): boolean {
    return Boolean(this.m_overlay.getMap());
  }

  setAttached(attached: boolean): void {
    this.m_overlay.setMap(attached ? this.m_map : null);
  }
}
