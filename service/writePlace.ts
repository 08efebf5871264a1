import type { Place } from './world/town';

/** As the routes and the scoring services write a place. */
export const writePlace = ({ lat, lng }: Place) => ({
  lon: Number(lng.toFixed(6)),
  lat: Number(lat.toFixed(6)),
});
