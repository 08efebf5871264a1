import { DomUtil, type LatLng, type Map as Leaflet, type Point } from 'leaflet';

/** A view that the map shows, or that it is on its way to. */
export interface View {
  center: LatLng;
  zoom: number;
}

/** The part of the world that is drawn, in pixels at its zoom. */
export interface Frame {
  /** How many of them are one pixel of the world at zoom 0. */
  scale: number;
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where the elements on the map count their pixels from in a view. */
export function originOf(map: Leaflet, { center, zoom }: View): Point {
  const panned = DomUtil.getPosition(map.getPane('mapPane')!);
  return map.project(center, zoom).subtract(map.getSize().divideBy(2)).add(panned).round();
}
