import { Observable } from '#core/base/Observable';
import type { IMapPolygon, LatLng, PolygonOptions, PolygonStyle } from '#core/geo/maps/IGeoMap';
import { listenToTaps } from './listenToTaps';
import type { ApiLatLng, ApiMap, ApiPolygon, MapApi } from './MapApi';

export class GooglePolygon extends Observable implements IMapPolygon {
  private readonly m_polygon: ApiPolygon;
  /** Where the first corner was, while the user drags. */
  private m_corner?: ApiLatLng;

  constructor(
    private readonly m_api: MapApi,
    map: ApiMap,
    { style, zIndex, holdsTaps, draggable }: PolygonOptions,
  ) {
    super();
    this.m_polygon = new m_api.Polygon({ ...style, zIndex, draggable, map });
    listenToTaps(m_api, map, this.m_polygon, this, holdsTaps);
    this.m_polygon.addListener('dragstart', () => {
      this.m_corner = this.getCorner();
      this.trigger('dragstart');
    });
    this.m_polygon.addListener('drag', () => this.onDrag());
    this.m_polygon.addListener('dragend', () => {
      this.onDrag();
      this.m_corner = undefined;
      this.trigger('dragend');
    });
  }

  /** While the user drags, the script itself moves the path. */
  setPath(places: readonly LatLng[]): void {
    if (!this.m_corner) this.m_polygon.setPath(places.map(({ lat, lng }) => new this.m_api.LatLng(lat, lng)));
  }

  setStyle(style: PolygonStyle): void {
    this.m_polygon.setOptions(style);
  }

  remove(): void {
    this.m_polygon.setMap(null);
  }

  private getCorner(): ApiLatLng {
    return this.m_polygon.getPath().getAt(0);
  }

  private onDrag(): void {
    const [last, corner] = [this.m_corner!, this.getCorner()];
    this.m_corner = corner;
    this.trigger('drag', { lat: corner.lat() - last.lat(), lng: corner.lng() - last.lng() });
  }
}
