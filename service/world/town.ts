/** A place on the map. */
export interface Place {
  lat: number;
  lng: number;
}

/** A street, or what a river or a park has left of it: such parts share their name and count their houses on. */
export interface Street {
  name: string;
  /** Main streets are wider, and driven faster. */
  isMain: boolean;
  /** Its corners, from one end to the other. */
  points: Place[];
  /** Metres from the beginning of the whole street to the first corner. */
  start: number;
}

/** From one corner to the next. */
export interface Block {
  from: Place;
  to: Place;
  street: Street;
  metres: number;
  /** The heading in degrees, clockwise from north. */
  angle: number;
}

/** Every address ends with it. */
export const TOWN = 'Hamburg';

export const METRES_PER_DEGREE = 111_195;

/** The lower left corner of the town, and the usual length of a block in metres. */
const ORIGIN: Place = { lat: 53.525, lng: 9.92 };
const BLOCK = 260;
const WIDTH = Math.cos((ORIGIN.lat * Math.PI) / 180);

/** Streets that run to the east, from the south on; the river flows north of the ninth. */
const ROWS = [
  ...['Hafenrand', 'Speicherweg', 'Kaiserkai', 'Ankerstraße', 'Lotsengang', 'Werftstraße', 'Am Kran'],
  ...['Seilerweg', 'Südufer', 'Nordufer', 'Lindenstraße', 'Marktgasse', 'Rathausstraße', 'Gerberweg'],
  ...['Turmstraße', 'Schulweg', 'Gartenstraße', 'Am Mühlbach', 'Waldweg', 'Nordring'],
];

/** Streets that run to the north, from the west on. */
const COLUMNS = [
  ...['Westring', 'Ulmenweg', 'Elbbrücke', 'Kirchgasse', 'Bäckerweg', 'Rosenstraße', 'Bahnhofstraße'],
  ...['Lange Brücke', 'Poststraße', 'Brunnenweg', 'Amselweg', 'Eichenallee', 'Marktbrücke', 'Museumsweg'],
  ...['Theatergasse', 'Kastanienweg', 'Feldstraße', 'Neue Brücke', 'Birkenweg', 'Sonnenweg', 'Am Wall'],
  ...['Kreuzweg', 'Ostbrücke', 'Ostring'],
];

/** The row south of the river, and the river's share of the way to the next one. */
const RIVER = 8;
const RIVER_METRES = 240;

/** Parks by their streets: west, south, east and north. No street but a main one crosses them. */
const PARK_EDGES = [
  [3, 11, 6, 14],
  [13, 15, 16, 18],
  [18, 1, 21, 4],
  [8, 3, 10, 5],
  [19, 11, 21, 13],
] as const;

/** Everything else of a town that a map shows; each is the outline of a plane. */
export const PARKS: Place[][] = PARK_EDGES.map((edges) => outline(edges));
export const WATER: Place[][] = [
  [...bank(RIVER + 0.2), ...bank(RIVER + 0.82).reverse()],
  pond(4.6, 12.4, 0.75),
  pond(14.4, 16.7, 0.6),
  pond(19.5, 2.3, 0.8),
];

/** A number from 0 up to 1 that is always the same for the same numbers. */
export function chance(...seeds: number[]): number {
  let hash = 2_166_136_261;
  for (const seed of seeds) {
    hash = Math.imul(hash ^ (seed | 0), 16_777_619);
    hash ^= hash >>> 15;
    hash = Math.imul(hash, 2_246_822_519);
  }
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32;
}

/** The corner where a column and a row meet; both may lie between two streets. */
function corner(column: number, row: number): Place {
  // Streets bend gently, and no two blocks are alike.
  const east =
    column * BLOCK + 95 * Math.sin(row * 0.36 + column * 0.1) + 38 * Math.sin(column * 2.4 + row * 0.15);
  const north =
    row * BLOCK + 85 * Math.sin(column * 0.31 + 0.6) + 36 * Math.sin(row * 2.1 + 1 + column * 0.12);
  const river = Math.min(Math.max(row - RIVER, 0), 1) * RIVER_METRES;
  return {
    lat: ORIGIN.lat + (north + river) / METRES_PER_DEGREE,
    lng: ORIGIN.lng + east / METRES_PER_DEGREE / WIDTH,
  };
}

