import { Observable } from '#core/base/Observable';
import type { GeoBounds } from '#core/geo/IGeoObject';
import type { GeoMapOptions, LatLng } from '#core/geo/maps/IGeoMap';
import { readGlobal } from '#platform/script';
import type { ApiMap, ApiPoint, BaiduApi, BaiduMarker } from './BaiduApi';
import { bdToWGS, type Place, wgsToBD } from './datum';

/** What the script tells of, and how other maps call that. */
const EVENTS = {
  dragstart: 'dragstart',
  zoomstart: 'zoom_changed',
  zoomend: 'idle',
  moveend: 'idle',
  resize: 'resize',
};

export interface BaiduMarkerOptions {
  position: LatLng;
  icon: { url: string; w: number; h: number; anchor: { x: number; y: number } };
  title?: string;
}

/** The map of the second provider, drawn by his script. Its places are those that satellites tell. */
export class BaiduMap extends Observable {
  private readonly m_map: ApiMap;

  constructor(
    private readonly m_api: BaiduApi,
    private readonly m_div: HTMLElement,
    { center, zoom, ...options }: GeoMapOptions,
  ) {
    super();
    this.m_map = new m_api.Map(m_div, options);
    this.m_map.centerAndZoom(this.toPoint(center), zoom);
    this.m_map.enableScrollWheelZoom();
    const type = readGlobal('BMAP_NAVIGATION_CONTROL_ZOOM');
    for (const control of [
      new m_api.NavigationControl({ type }),
      new m_api.ScaleControl(),
      new m_api.MapTypeControl(),
    ])
      this.m_map.addControl(control);
    for (const [name, event] of Object.entries(EVENTS))
      this.m_map.addEventListener(name, () => this.trigger(event));
  }

  getCenter(): LatLng {
    return bdToWGS(this.m_map.getCenter());
  }

  setCenter(place: LatLng): void {
    this.m_map.setCenter(this.toPoint(place));
  }

  getZoom(): number {
    return this.m_map.getZoom();
  }

  setZoom(zoom: number): void {
    this.m_map.setZoom(zoom);
  }

  /** None as long as the map has no size. */
  getBounds(): { contains(place: LatLng): boolean } | undefined {
    if (!this.m_div.offsetWidth) return undefined;
    const bounds = this.m_map.getBounds();
    return { contains: (place) => bounds.containsPoint(this.toPoint(place)) };
  }

  fitBounds({ southWest, northEast }: GeoBounds): void {
    const corners = [southWest, northEast].map((corner) => this.toPoint(corner));
    this.m_map.setViewport(corners, { enableAnimation: false });
  }

  resize(): void {
    this.m_map.checkResize();
  }

  createMarker({ position, icon, title }: BaiduMarkerOptions): BaiduMarker {
    const { Icon, Marker, Size } = this.m_api;
    const { url, w, h, anchor } = icon;
    const options = { anchor: new Size(anchor.x, anchor.y), infoWindowAnchor: new Size(0, 0) };
    const marker = new Marker(this.toPoint(position), {
      icon: new Icon(url, new Size(w, h), options),
      title,
    });
    this.m_map.addOverlay(marker);
    return marker;
  }

  private toPoint(place: Place): ApiPoint {
    const { lat, lng } = wgsToBD(place);
    return new this.m_api.Point(lng, lat);
  }
}
