/*
 * Draws the town's share of a tile as SVG text, and its street names separately, so that they can
 * go into a later layer. The river's curve and the outline of the ground are computed once, when
 * the module loads; each call then projects them for its tile. The zoom decides which layers
 * appear, and the order in which they are pushed decides which covers which.
 */
import { between, PARKS, type Place, STREETS, type Street, WATER, YARDS } from '../world/town';
import { colours } from './colours';
import { drawHouses } from './houses';
import { label, path, type Tile, widthOf } from './Tile';

/** How wide a street is in metres; from afar it is drawn wider than it is. */
const WIDTHS = { main: 19, minor: 11 };

const END = WATER[0].length / 2;
/**
 * Pairs a point of the outline with the one as far from its end, which takes the outline to run
 * along one bank and back along the other. Of 10 points, index 1 goes with index 8.
 */
const middle = (index: number) => between(WATER[0][index], WATER[0].at(-1 - index)!, 0.5);
const RIVER_METRES = 310;

/** The river from its mouth to its hills, through the town. */
const RIVER = smooth([
  { lat: 54.02, lng: 8.35 },
  { lat: 53.87, lng: 8.78 },
  { lat: 53.88, lng: 9.1 },
  { lat: 53.7, lng: 9.48 },
  { lat: 53.57, lng: 9.72 },
  { lat: 53.555, lng: 9.82 },
  ...Array.from({ length: END }, (_, index) => middle(index)),
  { lat: 53.535, lng: 10.1 },
  { lat: 53.5, lng: 10.16 },
  { lat: 53.43, lng: 10.35 },
  { lat: 53.36, lng: 10.75 },
  { lat: 53.02, lng: 11.6 },
  { lat: 52.55, lng: 12.0 },
  { lat: 52.13, lng: 11.66 },
  { lat: 51.87, lng: 12.6 },
  { lat: 51.06, lng: 13.74 },
  { lat: 50.66, lng: 14.04 },
]);

/** A curve through all places. At each it goes the way from the last place to the next. */
function smooth(places: Place[]): Place[] {
  // Has to stay inside the function: RIVER calls it while the module loads, before a constant down
  // here at module level would have its value.
  const STEPS = 8;
  // The direction at a place, with length 1. The first and last place stand in for the neighbour
  // they lack. The two places compared must differ, or the division by zero gives NaN.
  const way = (index: number): Place => {
    const [a, b] = [places[index - 1] ?? places[index], places[index + 1] ?? places[index]];
    const length = Math.hypot(b.lat - a.lat, b.lng - a.lng);
    return { lat: (b.lat - a.lat) / length, lng: (b.lng - a.lng) / length };
  };
  // Each section gives its start and seven points after it but not its end, which the next section
  // begins with. The last place is therefore added alone.
  return places.flatMap((from, index) => {
    const to = places[index + 1];
    if (!to) return [from];
    const length = Math.hypot(to.lat - from.lat, to.lng - from.lng);
    const [start, end] = [way(index), way(index + 1)];
    // A cubic Hermite curve: at t = 0 it is at `from`, and halfway the weights are 0.5, 0.125, 0.5
    // and -0.125. The directions are scaled by the section's length, so that short sections do not
    // swing out.
    const at = (axis: 'lat' | 'lng', t: number) =>
      (2 * t ** 3 - 3 * t ** 2 + 1) * from[axis] +
      (t ** 3 - 2 * t ** 2 + t) * length * start[axis] +
      (3 * t ** 2 - 2 * t ** 3) * to[axis] +
      (t ** 3 - t ** 2) * length * end[axis];
    return Array.from({ length: STEPS }, (_, step) => ({
      lat: at('lat', step / STEPS),
      lng: at('lng', step / STEPS),
    }));
  });
}

const named = (name: string) =>
  STREETS.filter((street) => street.name === name).flatMap(({ points }) => points);

/** The built-up area ends behind the outer streets. */
const GROUND = [
  ...named('Hafenrand'),
  ...named('Ostring'),
  ...named('Nordring').reverse(),
  ...named('Westring').reverse(),
];
/**
 * A stroke lies half on either side of its line, so the ground reaches 350 metres beyond the outer
 * streets.
 */
