import { DivIcon, Icon, LatLngBounds, Map as Leaflet, Marker, Polyline } from 'leaflet';
import './leafletMap.css';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import type { StaticMapMarker } from '#core/geo/maps/StaticMapMarker';
import { OSM_TILES } from '#core/geo/maps/tiles';
import { Tiles } from './Tiles';

/** What is to be seen on a map that does not move. */
export interface StillMapContent {
  markers: StaticMapMarker[];
  /** The places along a line. */
  line?: LatLng[];
}

/** Pixels between what is shown and the edges. */
const MARGIN = 32;

/** Two ends of a way that lie close together are seen with the streets around them. */
const MAX_ZOOM = 16;

const LINE = { color: 'var(--brand)', weight: 5, interactive: false };

/** Draws a map that nobody can move, with all of its content in view whatever size the element takes. */
export function drawStillMap(div: HTMLElement, { markers, line = [] }: StillMapContent): void {
  const map = new Leaflet(div, {
    attributionControl: false,
    zoomControl: false,
    dragging: false,
    touchZoom: false,
    scrollWheelZoom: false,
    doubleClickZoom: false,
    boxZoom: false,
    keyboard: false,
    trackResize: false,
    fadeAnimation: false,
  });
  new Tiles(OSM_TILES).addTo(map);
  new Polyline(line, LINE).addTo(map);
  const places = markers.map(({ pos }) => pos as LatLng);
  markers.forEach((marker, index) => {
    new Marker(places[index], { icon: createIcon(marker), interactive: false, keyboard: false }).addTo(map);
  });
  const bounds = new LatLngBounds([]);
  for (const place of [...places, ...line]) bounds.extend(place);
  new ResizeObserver(() => {
    if (!div.clientWidth || !bounds.isValid()) return;
    map.invalidateSize({ animate: false });
    map.fitBounds(bounds, { animate: false, padding: [MARGIN, MARGIN], maxZoom: MAX_ZOOM });
  }).observe(div);
}

function createIcon(marker: StaticMapMarker): Icon | DivIcon {
  if ('icon' in marker) return new Icon({ iconUrl: marker.icon });
  const html = document.createElement('span');
  html.textContent = marker.label();
  html.style.borderColor = marker.color.replace('0x', '#');
  return new DivIcon({ className: 'halvern-Map-Letter', html, iconSize: [28, 28] });
}