/** The line along a row, from beyond one end of the town to beyond the other. */
function bank(row: number): Place[] {
  return Array.from({ length: 2 * COLUMNS.length + 7 }, (_, half) => corner(half / 2 - 2, row));
}

/** The edge of the blocks between two columns and two rows of streets, as 24 places. */
export function outline([west, south, east, north]: readonly [number, number, number, number]): Place[] {
  const edge = 0.1;
  const [w, s, e, n] = [west + edge, south + edge, east - edge, north - edge];
  const steps = Array.from({ length: 6 }, (_, step) => step / 6);
  return [
    ...steps.map((part) => corner(w + (e - w) * part, s)),
    ...steps.map((part) => corner(e, s + (n - s) * part)),
    ...steps.map((part) => corner(e - (e - w) * part, n)),
    ...steps.map((part) => corner(w, n - (n - s) * part)),
  ];
}

function pond(column: number, row: number, size: number): Place[] {
  return Array.from({ length: 24 }, (_, step) => {
    const angle = (step / 24) * 2 * Math.PI;
    const radius = size * (0.75 + 0.2 * Math.sin(2 * angle + row) + 0.07 * Math.sin(5 * angle));
    return corner(column + radius * Math.cos(angle), row + 0.7 * radius * Math.sin(angle));
  });
}

/** Metres from one place to another to the north and to the east. */
export function offset(from: Place, to: Place): { north: number; east: number } {
  return {
    north: (to.lat - from.lat) * METRES_PER_DEGREE,
    east: (to.lng - from.lng) * METRES_PER_DEGREE * WIDTH,
  };
}

export function metresBetween(from: Place, to: Place): number {
  const { north, east } = offset(from, to);
  return Math.hypot(north, east);
}

const isBridge = (column: number) => /brücke/i.test(COLUMNS[column]);

const CORNERS: Place[] = ROWS.flatMap((_, row) => COLUMNS.map((_, column) => corner(column, row)));
const cornerAt = (column: number, row: number): Place => CORNERS[row * COLUMNS.length + column];

/** The corners of the block north of the market, clockwise. */
export const MARKET_BLOCK: Place[] = [cornerAt(7, 11), cornerAt(7, 12), cornerAt(8, 12), cornerAt(8, 11)];

/** The corners from which blocks lead, by their place among all corners. */
const blocksFrom: Block[][] = CORNERS.map(() => []);

/** Whether the middle of a block lies in a park. */
const isInPark = (column: number, row: number) =>
  PARK_EDGES.some(([w, s, e, n]) => column > w && column < e && row > s && row < n);

/** What lies between the houses of each block. */
export const YARDS: Place[][] = ROWS.slice(1).flatMap((_, row) =>
  COLUMNS.slice(1)
    .map((_, column) => [column, row] as const)
    .filter(([column, row]) => row !== RIVER && !isInPark(column + 0.5, row + 0.5))
    .map(([column, row]) => outline([column + 0.14, row + 0.14, column + 0.86, row + 0.86])),
);

export const STREETS: Street[] = [
  ...ROWS.flatMap((name, row) => {
    const isMain = row % 5 === 0 || row === ROWS.length - 1;
    const points = COLUMNS.map((_, column) => cornerAt(column, row));
    return layOut(name, isMain, points, (column) => isInPark(column + 0.5, row));
  }),
  ...COLUMNS.flatMap((name, column) => {
    const points = ROWS.map((_, row) => cornerAt(column, row));
    return layOut(name, isBridge(column), points, (row) => row === RIVER || isInPark(column, row + 0.5));
  }),
];

/** The parts of a street between the blocks where it can't run. A main street runs everywhere. */
function layOut(
  name: string,
  isMain: boolean,
  points: Place[],
  isBlocked: (block: number) => boolean,
): Street[] {
  const parts: Street[] = [];
  let [metres, isOpen] = [0, false];
  for (const [index, to] of points.entries()) {
    const from = points[index - 1];
    if (!from) continue;
    const isFree = isMain || !isBlocked(index - 1);
    if (isFree && !isOpen) parts.push({ name, isMain, points: [from], start: metres });
    if (isFree) parts.at(-1)!.points.push(to);
    isOpen = isFree;
    metres += metresBetween(from, to);
  }
  return parts;
}

