import type { GeoPoint } from '#core/math/GeoPoint';

/** A mark on a map that is a picture: an icon by its address, or a pin with a letter. */
export type StaticMapMarker = { pos: GeoPoint } & ({ icon: string } | { color: string; label: () => string });

/** The part of the picture's address that draws the mark. */
export function writeMarker(marker: StaticMapMarker): string {
  const look = 'icon' in marker ? `icon:${marker.icon}` : `color:${marker.color}|label:${marker.label()}`;
  return `markers=${look}|${marker.pos.lat},${marker.pos.lng}`;
}
