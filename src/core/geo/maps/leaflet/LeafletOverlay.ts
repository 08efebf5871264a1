import { type Map as Leaflet, Point as Pixel } from 'leaflet';
import type { IMapOverlay, IMapProjection, LatLng, OverlayCallbacks } from '#core/geo/maps/IGeoMap';
import { Point } from '#core/math/Point';
import { originOf, type View } from './view';

const PANE = 'viewPane';

/** A plane above the markers. What stands on it goes along while the map zooms. */
export class LeafletOverlay implements IMapOverlay, IMapProjection {
  private readonly m_pane: HTMLElement;
  private m_isAttached = false;
  /** Where the map is going. */
  private m_target?: View;
  private readonly m_events = {
    viewreset: () => this.draw(),
    zoom: () => this.draw(true),
    moveend: () => this.draw(),
    zoomanim: (target: View) => this.draw(true, target),
  };

  constructor(
    private readonly m_map: Leaflet,
    private readonly m_callbacks: OverlayCallbacks,
  ) {
    this.m_pane = m_map.getPane(PANE) ?? m_map.createPane(PANE);
  }

  getProjection(): IMapProjection | undefined {
    const { x, y } = this.m_map.getSize();
    return x && y ? this : undefined;
  }

  getAttached(): boolean {
    return this.m_isAttached;
  }

  setAttached(attached: boolean): void {
    if (attached === this.m_isAttached) return;
    this.m_isAttached = attached;
    if (attached) {
      this.m_callbacks.onAdd(this.m_pane);
      this.m_map.on(this.m_events);
      this.draw();
    } else {
      this.m_map.off(this.m_events);
      this.m_callbacks.onRemove();
    }
  }

  fromLatLngToDivPixel(place: LatLng): Point {
    const [map, target] = [this.m_map, this.m_target];
    const { x, y } = target
      ? map.project(place, target.zoom).subtract(originOf(map, target)).round()
      : map.latLngToLayerPoint(place);
    return new Point(x, y);
  }

  fromDivPixelToLatLng({ x, y }: Point): LatLng {
    return this.m_map.layerPointToLatLng(new Pixel(x, y));
  }

  private draw(isZooming = false, target?: View): void {
    this.m_target = target;
    this.m_callbacks.draw(isZooming);
    this.m_target = undefined;
  }
}
