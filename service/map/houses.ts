import {
  chance,
  HOUSE_METRES,
  METRES_PER_DEGREE,
  offset,
  PARKS,
  type Place,
  STREETS,
  WATER,
} from '../world/town';
import { colours } from './colours';
import { label, path, type Tile } from './Tile';

interface House {
  number: number;
  middle: Place;
  corners: Place[];
}

/** Metres from a crossing in which the houses of one street would stand on those of the other. */
const CROSSING = 38;

const move = ({ lat, lng }: Place, north: number, east: number): Place => ({
  lat: lat + north / METRES_PER_DEGREE,
  lng: lng + east / METRES_PER_DEGREE / Math.cos((lat * Math.PI) / 180),
});

/** Whether a place lies in an outline: a line from it to the east crosses the edge an odd number of times. */
function isIn(outline: Place[], { lat, lng }: Place): boolean {
  const crossings = outline.filter((a, index) => {
    const b = outline.at(index - 1)!;
    return a.lat > lat !== b.lat > lat && lng < a.lng + ((lat - a.lat) * (b.lng - a.lng)) / (b.lat - a.lat);
  });
  return crossings.length % 2 === 1;
}

/** The houses between two corners of a street, whose beginning is so many metres away. */
function housesBetween(from: Place, to: Place, start: number, isMain: boolean): House[] {
  const way = offset(from, to);
  const length = Math.hypot(way.north, way.east);
  const [north, east] = [way.north / length, way.east / length];
  const houses: House[] = [];
  for (let number = Math.ceil((start + CROSSING) / HOUSE_METRES + 0.5); ; number++) {
    const along = (number - 0.5) * HOUSE_METRES - start;
    if (along > length - CROSSING) return houses;
    const side = number % 2 ? 1 : -1;
    const luck = chance(from.lat * 1e5, from.lng * 1e5, number);
    const [half, depth, gap] = [11 + luck * 5, 10 + luck * 6, isMain ? 15 : 11];
    const at = (forward: number, aside: number) =>
      move(
        from,
        north * (along + forward) - east * side * aside,
        east * (along + forward) + north * side * aside,
      );
    const corners = [at(-half, gap), at(half, gap), at(half, gap + depth), at(-half, gap + depth)];
    houses.push({ number, middle: at(0, gap + depth / 2), corners });
  }
}

let houses: House[] | undefined;

/** Builds them with the first tile that is near enough, so that the service starts without them. */
function getHouses(): House[] {
  houses ??= buildHouses();
  return houses;
}

const buildHouses = (): House[] =>
  STREETS.flatMap(({ points, start, isMain }) => {
    let metres = start;
    return points.slice(1).flatMap((to, index) => {
      const from = points[index];
      const houses = housesBetween(from, to, metres, isMain);
      const { north, east } = offset(from, to);
      metres += Math.hypot(north, east);
      return houses;
    });
  }).filter(
    ({ corners }) => ![...PARKS, ...WATER].some((plane) => corners.some((place) => isIn(plane, place))),
  );

export function drawHouses(tile: Tile): string {
  const outlines = getHouses().map(({ corners }) => tile.plane(corners));
  return path(outlines, { fill: colours.house, stroke: colours.houseEdge, width: 0.7 });
}

export function drawHouseNumbers(tile: Tile): string {
  if (tile.zoom < 18) return '';
  const style = { size: 10, colour: colours.quietName, weight: 500 };
  return getHouses()
    .filter(({ corners }) => tile.shows(corners))
    .map(({ number, middle }) => label(String(number), tile.point(middle), style))
    .join('');
}
