import { Observable } from '#core/base/Observable';
import { isDrawing } from '#core/geo/maps/drawing';
import type { DiscIcon, IInfoWindow, IMapMarker, LatLng, MarkerOptions } from '#core/geo/maps/IGeoMap';
import { fromCorner } from '#core/resources/fromCorner';
import type { ImageFields } from '#core/resources/IImageDesc';
import type { ApiIcon, ApiMap, ApiMarker, ApiTap, MapApi } from './MapApi';

/** A disc, or a part of a strip of pictures, as the script takes it. */
function createIcon({ Point, Size, SymbolPath }: MapApi, icon: ImageFields | DiscIcon): ApiIcon {
  if ('scale' in icon) return { ...icon, path: SymbolPath.CIRCLE };
  const { url = '', w = 0, h = 0, sw, sh, offset, anchor } = icon;
  const [start, foot] = [fromCorner(offset), fromCorner(anchor)];
  return {
    url,
    size: new Size(w, h),
    scaledSize: sw && sh ? new Size(sw, sh) : undefined,
    origin: new Point(start.x, start.y),
    anchor: new Point(foot.x, foot.y),
  };
}

export class GoogleMarker extends Observable implements IMapMarker {
  private readonly m_marker: ApiMarker;

  constructor(
    private readonly m_api: MapApi,
    private readonly m_map: ApiMap,
    { icon, clickable = false, ...options }: MarkerOptions,
  ) {
    super();
    this.m_marker = new m_api.Marker({ ...options, clickable, icon: createIcon(m_api, icon), map: m_map });
    this.m_marker.addListener('click', (tap: ApiTap) => {
      if (options.draggable || !isDrawing(m_map)) this.trigger('click');
      else m_api.event.trigger(m_map, 'click', tap);
    });
    for (const name of ['dragstart', 'dragend']) this.m_marker.addListener(name, () => this.trigger(name));
    this.m_marker.addListener('drag', ({ latLng }: ApiTap) => {
      if (latLng) this.trigger('drag', latLng.toJSON());
    });
  }

  setPosition(place?: LatLng | null): void {
    this.m_marker.setPosition(place ? { lat: place.lat, lng: place.lng } : null);
  }

  setIcon(icon: ImageFields | DiscIcon): void {
    this.m_marker.setOptions({ icon: createIcon(this.m_api, icon) });
  }

  setVisible(visible: boolean): void {
    this.m_marker.setVisible(visible);
  }

  openInfo(content: string): IInfoWindow {
    const info = new GoogleInfoWindow(this.m_api, content);
    info.window.open(this.m_map, this.m_marker);
    return info;
  }

  remove(): void {
    this.m_marker.setMap(null);
  }
}

class GoogleInfoWindow extends Observable implements IInfoWindow {
  readonly window: InstanceType<MapApi['InfoWindow']>;

  constructor({ InfoWindow }: MapApi, content: string) {
    super();
    this.window = new InfoWindow({ content });
    this.window.addListener('closeclick', () => this.trigger('closeclick'));
  }

  setContent(content: string): void {
    this.window.setContent(content);
  }

  close(): void {
    this.window.close();
  }
}
