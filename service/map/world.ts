/*
 * Turns the atlas of countries into outlines of latitude and longitude, and draws land, borders
 * and names from them. The conversion happens once, when the module loads, and all tiles share its
 * result. For a tile, `findLand` gives the path data that `drawBorders` takes, while `drawNames`
 * chooses its labels by zoom alone.
 */
import { createRequire } from 'node:module';
import { feature } from 'topojson-client';
import type { GeometryCollection, Topology } from 'topojson-specification';
import type { Place } from '../world/town';
import { colours } from './colours';
import { label, path, type Tile } from './Tile';

interface Country {
  name: string;
  /** Its lands and islands, the largest first. */
  outlines: Place[][];
  /**
   * The centre of the box around the largest outline only, so that distant islands do not pull the
   * name out to sea.
   */
  middle: Place;
}

/**
 * `createRequire` gives this ES module a `require`, which reads and parses the JSON before the
 * next statement runs.
 */
const atlas: Topology<{ countries: GeometryCollection<{ name: string }> }> = createRequire(import.meta.url)(
  'world-atlas/countries-50m.json',
);

const COUNTRIES: Country[] = feature(atlas, atlas.objects.countries).features.flatMap(
  ({ geometry, properties }) => {
    // The empty list drops a feature without an area, such as one whose geometry is a point.
    if (geometry.type !== 'Polygon' && geometry.type !== 'MultiPolygon') return [];
    const polygons = geometry.type === 'Polygon' ? [geometry.coordinates] : geometry.coordinates;
    // Only the outer ring of a polygon is kept, so holes count as land. GeoJSON puts longitude
    // first. Latitudes are held within 85 degrees, because a pole has no finite place on a
    // Mercator map.
    const outlines = polygons
      .map(([outer]) => outer!.map(([lng, lat]) => ({ lng: lng!, lat: Math.min(Math.max(lat!, -85), 85) })))
      .sort((a, b) => extentOf(b) - extentOf(a));
    return [{ name: properties.name, outlines, middle: middleOf(outlines[0]!) }];
  },
);

function edgesOf(places: Place[]) {
  const [lats, lngs] = [places.map(({ lat }) => lat), places.map(({ lng }) => lng)];
  return { s: Math.min(...lats), n: Math.max(...lats), w: Math.min(...lngs), e: Math.max(...lngs) };
}

/**
 * Square degrees of the surrounding box, not true area: 3 degrees by 5 give 15 at any latitude.
 * That is enough to rank outlines and to judge whether a name fits.
 */
function extentOf(places: Place[]): number {
  const { s, n, w, e } = edgesOf(places);
  return (n - s) * (e - w);
}

function middleOf(places: Place[]): Place {
  const { s, n, w, e } = edgesOf(places);
  return { lat: (s + n) / 2, lng: (w + e) / 2 };
}

/** Cities that a map of a country names, with the zoom from which it does. */
const CITIES: [name: string, lat: number, lng: number, zoom: number][] = [
  ['Berlin', 52.52, 13.4, 5],
  ['Hamburg', 53.55, 9.97, 5],
  ['München', 48.14, 11.58, 5],
  ['Köln', 50.94, 6.96, 6],
  ['Frankfurt', 50.11, 8.68, 6],
  ['Stuttgart', 48.78, 9.18, 7],
  ['Leipzig', 51.34, 12.37, 7],
  ['Dresden', 51.05, 13.74, 7],
  ['Nürnberg', 49.45, 11.08, 7],
  ['Hannover', 52.37, 9.73, 6],
  ['Bremen', 53.08, 8.8, 7],
  ['Kiel', 54.32, 10.13, 7],
  ['Lübeck', 53.87, 10.69, 8],
  ['Rostock', 54.09, 12.1, 7],
  ['Amsterdam', 52.37, 4.9, 5],
  ['København', 55.68, 12.57, 5],
  ['Praha', 50.08, 14.44, 5],
  ['Wien', 48.21, 16.37, 5],
  ['Zürich', 47.37, 8.54, 6],
  ['Paris', 48.86, 2.35, 5],
  ['London', 51.51, -0.13, 5],
  ['Bruxelles', 50.85, 4.35, 6],
  ['Milano', 45.46, 9.19, 5],
  ['Roma', 41.9, 12.5, 5],
  ['Madrid', 40.42, -3.7, 5],
  ['Warszawa', 52.23, 21.01, 5],
  ['Budapest', 47.5, 19.04, 5],
  ['Stockholm', 59.33, 18.07, 5],
  ['Oslo', 59.91, 10.75, 5],
];

/** The land, as a path's data. */
export const findLand = (tile: Tile): string[] =>
  COUNTRIES.flatMap(({ outlines }) => outlines.map((outline) => tile.plane(outline))).filter(Boolean);

export const drawBorders = (land: string[]): string => path(land, { stroke: colours.border, width: 0.8 });

/** The names of countries and cities. */
export function drawNames(tile: Tile): string {
  const { zoom } = tile;
  // The least extent for a name falls to a quarter with each zoom step, as the map's area grows
  // fourfold: 250 square degrees at zoom 3, 62.5 at 4 and about 15.6 at 5.
  const countries = zoom >= 3 && zoom <= 5 ? COUNTRIES : [];
  const cities = CITIES.filter(([, , , from]) => zoom >= from && zoom <= 12);
  return [
    ...countries
      // A small country's name would cover its neighbours.
      .filter(({ outlines }) => extentOf(outlines[0]!) > 4000 / 4 ** (zoom - 1))
      .map(({ name, middle }) =>
        label(name.toUpperCase(), tile.point(middle), { size: 10, colour: colours.quietName }),
      ),
    ...cities.map(([name, lat, lng]) =>
      label(name, tile.point({ lat, lng }), {
        size: zoom > 8 ? 15 : 12,
        colour: colours.name,
        weight: 700,
      }),
    ),
  ].join('');
}