const BORDER_METRES = 700;

/**
 * One latitude serves for all conversions of metres to pixels, as the scale hardly changes within
 * a town.
 */
const LATITUDE = GROUND[0].lat;

/** Pixels: a true width from near, and from afar the least that looks good. */
function streetWidth(tile: Tile, isMain: boolean): number {
  // A main street has 1.2 pixels at zoom 10 and about 3.1 at zoom 12, and is held at 12 from zoom
  // 15 on, until its true width is greater.
  const least = isMain ? 1.2 * 1.62 ** (tile.zoom - 10) : 0.8 * 1.9 ** (tile.zoom - 12);
  const most = isMain ? 12 : 6;
  return Math.max(Math.min(least, most), tile.pixels(isMain ? WIDTHS.main : WIDTHS.minor, LATITUDE));
}

/** River, ground, parks, houses and streets of the town. */
export function drawTown(tile: Tile): string {
  const pixels = (metres: number) => tile.pixels(metres, LATITUDE);
  const river = tile.zoom > 5 ? tile.line(RIVER) : '';
  const parts = [
    path(tile.plane(GROUND), { fill: colours.ground, stroke: colours.ground, width: pixels(BORDER_METRES) }),
    path(river, { stroke: colours.water, width: Math.max(pixels(RIVER_METRES), 1.5) }),
  ];
  if (tile.zoom < 10) return parts.join('');
  parts.push(
    path(
      PARKS.map((park) => tile.plane(park)),
      { fill: colours.park, stroke: colours.park, width: 2 },
    ),
    path(
      WATER.map((water) => tile.plane(water)),
      { fill: colours.water },
    ),
  );
  if (tile.zoom > 13)
    parts.push(
      path(
        YARDS.map((yard) => tile.plane(yard)),
        { fill: colours.yard },
      ),
    );
  if (tile.zoom > 15) parts.push(drawHouses(tile));
  // Minor streets go first, so that main streets run over them where they meet.
  for (const isMain of [false, true]) {
    if (!isMain && tile.zoom < 12) continue;
    const lines = STREETS.filter((street) => street.isMain === isMain).map(({ points }) => tile.line(points));
    const width = streetWidth(tile, isMain);
    const [stroke, edge] = isMain
      ? [colours.mainStreet, colours.mainStreetEdge]
      : [colours.street, colours.streetEdge];
    // The edges of all streets of a kind lie beneath all their fills, so no edge cuts across a
    // crossing. The extra 1.5 pixels show as 0.75 on each side.
    if (tile.zoom > 13) parts.push(path(lines, { stroke: edge, width: width + 1.5 }));
    parts.push(path(lines, { stroke, width }));
  }
  return parts.join('');
}

/** The names of streets, each in the middle of a block that is long enough for it. */
export function drawStreetNames(tile: Tile): string {
  if (tile.zoom < 15) return '';
  const size = tile.zoom > 16 ? 12 : 11;
  return STREETS.flatMap((street) => labelsOf(street, tile, size)).join('');
}

function labelsOf({ name, points }: Street, tile: Tile, size: number): string[] {
  // A name may stand in every fourth block at zoom 15, every second at 16 and every one from 17
  // on.
  const every = Math.max(2 ** (17 - tile.zoom), 1);
  return points.slice(1).flatMap((to, index) => {
    const from = points[index];
    const [a, b] = [tile.point(from), tile.point(to)];
    // The name's length shifts the turns, so that streets side by side need not have their names
    // in the same block. At zoom 15, the nine letters of "Hafenrand" give it the indexes 3, 7 and
    // so on.
    const isTurn = (index + name.length) % every === 0;
    if (!isTurn || !tile.shows([from, to]) || Math.hypot(b.x - a.x, b.y - a.y) < widthOf(name, size) + 14)
      return [];
    const angle = (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI;
    // Turns text that would stand on its head by half a circle: 135 becomes -45, and -90 becomes
    // 90.
    const upright = angle > 90 ? angle - 180 : angle <= -90 ? angle + 180 : angle;
    const centre = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
    return label(name, centre, { size, colour: colours.name, angle: upright });
  });
}
