import type { IMapOverlay, IMapProjection, OverlayCallbacks } from '#core/geo/maps/IGeoMap';
import { Point } from '#core/math/Point';
import type { ApiMap, ApiOverlay, MapApi } from './MapApi';

export class GoogleOverlay implements IMapOverlay {
  private readonly m_overlay: ApiOverlay;

  constructor(
    private readonly m_api: MapApi,
    private readonly m_map: ApiMap,
    callbacks: OverlayCallbacks,
  ) {
    this.m_overlay = Object.assign(new m_api.OverlayView(), callbacks, {
      // No other pane takes taps.
      onAdd: () => callbacks.onAdd(this.m_overlay.getPanes()!.overlayMouseTarget),
    });
  }

  getProjection(): IMapProjection | undefined {
    const projection = this.m_overlay.getProjection();
    // Whatever its type says, there is none before `onAdd`, and on a hidden page one that can't place anything.
    if (!projection?.fromLatLngToDivPixel(this.m_map.getCenter() ?? null)) return undefined;
    const { LatLng, Point: Pixel } = this.m_api;
    return {
      fromLatLngToDivPixel: ({ lat, lng }) => {
        const { x, y } = projection.fromLatLngToDivPixel(new LatLng(lat, lng))!;
        return new Point(x, y);
      },
      fromDivPixelToLatLng: ({ x, y }) => projection.fromDivPixelToLatLng(new Pixel(x, y))!.toJSON(),
    };
  }

  getAttached(): boolean {
    return Boolean(this.m_overlay.getMap());
  }

  setAttached(attached: boolean): void {
    this.m_overlay.setMap(attached ? this.m_map : null);
  }
}
