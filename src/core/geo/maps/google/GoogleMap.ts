import { Observable } from '#core/base/Observable';
import type { GeoBounds } from '#core/geo/IGeoObject';
import type {
  GeoMapOptions,
  IGeoMap,
  IMapLine,
  IMapMarker,
  IMapOverlay,
  IMapPolygon,
  IStreetView,
  ITrafficLayer,
  LatLng,
  LineOptions,
  MarkerOptions,
  OverlayCallbacks,
  PolygonOptions,
  Sides,
} from '#core/geo/maps/IGeoMap';
import { isOnLayer } from '#core/geo/maps/isOnLayer';
import type { TileSource } from '#core/geo/maps/tiles';
import { Point } from '#core/math/Point';
import { GoogleLine } from './GoogleLine';
import { GoogleMarker } from './GoogleMarker';
import { GoogleOverlay } from './GoogleOverlay';
import { GooglePolygon } from './GooglePolygon';
import { GoogleStreetView } from './GoogleStreetView';
import type { ApiMap, ApiTap, MapApi } from './MapApi';

const EVENTS = ['dragstart', 'zoom_changed', 'idle'];

/** The map of a provider, drawn by his script. */
export class GoogleMap extends Observable implements IGeoMap {
  readonly ownTypes = ['roadmap', 'satellite', 'terrain', 'hybrid'];
  private readonly m_map: ApiMap;

  constructor(
    private readonly m_api: MapApi,
    private readonly m_div: HTMLElement,
    private readonly m_options: GeoMapOptions,
  ) {
    super();
    this.m_map = new m_api.Map(m_div, translatePositions(m_options, m_api));
    for (const name of EVENTS) this.m_map.addListener(name, () => this.trigger(name));
    this.m_map.addListener('click', ({ latLng, domEvent }: ApiTap) => {
      if (latLng && !isOnLayer(domEvent)) this.trigger('click', latLng.toJSON());
    });
  }

  getDiv(): HTMLElement {
    return this.m_div;
  }

  getSize(): Point {
    return new Point(this.m_div.offsetWidth, this.m_div.offsetHeight);
  }

  /** Of a map that isn't ready its options tell the centre, and the zoom. */
  getCenter(): LatLng {
    return this.m_map.getCenter()?.toJSON() ?? this.m_options.center;
  }

  setCenter({ lat, lng }: LatLng): void {
    this.m_map.setCenter({ lat, lng });
  }

  getZoom(): number {
    return this.m_map.getZoom() ?? this.m_options.zoom;
  }

  setZoom(zoom: number): void {
    this.m_map.setZoom(zoom);
  }

  getBounds(): { contains(place: LatLng): boolean } | undefined {
    return this.m_div.offsetWidth ? this.m_map.getBounds() : undefined;
  }

  fitBounds({ southWest, northEast }: GeoBounds, covered?: Sides): void {
    const [{ lat: south, lng: west }, { lat: north, lng: east }] = [southWest, northEast];
    this.m_map.fitBounds({ south, west, north, east }, covered);
  }

  resize(): void {
    this.m_api.event.trigger(this.m_map, 'resize');
    this.trigger('resize');
  }

  setMapType(type = ''): void {
    this.m_map.setMapTypeId(type);
  }

  registerTiles(id: string, { name, tileSize, maxZoom, getTileUrl, projection }: TileSource): void {
    const { ImageMapType, LatLng, Point, Size } = this.m_api;
    const type = new ImageMapType({
      name,
      alt: name,
      maxZoom,
      tileSize: new Size(tileSize, tileSize),
      // The map asks for the world's copies at either side, too.
      getTileUrl: ({ x, y }, zoom) => {
        const size = 2 ** zoom;
        return y < 0 || y >= size ? null : getTileUrl(((x % size) + size) % size, y, zoom);
      },
    });
    if (projection)
      type.projection = {
        fromLatLngToPoint: (place) => {
          const { x, y } = projection.toPixel('toJSON' in place ? place.toJSON() : place);
          return new Point(x, y);
        },
        fromPointToLatLng: (point) => {
          const { lat, lng } = projection.toPlace(point);
          return new LatLng(lat, lng);
        },
      };
    this.m_map.mapTypes.set(id, type);
  }

  createMarker(options: MarkerOptions): IMapMarker {
    return new GoogleMarker(this.m_api, this.m_map, options);
  }

  createLine(options: LineOptions): IMapLine {
    return new GoogleLine(this.m_api, this.m_map, options);
  }

  createPolygon(options: PolygonOptions): IMapPolygon {
    return new GooglePolygon(this.m_api, this.m_map, options);
  }

  createOverlay(callbacks: OverlayCallbacks): IMapOverlay {
    return new GoogleOverlay(this.m_api, this.m_map, callbacks);
  }

  createTrafficLayer(): ITrafficLayer {
    const layer = new this.m_api.TrafficLayer();
    return { setVisible: (visible) => layer.setMap(visible ? this.m_map : null) };
  }

  getStreetView(): IStreetView {
    return new GoogleStreetView(this.m_map.getStreetView());
  }
}

/** The options name the places of the map's buttons, for which the script has numbers. */
function translatePositions(options: GeoMapOptions, { ControlPosition }: MapApi): object {
  return Object.fromEntries(
    Object.entries(options).map(([name, value]) => {
      const position = (value as { position?: keyof typeof ControlPosition } | undefined)?.position;
      return [name, position ? { position: ControlPosition[position] } : value];
    }),
  );
}
