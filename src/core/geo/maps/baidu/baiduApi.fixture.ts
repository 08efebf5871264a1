import type { ApiMap, ApiPoint, BaiduApi, BaiduMarker } from './BaiduApi';

/** For tests: a small stand-in for the second map provider's script. Its map only writes where it looks. */

class Point implements ApiPoint {
  constructor(
    readonly lng: number,
    readonly lat: number,
  ) {}
}

/** Whatever is made of the script and only handed back to it. */
class Thing {
  readonly values: unknown[];

  constructor(...values: unknown[]) {
    this.values = values;
  }

  getPosition = () => this.values[0] as ApiPoint;
}

/** So many degrees are seen at either side of the middle. */
const VIEW = 0.01;

export class FakeBaiduMap implements ApiMap {
  readonly things: Thing[] = [];
  private readonly m_listeners: [name: string, listener: () => void][] = [];
  private m_center!: ApiPoint;
  private m_zoom = 0;

  constructor(private readonly m_div: HTMLElement) {
    maps.push(this);
  }

  addEventListener = (name: string, listener: () => void) => void this.m_listeners.push([name, listener]);
  addControl = (control: Thing) => void this.things.push(control);
  addOverlay = (overlay: Thing) => void this.things.push(overlay);
  enableScrollWheelZoom = () => {};
  checkResize = () => this.fire('resize');
  getCenter = () => this.m_center;
  getZoom = () => this.m_zoom;

  centerAndZoom(center: ApiPoint, zoom: number): void {
    this.m_center = center;
    this.m_zoom = zoom;
    this.m_div.textContent = `${center.lng.toFixed(4)}, ${center.lat.toFixed(4)}, zoom ${zoom}`;
  }

  setCenter(center: ApiPoint): void {
    this.centerAndZoom(center, this.m_zoom);
    this.fire('moveend');
  }

  setZoom(zoom: number): void {
    this.fire('zoomstart');
    this.centerAndZoom(this.m_center, zoom);
    this.fire('zoomend');
  }

  getBounds(): { containsPoint(place: ApiPoint): boolean } {
    const { lat, lng } = this.m_center;
    return { containsPoint: (place) => Math.hypot(place.lat - lat, place.lng - lng) < VIEW };
  }

  setViewport([southWest, northEast]: ApiPoint[]): void {
    this.setCenter(new Point((southWest!.lng + northEast!.lng) / 2, (southWest!.lat + northEast!.lat) / 2));
  }

  /** A finger moves the map. */
  drag(lng: number): void {
    this.fire('dragstart');
    this.setCenter(new Point(this.m_center.lng + lng, this.m_center.lat));
  }

  private fire(name: string): void {
    for (const [wanted, listener] of this.m_listeners) if (wanted === name) listener();
  }
}

/** All maps that were made, the oldest first. */
export const maps: FakeBaiduMap[] = [];

const BMap: BaiduApi = {
  Map: FakeBaiduMap as unknown as BaiduApi['Map'],
  Point,
  Size: Thing,
  Icon: Thing,
  Marker: Thing as new (place: ApiPoint, options: object) => BaiduMarker,
  NavigationControl: Thing,
  ScaleControl: Thing,
  MapTypeControl: Thing,
};
Object.assign(window, { BMap });
