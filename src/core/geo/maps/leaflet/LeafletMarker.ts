import { DivIcon, type Map as Leaflet, Marker } from 'leaflet';
import { Observable } from '#core/base/Observable';
import type { DiscIcon, IInfoWindow, IMapMarker, LatLng, MarkerOptions } from '#core/geo/maps/IGeoMap';
import type { ImageFields } from '#core/resources/IImageDesc';
import { ImageDesc } from '#core/resources/ImageDesc';
import { LeafletInfoWindow } from './LeafletInfoWindow';

/** More than the pixels by which a marker further down stands before others. */
const LEVEL = 100_000;

const BORDER = 2;

function createDisc({ radius, fillColor, strokeColor }: DiscIcon): DivIcon {
  const html = document.createElement('div');
  const size = 2 * (radius + BORDER);
  Object.assign(html.style, { height: '100%', borderRadius: '50%', background: fillColor });
  html.style.border = `${BORDER}px solid ${strokeColor}`;
  return new DivIcon({ className: 'halvern-Map-Marker', html, iconSize: [size, size] });
}

/** Shows the part of a strip of pictures that the image table names. */
function createIcon(image: ImageFields | DiscIcon): DivIcon {
  if ('radius' in image) return createDisc(image);
  const { w = 0, h = 0, sw, sh, anchor } = image;
  const [x, y] = [Math.abs(anchor?.x ?? 0), Math.abs(anchor?.y ?? 0)];
  const html = document.createElement('div');
  html.setAttribute('style', new ImageDesc(image).getStyle());
  if (sw && sh) html.style.backgroundSize = `${sw}px ${sh}px`;
  return new DivIcon({
    className: 'halvern-Map-Marker',
    html,
    iconSize: [w, h],
    iconAnchor: [x, y],
    popupAnchor: [w / 2 - x, -y],
  });
}

export class LeafletMarker extends Observable implements IMapMarker {
  private readonly m_marker: Marker;
  private m_hasPosition = false;
  private m_visible: boolean;

  constructor(
    private readonly m_map: Leaflet,
    { icon, title, clickable = false, zIndex = 0, position, visible = true, draggable }: MarkerOptions,
  ) {
    super();
    this.m_marker = new Marker([0, 0], {
      icon: createIcon(icon),
      title,
      interactive: clickable,
      keyboard: clickable,
      zIndexOffset: zIndex * LEVEL,
      draggable,
    });
    this.m_marker
      .on('click', () => this.trigger('click'))
      .on('dragstart', () => this.trigger('dragstart'))
      .on('drag', () => this.trigger('drag', this.m_marker.getLatLng()))
      .on('dragend', () => this.trigger('dragend'));
    this.m_visible = visible;
    this.setPosition(position);
  }

  setPosition(place?: LatLng | null): void {
    this.m_hasPosition = Boolean(place);
    if (place) this.m_marker.setLatLng(place);
    this.update();
  }

  setIcon(icon: ImageFields | DiscIcon): void {
    this.m_marker.setIcon(createIcon(icon));
  }

  setVisible(visible: boolean): void {
    this.m_visible = visible;
    this.update();
  }

  openInfo(content: string): IInfoWindow {
    return new LeafletInfoWindow(this.m_map, this.m_marker, content);
  }

  remove(): void {
    this.m_marker.remove();
  }

  private update(): void {
    if (this.m_visible && this.m_hasPosition) this.m_marker.addTo(this.m_map);
    else this.m_marker.remove();
  }
}
