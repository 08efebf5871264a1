import { chance, type Place } from '../world/town';
import { colours } from './colours';
import { blob } from './countryside';
import { label, path, type Tile } from './Tile';
import { beside, distance } from './ways';

/** The cities of the countries around the town, with the zoom from which a map names them. */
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

/** Roads that lead from each city to those that are near. */
const ROADS: Place[][] = CITIES.flatMap(([, lat, lng], index) => {
  const from = { lat, lng };
  return CITIES.map(([, lat, lng], other) => ({ lat, lng, other }))
    .sort((a, b) => distance(from, a) - distance(from, b))
    .slice(1, 4)
    .filter((to) => distance(from, to) < 4)
    .map((to) => wind(from, to, index + to.other));
});

/** A way that bends, the same in both directions. */
function wind(a: Place, b: Place, seed: number): Place[] {
  const [from, to] = a.lat < b.lat ? [a, b] : [b, a];
  return Array.from({ length: 33 }, (_, step) => {
    const part = step / 32;
    const side =
      0.1 * (chance(seed) - 0.5) * Math.sin(Math.PI * part) +
      0.03 * Math.sin(2 * Math.PI * (2 + (seed % 3)) * part);
    return beside(from, to, part, side);
  });
}

const AREAS = CITIES.map(([, lat, lng, zoom], index) => blob({ lat, lng }, 0.32 / zoom, chance(index)));

/** From afar: built-up areas and the roads between them. From near the country has roads of its own. */
export function drawCities(tile: Tile): string {
  if (tile.zoom < 5 || tile.zoom > 9) return '';
  const roads = ROADS.map((road) => tile.line(road));
  const areas = tile.zoom > 6 ? AREAS.map((area) => tile.plane(area)) : [];
  const width = 0.6 * (tile.zoom - 3.5);
  return [
    path(areas, { fill: colours.ground, stroke: colours.houseEdge, width: 0.7 }),
    path(roads, { stroke: colours.mainStreetEdge, width: width + 1 }),
    path(roads, { stroke: colours.mainStreet, width }),
  ].join('');
}

export function drawCityNames(tile: Tile): string {
  const { zoom } = tile;
  return CITIES.filter(([, , , from]) => zoom >= from && zoom <= 12)
    .map(([name, lat, lng]) => {
      const style = { size: zoom > 8 ? 15 : 12, colour: colours.name, weight: 700 };
      return label(name, tile.point({ lat, lng }), style);
    })
    .join('');
}
