import type { Place } from '../world/town';

export interface Point {
  x: number;
  y: number;
}

export const SIZE = 256;

/** How far beyond its edges a tile draws, so that neither lines nor names end there. */
const MARGIN = 60;

const EDGES = [
  { axis: 'x', limit: -MARGIN, side: 1 },
  { axis: 'x', limit: SIZE + MARGIN, side: -1 },
  { axis: 'y', limit: -MARGIN, side: 1 },
  { axis: 'y', limit: SIZE + MARGIN, side: -1 },
] as const;

const write = (value: number) => String(Math.round(value * 10) / 10);

/** One square picture of the map, and where places lie on it. */
export class Tile {
  /** Of the whole world, in pixels. */
  private readonly world: number;

  constructor(
    readonly zoom: number,
    readonly column: number,
    readonly row: number,
  ) {
    this.world = SIZE * 2 ** zoom;
  }

  point({ lat, lng }: Place): Point {
    const sine = Math.sin((lat * Math.PI) / 180);
    return {
      x: (lng / 360 + 0.5) * this.world - this.column * SIZE,
      y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * this.world - this.row * SIZE,
    };
  }

  place({ x, y }: Point): Place {
    const height = Math.PI * (1 - (2 * (y + this.row * SIZE)) / this.world);
    return {
      lng: ((x + this.column * SIZE) / this.world - 0.5) * 360,
      lat: (Math.atan(Math.sinh(height)) * 180) / Math.PI,
    };
  }

  /** Pixels for so many metres at this latitude. */
  pixels(metres: number, lat: number): number {
    return (metres * this.world) / (40_075_017 * Math.cos((lat * Math.PI) / 180));
  }

  /** Whether anything between these points can be seen. */
  shows(points: readonly Point[]): boolean {
    return EDGES.every(({ axis, limit, side }) => points.some((point) => (point[axis] - limit) * side > 0));
  }

  /** A line as a path's data; empty when it is not on the tile. */
  line(places: readonly Place[]): string {
    const points = places.map((place) => this.point(place));
    return this.shows(points) ? draw(points) : '';
  }

  /** An outline as a path's data, cut off beyond the tile. */
  plane(places: readonly Place[]): string {
    let points = places.map((place) => this.point(place));
    if (!this.shows(points)) return '';
    for (const { axis, limit, side } of EDGES) {
      const distance = (point: Point) => (point[axis] - limit) * side;
      points = points.flatMap((to, index) => {
        const from = points.at(index - 1)!;
        const [a, b] = [distance(from), distance(to)];
        const part = a / (a - b);
        const cut = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
        return [...(a > 0 !== b > 0 ? [cut] : []), ...(b > 0 ? [to] : [])];
      });
    }
    return points.length ? `${draw(points)}Z` : '';
  }
}

const draw = (points: readonly Point[]) =>
  `M${points.map(({ x, y }) => `${write(x)} ${write(y)}`).join('L')}`;

export interface Style {
  fill?: string;
  stroke?: string;
  /** In pixels. */
  width?: number;
}

/** Draws path data in one style. */
export function path(data: string | readonly string[], { fill = 'none', stroke, width }: Style): string {
  const d = typeof data === 'string' ? data : data.join('');
  if (!d) return '';
  const line = stroke ? ` stroke="${stroke}" stroke-width="${write(width ?? 1)}"` : '';
  return `<path d="${d}" fill="${fill}"${line}/>`;
}

export interface LabelStyle {
  size: number;
  colour: string;
  weight?: number;
  /** In degrees. */
  angle?: number;
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** A name around a point, with a pale edge that lifts it from what is below. */
export function label(
  text: string,
  { x, y }: Point,
  { size, colour, weight = 600, angle }: LabelStyle,
): string {
  const turn = angle ? ` transform="rotate(${write(angle)} ${write(x)} ${write(y)})"` : '';
  const style = `font-size="${size}" font-weight="${weight}" fill="${colour}"`;
  const escaped = text.replace(/[&<>]/g, (character) => ENTITIES[character]!);
  return `<text x="${write(x)}" y="${write(y)}" ${style}${turn}>${escaped}</text>`;
}

/** About how wide a text is in pixels. */
export const widthOf = (text: string, size: number): number => text.length * size * 0.56;
