import { createRequire } from 'node:module';
import { feature } from 'topojson-client';
import { METRES_PER_DEGREE, type Place } from '../world/town';
import { colours } from './colours';
import { label, type Tile, widthOf } from './Tile';

interface Country {
  name: string;
  /** Its lands and islands, the largest first. */
  outlines: Place[][];
}

let countries: Country[] | undefined;

/** Reads them with the first tile, so that the service starts without them. */
function getCountries(): Country[] {
  countries ??= readCountries();
  return countries;
}

function readCountries(): Country[] {
  const atlas: Parameters<typeof feature>[0] = createRequire(import.meta.url)(
    'world-atlas/countries-50m.json',
  );
  const all = atlas.objects.countries;
  if (all?.type !== 'GeometryCollection') return [];
  return feature(atlas, all).features.flatMap(({ geometry, properties }) => {
    if (geometry.type !== 'Polygon' && geometry.type !== 'MultiPolygon') return [];
    const polygons = geometry.type === 'Polygon' ? [geometry.coordinates] : geometry.coordinates;
    const outlines = polygons.flatMap(([outer]) => unroll(outer));
    return [
      { name: String(properties?.name), outlines: outlines.sort((a, b) => widthOfLand(b) - widthOfLand(a)) },
    ];
  });
}

/** A land that goes on beyond the edge of the world stands at both of its ends. */
function unroll(coordinates: number[][]): Place[][] {
  let shift = 0;
  const places = coordinates.map(([lng, lat], index) => {
    const way = lng - (coordinates[index - 1]?.[0] ?? lng);
    if (Math.abs(way) > 180) shift -= 360 * Math.sign(way);
    return { lng: lng + shift, lat: Math.min(Math.max(lat, -85), 85) };
  });
  const lngs = places.map(({ lng }) => lng);
  const [isEast, isWest] = [Math.max(...lngs) > 180, Math.min(...lngs) < -180];
  const copy = (by: number) => places.map(({ lng, lat }) => ({ lng: lng + by, lat }));
  return [places, ...(isEast ? [copy(-360)] : []), ...(isWest ? [copy(360)] : [])];
}

/** In degrees. */
function widthOfLand(places: Place[]): number {
  const lngs = places.map(({ lng }) => lng);
  return Math.max(...lngs) - Math.min(...lngs);
}

/** The middle of an outline's area. */
function middleOf(places: Place[]): Place {
  let [area, lat, lng] = [0, 0, 0];
  for (const [index, a] of places.entries()) {
    const b = places.at(index - 1)!;
    const part = a.lng * b.lat - b.lng * a.lat;
    area += part;
    lat += (a.lat + b.lat) * part;
    lng += (a.lng + b.lng) * part;
  }
  return { lat: lat / (3 * area), lng: lng / (3 * area) };
}

/** The lands of the tile, to be drawn in several ways: as a path with the id "land". */
export function findLand(tile: Tile): string {
  const data = getCountries().flatMap(({ outlines }) => outlines.map((outline) => tile.plane(outline)));
  return `<path id="land" d="${data.join('')}"/>`;
}

/** The names of those countries that have room for them. */
export function drawCountryNames(tile: Tile): string {
  if (tile.zoom < 3 || tile.zoom > 5) return '';
  const size = 8 + tile.zoom / 2;
  return getCountries()
    .flatMap(({ name, outlines: [land] }) => {
      const hasRoom = tile.pixels(widthOfLand(land) * METRES_PER_DEGREE, 0) > widthOf(name, 1.15 * size);
      const style = { size, colour: colours.quietName };
      return hasRoom ? label(name.toUpperCase(), tile.point(middleOf(land)), style) : [];
    })
    .join('');
}
