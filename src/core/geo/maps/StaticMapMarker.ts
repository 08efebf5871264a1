import type { GeoPoint } from '#core/math/GeoPoint';

/** A mark on a map that is a picture: an icon by its address, or a pin with a letter. */
export type StaticMapMarker = { pos: GeoPoint } & ({ icon: string } | { color: string; label: () => string });