for (const street of STREETS) {
  street.points.slice(1).forEach((to, index) => {
    const from = street.points[index];
    for (const [a, b] of [
      [from, to],
      [to, from],
    ] as const) {
      const { north, east } = offset(a, b);
      const angle = Math.round((Math.atan2(east, north) * 180) / Math.PI + 360) % 360;
      blocksFrom[CORNERS.indexOf(a)].push({
        from: a,
        to: b,
        street,
        metres: Math.hypot(north, east),
        angle,
      });
    }
  });
}

/** km/h that are usual there. */
export const speedOf = ({ isMain }: Street): number => (isMain ? 47 : 29);

/** km/h that are allowed. */
export const limitOf = ({ isMain }: Street): number => (isMain ? 50 : 30);

const REACHED = CORNERS.filter((_, index) => blocksFrom[index].length);

/** Any corner of the town that a street leads to, the same for the same numbers. */
export const anyCorner = (...seeds: number[]): Place =>
  REACHED[Math.floor(chance(...seeds) * REACHED.length)];

const ways = new Map<string, Block[]>();

/** The quickest way from one corner to another. */
export function findWay(from: Place, to: Place): Block[] {
  const [start, end] = [CORNERS.indexOf(from), CORNERS.indexOf(to)];
  const key = `${start} ${end}`;
  let way = ways.get(key);
  if (!way) {
    way = search(start, end);
    ways.set(key, way);
  }
  return way;
}

function search(start: number, end: number): Block[] {
  const times = CORNERS.map(() => Number.POSITIVE_INFINITY);
  const last: (Block | undefined)[] = [];
  const open = new Set([start]);
  times[start] = 0;
  while (open.size) {
    const next = [...open].reduce((best, one) => (times[one] < times[best] ? one : best));
    if (next === end) break;
    open.delete(next);
    for (const block of blocksFrom[next]) {
      const index = CORNERS.indexOf(block.to);
      const time = times[next] + block.metres / speedOf(block.street);
      if (time >= times[index]) continue;
      times[index] = time;
      last[index] = block;
      open.add(index);
    }
  }
  const way: Block[] = [];
  for (let block = last[end]; block; block = last[CORNERS.indexOf(block.from)]) way.unshift(block);
  return way;
}

/** From one house to the next; odd and even numbers face each other. */
export const HOUSE_METRES = 18;

/** The house that is nearest to a place, such as "Lindenstraße 14". */
export function nearestHouse(place: Place): { street: string; house: number; place: Place; metres: number } {
  let found = { street: '', house: 0, place, metres: Number.POSITIVE_INFINITY };
  for (const { name, points, start } of STREETS) {
    let before = start;
    for (let index = 1; index < points.length; index++) {
      const [from, to] = [points[index - 1], points[index]];
      const [way, gap] = [offset(from, to), offset(from, place)];
      const length = Math.hypot(way.north, way.east);
      const along = (way.north * gap.north + way.east * gap.east) / length;
      const part = Math.min(Math.max(along / length, 0), 1);
      const near = between(from, to, part);
      const metres = metresBetween(near, place);
      const house = 1 + Math.floor((before + part * length) / HOUSE_METRES);
      if (metres < found.metres) found = { street: name, house, place: near, metres };
      before += length;
    }
  }
  return found;
}

export const between = (from: Place, to: Place, part: number): Place => ({
  lat: from.lat + (to.lat - from.lat) * part,
  lng: from.lng + (to.lng - from.lng) * part,
});

/** Where a house stands; none for a street that is not in the town. */
export function findHouse(street: string, house = 1): Place | undefined {
  const parts = STREETS.filter(({ name }) => name.toLowerCase() === street.trim().toLowerCase());
  const metres = (house - 0.5) * HOUSE_METRES;
  const found = parts.findLast(({ start }) => start <= metres) ?? parts[0];
  if (!found) return undefined;
  let left = Math.max(metres - found.start, 0);
  for (let index = 1; index < found.points.length; index++) {
    const [from, to] = [found.points[index - 1], found.points[index]];
    const length = metresBetween(from, to);
    if (left <= length) return between(from, to, left / length);
    left -= length;
  }
  return found.points.at(-1);
}

/** What a postman would call a place. */
export function addressAt(place: Place): string {
  const { street, house } = nearestHouse(place);
  return `${street} ${house}, ${TOWN}`;
}
