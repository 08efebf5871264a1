import { DomUtil, type LatLng, type Map as Leaflet, type Point } from 'leaflet';

/** A view that the map shows, or that it is on its way to. */
export interface View {
  center: LatLng;
  zoom: number;
}

/** Where the elements on the map count their pixels from in a view. */
export function originOf(map: Leaflet, { center, zoom }: View): Point {
  const panned = DomUtil.getPosition(map.getPane('mapPane')!);
  return map.project(center, zoom).subtract(map.getSize().divideBy(2)).add(panned).round();
}
