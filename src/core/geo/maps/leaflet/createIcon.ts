import { DivIcon } from 'leaflet';
import type { DiscIcon } from '#core/geo/maps/IGeoMap';
import { fromCorner } from '#core/resources/fromCorner';
import type { ImageFields } from '#core/resources/IImageDesc';
import { ImageDesc } from '#core/resources/ImageDesc';

function createDisc({ scale, strokeWeight = 1, ...look }: DiscIcon): DivIcon {
  const size = 2 * scale + strokeWeight;
  const [html, disc] = ['svg', 'circle'].map((name) =>
    document.createElementNS('http://www.w3.org/2000/svg', name),
  );
  const attributes = {
    r: scale,
    cx: size / 2,
    cy: size / 2,
    fill: look.fillColor,
    'fill-opacity': look.fillOpacity,
    stroke: look.strokeColor,
    'stroke-opacity': look.strokeOpacity,
    'stroke-width': strokeWeight,
  };
  for (const [name, value = ''] of Object.entries(attributes)) disc.setAttribute(name, String(value));
  // Without a size of its own it would take the taps of half the map.
  for (const side of ['width', 'height']) html.setAttribute(side, String(size));
  html.append(disc);
  return new DivIcon({ className: 'halvern-Map-Marker', html, iconSize: [size, size] });
}

/** Shows the part of a strip of pictures that the image table names. */
export function createIcon(image: ImageFields | DiscIcon): DivIcon {
  if ('scale' in image) return createDisc(image);
  const { w = 0, h = 0, sw, sh, anchor } = image;
  const { x, y } = fromCorner(anchor);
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
