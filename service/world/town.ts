/** A place on the map. */
export interface Place {
  lat: number;
  lng: number;
}

export interface Street {
  name: string;
  /** Main streets are wider, and driven faster. */
  isMain: boolean;
  /** Its corners, from one end to the other. */
  points: Place[];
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

const METRES_PER_DEGREE = 111_195;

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

const RIVER = 8;

/** Everything else of a town that a map shows; each is the outline of a plane. */
export const PARKS: Place[][] = [
  outline(3, 11, 6, 14),
  outline(13, 15, 17, 18),
  outline(18, 2, 21, 5),
  outline(9, 4, 11, 6),
];
export const WATER: Place[][] = [
  [
    ...COLUMNS.map((_, column) => corner(column, RIVER + 0.3)),
    ...COLUMNS.map((_, column) => corner(column, RIVER + 0.75)).reverse(),
  ],
  outline(14, 11.2, 16, 12.8),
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
  const shift = (axis: number) => (chance(Math.round(column), Math.round(row), axis) - 0.5) * 70;
  return {
    lat: ORIGIN.lat + (row * BLOCK + shift(1)) / METRES_PER_DEGREE,
    lng: ORIGIN.lng + (column * BLOCK + shift(2)) / METRES_PER_DEGREE / WIDTH,
  };
}

function outline(left: number, bottom: number, right: number, top: number): Place[] {
  const edge = 0.12;
  const [w, s, e, n] = [left + edge, bottom + edge, right - edge, top - edge];
  return [corner(w, s), corner(e, s), corner(e, n), corner(w, n)];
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

const isBridge = (column: number) =>
  COLUMNS[column]!.includes('brücke') || COLUMNS[column]!.includes('Brücke');

const CORNERS: Place[] = ROWS.flatMap((_, row) => COLUMNS.map((_, column) => corner(column, row)));
const cornerAt = (column: number, row: number): Place => CORNERS[row * COLUMNS.length + column]!;

/** The corners from which blocks lead, by their place among all corners. */
const blocksFrom: Block[][] = CORNERS.map(() => []);

export const STREETS: Street[] = [
  ...ROWS.map((name, row) => {
    const points = COLUMNS.map((_, column) => cornerAt(column, row));
    return { name, isMain: row % 5 === 0 || row === ROWS.length - 1, points };
  }),
  ...COLUMNS.flatMap((name, column) => {
    const points = ROWS.map((_, row) => cornerAt(column, row));
    const isMain = isBridge(column);
    // A street without a bridge ends at the river and goes on behind it.
    const parts = isMain ? [points] : [points.slice(0, RIVER + 1), points.slice(RIVER + 1)];
    return parts.map((part) => ({ name, isMain, points: part }));
  }),
];

for (const street of STREETS) {
  street.points.slice(1).forEach((to, index) => {
    const from = street.points[index]!;
    for (const [a, b] of [
      [from, to],
      [to, from],
    ] as const) {
      const { north, east } = offset(a, b);
      const angle = Math.round((Math.atan2(east, north) * 180) / Math.PI + 360) % 360;
      blocksFrom[CORNERS.indexOf(a)]!.push({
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

/** Any corner of the town, the same for the same numbers. */
export const anyCorner = (...seeds: number[]): Place =>
  CORNERS[Math.floor(chance(...seeds) * CORNERS.length)]!;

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
    const next = [...open].reduce((best, one) => (times[one]! < times[best]! ? one : best));
    if (next === end) break;
    open.delete(next);
    for (const block of blocksFrom[next]!) {
      const index = CORNERS.indexOf(block.to);
      const time = times[next]! + block.metres / speedOf(block.street);
      if (time >= times[index]!) continue;
      times[index] = time;
      last[index] = block;
      open.add(index);
    }
  }
  const way: Block[] = [];
  for (let block = last[end]; block; block = last[CORNERS.indexOf(block.from)]) way.unshift(block);
  return way;
}

const HOUSE_METRES = 18;

/** The house that is nearest to a place, such as "Lindenstraße 14". */
export function nearestHouse(place: Place): { street: string; house: number; place: Place; metres: number } {
  let found = { street: '', house: 0, place, metres: Number.POSITIVE_INFINITY };
  for (const { name, points } of STREETS) {
    let before = 0;
    for (let index = 1; index < points.length; index++) {
      const [from, to] = [points[index - 1]!, points[index]!];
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
  const found = STREETS.find(({ name }) => name.toLowerCase() === street.trim().toLowerCase());
  if (!found) return undefined;
  let left = (house - 0.5) * HOUSE_METRES;
  for (let index = 1; index < found.points.length; index++) {
    const [from, to] = [found.points[index - 1]!, found.points[index]!];
    const length = metresBetween(from, to);
    if (left <= length) return between(from, to, left / length);
    left -= length;
  }
  return found.points.at(-1);
}
