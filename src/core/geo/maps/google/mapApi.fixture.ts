import type { LatLng } from '#core/geo/maps/IGeoMap';

/** For tests: a small stand-in for the map provider's script. It draws nothing, but keeps what lies on a map. */

type Listener = (event: { latLng: Place }) => void;

class Source {
  private readonly m_listeners = new Map<string, Listener[]>();

  addListener(name: string, listener: Listener): void {
    this.m_listeners.set(name, [...(this.m_listeners.get(name) ?? []), listener]);
  }

  fire(name: string, latLng = new Place(0, 0)): void {
    for (const listener of this.m_listeners.get(name) ?? []) listener({ latLng });
  }
}

class Place {
  constructor(
    private readonly m_lat: number,
    private readonly m_lng: number,
  ) {}

  lat = () => this.m_lat;
  lng = () => this.m_lng;
  toJSON = () => ({ lat: this.m_lat, lng: this.m_lng });
}

class Pixel {
  constructor(
    public x: number,
    public y: number,
  ) {}
}

/** Whatever can be put on a map and taken off. */
class Thing extends Source {
  constructor(readonly options: { map?: FakeMap } = {}) {
    super();
    this.setMap(options.map);
  }

  setMap(map?: FakeMap | null): void {
    for (const one of maps) one.things.delete(this);
    map?.things.add(this);
  }

  setOptions(options: object): void {
    Object.assign(this.options, options);
  }

  setVisible = (visible: boolean) => this.setOptions({ visible });
  setPosition = (position: LatLng | null) => this.setOptions({ position });
}

export class FakePolygon extends Thing {
  private m_path: google.maps.LatLng[] = [];

  getPath = () => ({ getAt: (index: number) => this.m_path[index] });

  setPath(path: google.maps.LatLng[]): void {
    this.m_path = path;
  }
}

class InfoWindow extends Source {
  constructor(readonly options: { content?: string }) {
    super();
  }

  open(map: FakeMap): void {
    map.infoWindows.add(this);
  }

  setContent(content: string): void {
    this.options.content = content;
  }

  close(): void {
    for (const map of maps) map.infoWindows.delete(this);
  }
}

class StreetView extends Source {
  private m_visible = false;

  setOptions(): void {}
  getVisible = () => this.m_visible;

  setVisible(visible: boolean): void {
    this.m_visible = visible;
    this.fire('visible_changed');
  }
}

/** Places everything by its degrees, as soon as its map has a size. */
class Overlay {
  private m_map: FakeMap | null = null;
  private readonly m_pane = document.createElement('div');
  onAdd?: () => void;
  onRemove?: () => void;
  draw?: () => void;

  getPanes = () => ({ overlayMouseTarget: this.m_pane });
  getMap = () => this.m_map;

  getProjection = () => ({
    fromLatLngToDivPixel: (place: Place) =>
      this.m_map?.div.offsetWidth ? new Pixel(place.lng(), place.lat()) : null,
    fromDivPixelToLatLng: ({ x, y }: Pixel) => (this.m_map?.div.offsetWidth ? new Place(y, x) : null),
  });

  setMap(map: FakeMap | null): void {
    this.m_map = map;
    if (map) map.div.append(this.m_pane);
    else this.m_pane.remove();
    if (!map) this.onRemove?.();
    else {
      this.onAdd?.();
      this.draw?.();
    }
  }
}

export class FakeMap extends Source {
  readonly things = new Set<Thing>();
  readonly infoWindows = new Set<InfoWindow>();
  readonly types = new Map<string, object>();
  readonly mapTypes = { set: (id: string, type: object) => void this.types.set(id, type) };
  typeId?: string;
  private readonly m_streetView = new StreetView();

  constructor(
    readonly div: HTMLElement,
    readonly options: { center: LatLng; zoom: number; [name: string]: unknown },
  ) {
    super();
    maps.push(this);
  }

  getCenter = () => new Place(this.options.center.lat, this.options.center.lng);
  getZoom = () => this.options.zoom;
  getBounds = () => ({ contains: () => true });
  getDiv = () => this.div;
  getStreetView = () => this.m_streetView;

  setCenter(center: LatLng): void {
    this.options.center = center;
    this.fire('idle');
  }

  setZoom(zoom: number): void {
    this.options.zoom = zoom;
    this.fire('zoom_changed');
    this.fire('idle');
  }

  fitBounds({ south, west, north, east }: Record<'south' | 'west' | 'north' | 'east', number>): void {
    this.setCenter({ lat: (south + north) / 2, lng: (west + east) / 2 });
  }

  setMapTypeId(id: string): void {
    this.typeId = id;
  }
}

/** All maps that were made, the oldest first. */
export const maps: FakeMap[] = [];

const api = {
  Map: FakeMap,
  LatLng: Place,
  Point: Pixel,
  Size: Pixel,
  MVCArray: class {
    private readonly m_places: Place[] = [];
    getLength = () => this.m_places.length;
    push = (place: Place) => this.m_places.push(place);
    pop = () => this.m_places.pop();
  },
  Marker: Thing,
  Polygon: FakePolygon,
  Polyline: Thing,
  InfoWindow,
  OverlayView: Overlay,
  TrafficLayer: Thing,
  ImageMapType: Thing,
  SymbolPath: { CIRCLE: 'circle', FORWARD_CLOSED_ARROW: 'arrow' },
  ControlPosition: { RIGHT_CENTER: 8, RIGHT_BOTTOM: 9 },
  event: {
    trigger: (target: Source, name: string, event?: { latLng: Place }) => target.fire(name, event?.latLng),
  },
};

Object.assign(globalThis, { google: { maps: api } });
