import {
  type DivIcon,
  type Map as Leaflet,
  type LeafletEvent,
  type LeafletKeyboardEvent,
  type LatLng as LeafletLatLng,
  Marker,
  Point,
} from 'leaflet';
import { Observable } from '#core/base/Observable';
import { glide } from '#core/geo/maps/glide';
import type { DiscIcon, IInfoWindow, IMapMarker, LatLng, MarkerOptions } from '#core/geo/maps/IGeoMap';
import { pointTo } from '#core/geo/maps/pointTo';
import type { ImageFields } from '#core/resources/IImageDesc';
import { createIcon } from './createIcon';
import { LeafletInfoWindow } from './LeafletInfoWindow';

/** So many pixels a marker that can be dragged goes with each press of an arrow key. */
const STEP = 8;
const ARROWS: Record<string, Point> = {
  ArrowLeft: new Point(-STEP, 0),
  ArrowRight: new Point(STEP, 0),
  ArrowUp: new Point(0, -STEP),
  ArrowDown: new Point(0, STEP),
};

/** Pixels around a marker that stay in sight while keys move it. */
const PADDING: [number, number] = [60, 60];

/** More than the pixels by which a marker further down stands before others. */
const LEVEL = 100_000;

export class LeafletMarker extends Observable implements IMapMarker {
  private readonly m_marker: Marker;
  private m_hasPosition = false;
  private m_visible: boolean;
  /** What was opened last, and may be closed by now. */
  private m_info?: LeafletInfoWindow;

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
      .on('drag', (event) => this.onDrag(event as LeafletEvent & { originalEvent: MouseEvent | TouchEvent }))
      .on('dragend', () => this.trigger('dragend'));
    if (draggable) this.m_marker.on('keydown', (event) => this.onKey(event));
    // A tap opens a bubble, which a screen reader finds elsewhere.
    else if (clickable)
      this.m_marker.on('add', () => this.m_marker.getElement()!.setAttribute('aria-expanded', 'false'));
    this.m_visible = visible;
    this.setPosition(position);
  }

  setPosition(place?: LatLng | null, isGliding = false): void {
    const last = this.m_hasPosition ? this.m_marker.getLatLng() : undefined;
    this.m_hasPosition = Boolean(place);
    if (place) this.m_marker.setLatLng(place);
    this.update();
    if (isGliding && place && last) this.glideFrom(last);
  }

  pointTo(heading?: number): void {
    pointTo((this.m_marker.options.icon as DivIcon).options.html as HTMLElement, heading);
  }

  setIcon(icon: ImageFields | DiscIcon): void {
    this.m_marker.setIcon(createIcon(icon));
  }

  setVisible(visible: boolean): void {
    this.m_visible = visible;
    this.update();
  }

  openInfo(content: string): IInfoWindow {
    this.m_info = new LeafletInfoWindow(this.m_map, this.m_marker, content);
    return this.m_info;
  }

  remove(): void {
    this.m_marker.remove();
  }

  /** Its point comes under the finger, wherever that took hold of the picture. */
  private onDrag({ originalEvent }: { originalEvent: MouseEvent | TouchEvent }): void {
    const finger = 'touches' in originalEvent ? originalEvent.touches[0] : originalEvent;
    this.dragTo(this.m_map.mouseEventToLatLng(finger as MouseEvent));
  }

  private onKey({ originalEvent }: LeafletKeyboardEvent): void {
    const way = ARROWS[originalEvent.key];
    if (!way) return;
    originalEvent.preventDefault();
    const pixel = this.m_map.latLngToLayerPoint(this.m_marker.getLatLng()).add(way);
    this.trigger('dragstart');
    this.dragTo(this.m_map.layerPointToLatLng(pixel));
    this.trigger('dragend');
    this.m_map.panInside(this.m_marker.getLatLng(), { padding: PADDING, animate: false });
  }

  /** What it tells goes along. */
  private glideFrom(last: LeafletLatLng): void {
    const [from, to] = [last, this.m_marker.getLatLng()].map((place) => this.m_map.latLngToLayerPoint(place));
    for (const element of [this.m_marker.getElement(), this.m_info?.getElement()])
      glide(element, from.subtract(to));
  }

  private dragTo(place: LeafletLatLng): void {
    this.m_marker.setLatLng(place);
    this.trigger('drag', place);
  }

  private update(): void {
    if (this.m_visible && this.m_hasPosition) this.m_marker.addTo(this.m_map);
    else this.m_marker.remove();
  }
}
