import type { Place } from '../world/town';
import { escapeMarkup } from '../xml';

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

/** Pixels that can't be seen: a corner closer to the last one is left out. */
const FINE = 0.8;

/** Where places lie on a world whose sides have a length of 1, and how far they reach. */
interface Shape {
  points: Point[];
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const shapes = new WeakMap<readonly Place[], Shape>();

function project({ lat, lng }: Place): Point {
  const sine = Math.sin((lat * Math.PI) / 180);
  return { x: lng / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) };
}

/** Most of what is on a map never changes, and is projected once. */
function shapeOf(places: readonly Place[]): Shape {
  let shape = shapes.get(places);
  if (!shape) {
    const points = places.map(project);
    shape = { points, left: 1 / 0, top: 1 / 0, right: -1 / 0, bottom: -1 / 0 };
    for (const { x, y } of points) {
      shape.left = Math.min(shape.left, x);
      shape.right = Math.max(shape.right, x);
      shape.top = Math.min(shape.top, y);
      shape.bottom = Math.max(shape.bottom, y);
    }
    shapes.set(places, shape);
  }
  return shape;
}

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

  point(place: Place): Point {
    return this.toPixel(project(place));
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

  /** Whether anything of these places can be seen. */
  shows(places: readonly Place[]): boolean {
    const { left, top, right, bottom } = shapeOf(places);
    const [from, to] = [this.toPixel({ x: left, y: top }), this.toPixel({ x: right, y: bottom })];
    return to.x > -MARGIN && from.x < SIZE + MARGIN && to.y > -MARGIN && from.y < SIZE + MARGIN;
  }

  /** A line as a path's data; empty when it is not on the tile. */
  line(places: readonly Place[]): string {
    return this.shows(places) ? draw(this.corners(places)) : '';
  }

  /** An outline as a path's data, cut off beyond the tile. */
  plane(places: readonly Place[]): string {
    if (!this.shows(places)) return '';
    let points = this.corners(places);
    for (const { axis, limit, side } of EDGES) {
      const distance = (point: Point) => (point[axis] - limit) * side;
      if (points.every((point) => distance(point) > 0)) continue;
      points = points.flatMap((to, index) => {
        const from = points.at(index - 1)!;
        const [a, b] = [distance(from), distance(to)];
        const part = a / (a - b);
        const cut = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
        return [...(a > 0 !== b > 0 ? [cut] : []), ...(b > 0 ? [to] : [])];
      });
    }
    return points.length > 2 ? `${draw(points)}Z` : '';
  }

  private toPixel({ x, y }: Point): Point {
    return { x: x * this.world - this.column * SIZE, y: y * this.world - this.row * SIZE };
  }

  /** The pixels of those places that make a difference to the eye. */
  private corners(places: readonly Place[]): Point[] {
    const { points } = shapeOf(places);
    const corners: Point[] = [];
    for (const [index, point] of points.entries()) {
      const [pixel, last] = [this.toPixel(point), corners.at(-1)];
      const isSeen = !last || Math.abs(pixel.x - last.x) + Math.abs(pixel.y - last.y) > FINE;
      if (isSeen || index === points.length - 1) corners.push(pixel);
    }
    return corners;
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

interface LabelStyle {
  size: number;
  colour: string;
  weight?: number;
  /** In degrees. */
  angle?: number;
}

/** A name around a point, with a pale edge that lifts it from what is below. */
export function label(
  text: string,
  { x, y }: Point,
  { size, colour, weight = 600, angle }: LabelStyle,
): string {
  const turn = angle ? ` transform="rotate(${write(angle)} ${write(x)} ${write(y)})"` : '';
  const style = `font-size="${size}" font-weight="${weight}" fill="${colour}"`;
  return `<text x="${write(x)}" y="${write(y)}" ${style}${turn}>${escapeMarkup(text)}</text>`;
}

/** About how wide a text is in pixels. */
export const widthOf = (text: string, size: number): number => text.length * size * 0.56;
