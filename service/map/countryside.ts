import { chance, type Place, STREETS } from '../world/town';
import { colours } from './colours';
import { label, path, SIZE, Tile } from './Tile';
import { beside, distance } from './ways';

/**
 * The country around the town: villages, one in each square of a grid, with woods and roads between them. The
 * squares are tiles of this zoom; from afar woods have squares, and sizes, of their own.
 */
const GRID_ZOOM = 12;
const FAR_GRID_ZOOM = 9;

const SYLLABLES = [
  ['Alten', 'Neuen', 'Birken', 'Lang', 'Ost', 'Wester', 'Hohen', 'Linden', 'Grün', 'Buch', 'Ells', 'Rade'],
  ['dorf', 'felde', 'hagen', 'wisch', 'stedt', 'moor', 'büttel', 'rade', 'beck', 'horst', 'kamp', 'au'],
] as const;

/** A square of the grid. */
interface Cell {
  column: number;
  row: number;
}

const pick = <T>(list: readonly T[], ...seeds: number[]): T =>
  list[Math.floor(chance(...seeds) * list.length)]!;

/** Where the town's main streets end, and country roads go on. */
const GATES = STREETS.filter(({ isMain }) => isMain).flatMap(({ points }) => [points[0], points.at(-1)!]);

const [south, north, west, east] = [
  Math.min(...GATES.map(({ lat }) => lat)),
  Math.max(...GATES.map(({ lat }) => lat)),
  Math.min(...GATES.map(({ lng }) => lng)),
  Math.max(...GATES.map(({ lng }) => lng)),
];
const isInTown = ({ lat, lng }: Place, margin = 0.012): boolean =>
  lat > south - margin && lat < north + margin && lng > west - 2 * margin && lng < east + 2 * margin;

/** A place in a square, by its parts of the way from the upper left corner. */
const within = ({ column, row }: Cell, x: number, y: number): Place =>
  new Tile(GRID_ZOOM, column, row).place({ x: x * SIZE, y: y * SIZE });

const villageOf = (cell: Cell): Place =>
  within(cell, 0.2 + 0.6 * chance(cell.column, cell.row, 1), 0.2 + 0.6 * chance(cell.column, cell.row, 2));

const nearestGate = (place: Place): Place =>
  GATES.reduce((best, gate) => (distance(gate, place) < distance(best, place) ? gate : best));

/** A road that bends a little on its way; one that would lead into the town ends at its gate. */
function roadBetween(a: Cell, b: Cell): Place[] {
  let [from, to] = [villageOf(a), villageOf(b)];
  if (isInTown(from) && isInTown(to)) return [];
  if (isInTown(from)) from = nearestGate(to);
  else if (isInTown(to)) to = nearestGate(from);
  const bend = (chance(a.column, a.row, b.column, b.row) - 0.5) * 0.5;
  return Array.from({ length: 9 }, (_, step) => {
    const part = step / 8;
    return beside(from, to, part, bend * part * (1 - part));
  });
}

/** The outline of a wood, a lake or a village. */
export function blob(middle: Place, size: number, seed: number): Place[] {
  return Array.from({ length: 20 }, (_, step) => {
    const angle = (step / 20) * 2 * Math.PI;
    const radius =
      size * (1 + 0.25 * Math.sin(2 * angle + seed * 6) + 0.14 * Math.sin(3 * angle + seed * 17));
    return {
      lat: middle.lat + radius * Math.sin(angle),
      lng: middle.lng + (radius * Math.cos(angle)) / 0.6,
    };
  });
}

/** The squares of a grid whose things can reach into a tile. */
function cellsOf({ zoom, column, row }: Tile, gridZoom: number): Cell[] {
  const scale = 2 ** (gridZoom - zoom);
  const [left, top] = [Math.floor(column * scale) - 1, Math.floor(row * scale) - 1];
  const count = Math.max(scale, 1) + 2;
  return Array.from({ length: count * count }, (_, index) => ({
    column: left + (index % count),
    row: top + Math.floor(index / count),
  }));
}

/** Makes what is in a square once, as long as somebody looks at that part of the country. */
function remember<T>(make: (cell: Cell) => T): (cell: Cell) => T {
  const known = new Map<string, T>();
  return (cell) => {
    const key = `${cell.column} ${cell.row}`;
    const made = known.get(key) ?? make(cell);
    if (known.size > KEPT_SQUARES) known.clear();
    known.set(key, made);
    return made;
  };
}

const KEPT_SQUARES = 5000;

function plantWoods({ column, row }: Cell, gridZoom: number): Place[][] {
  const square = new Tile(gridZoom, column, row);
  return [3, 4, 5].flatMap((seed) => {
    const [x, y] = [chance(column, row, seed), chance(column, row, seed, 1)];
    const middle = square.place({ x: x * SIZE, y: y * SIZE });
    const size = (0.003 + 0.008 * chance(column, row, seed, 2)) * 2 ** (GRID_ZOOM - gridZoom);
    return isInTown(middle, 0.02) ? [] : [blob(middle, size, chance(column, row, seed, 3))];
  });
}

const woodsOf = remember((cell) => plantWoods(cell, GRID_ZOOM));
const farWoodsOf = remember((cell) => plantWoods(cell, FAR_GRID_ZOOM));

const groundOf = remember((cell) => {
  const village = villageOf(cell);
  return isInTown(village) ? [] : blob(village, 0.0035, chance(cell.column, cell.row));
});

interface Road {
  places: Place[];
  isMain: boolean;
}

const roadsOf = remember(({ column, row }): Road[] => [
  { places: roadBetween({ column, row }, { column: column + 1, row }), isMain: row % 3 === 0 },
  { places: roadBetween({ column, row }, { column, row: row + 1 }), isMain: column % 3 === 0 },
]);

/** Everything outside the town. */
export function drawCountry(tile: Tile): string {
  if (tile.zoom < 6) return '';
  const planes = (places: Place[][]) => places.map((outline) => tile.plane(outline));
  if (tile.zoom < 10)
    return path(planes(cellsOf(tile, FAR_GRID_ZOOM).flatMap(farWoodsOf)), { fill: colours.wood });
  const cells = cellsOf(tile, GRID_ZOOM);
  const roads = cells.flatMap(roadsOf);
  const lines = (isMain: boolean) =>
    roads.filter((road) => road.isMain === isMain).map(({ places }) => tile.line(places));
  const [main, minor] = [lines(true), lines(false)];
  const width = Math.max(tile.zoom - 9, 0.8) ** 1.25;
  return [
    path(planes(cells.flatMap(woodsOf)), { fill: colours.wood }),
    path(planes(cells.map(groundOf)), { fill: colours.ground }),
    path(minor, { stroke: colours.street, width }),
    path(main, { stroke: colours.mainStreetEdge, width: 1.4 * width + 1 }),
    path(main, { stroke: colours.mainStreet, width: 1.4 * width }),
  ].join('');
}

export function drawVillageNames(tile: Tile): string {
  if (tile.zoom < 11) return '';
  return cellsOf(tile, GRID_ZOOM)
    .map((cell) => ({ ...cell, place: villageOf(cell) }))
    .filter(({ place }) => !isInTown(place) && tile.shows([place]))
    .map(({ column, row, place }) => {
      const name = SYLLABLES.map((list, index) => pick(list, column, row, index)).join('');
      return label(name, tile.point(place), { size: tile.zoom > 12 ? 13 : 11, colour: colours.quietName });
    })
    .join('');
}
