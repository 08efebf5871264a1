import gcoord, { type CRSTypes } from 'gcoord';
import type { LatLng } from '#core/geo/maps/IGeoMap';

/** A place whose coordinates may be texts. */
export type Place = Record<keyof LatLng, number | string>;

function turn({ lat, lng }: Place, from: CRSTypes, to: CRSTypes): LatLng {
  const place: [number, number] = [Number(lng), Number(lat)];
  // Only in China do maps differ from what satellites tell, but the last step to this datum would move any place.
  const isAbroad = String(gcoord.transform(place, gcoord.WGS84, gcoord.GCJ02)) === String(place);
  const [x, y] = isAbroad ? place : gcoord.transform(place, from, to);
  return { lat: y, lng: x };
}

/** From where the map has a place to where satellites do. */
export const bdToWGS = (place: Place): LatLng => turn(place, gcoord.BD09, gcoord.WGS84);

export const wgsToBD = (place: Place): LatLng => turn(place, gcoord.WGS84, gcoord.BD09);
