import type { LatLng } from '#core/geo/maps/IGeoMap';
import { HVMath } from '#core/math/HVMath';
import { Point } from '#core/math/Point';

/** The fewest corners of an area. */
const MIN_CORNERS = 3;

/**
 * The corners of an area that is being drawn: an open chain until it is closed. Each has an edge to the next one,
 * and no edge may cross or touch another. Degrees count as lengths.
 */
export class Outline {
  constructor(
    readonly corners: LatLng[],
    public isClosed: boolean,
    /** In degrees. Edges that meet at a smaller one lie on each other for the eye. */
    private readonly m_minAngle = 1,
  ) {}

  canMove(index: number, place: LatLng): boolean {
    const { corners } = this;
    if (corners.length < MIN_CORNERS) return true;
    const moved = this.with([...corners.slice(0, index), place, ...corners.slice(index + 1)]);
    const [last, next] = [moved.stepFrom(index, -1), moved.stepFrom(index, 1)];
    const isSharp = [last, index, next].some((corner) => moved.isSharp(corner));
    return !isSharp && !moved.isCrossed(last) && !moved.isCrossed(index);
  }

  canRemove(index: number): boolean {
    const { corners } = this;
    if (corners.length <= MIN_CORNERS) return !this.isClosed;
    const left = this.with([...corners.slice(0, index), ...corners.slice(index + 1)]);
    const next = index % left.corners.length;
    const last = left.stepFrom(next, -1);
    return !left.isSharp(last) && !left.isSharp(next) && !left.isCrossed(last);
  }

  /** How many of the first corners make an area when they are closed: as many as possible, or 0. */
  countValid(): number {
    const { corners } = this;
    if (this.isClosed) return corners.length < MIN_CORNERS ? 0 : corners.length;
    for (let count = corners.length; count >= MIN_CORNERS; count--) {
      const ring = this.with(corners.slice(0, count), true);
      if (!ring.isCrossed(count - 1) && !ring.isSharp(count - 1) && !ring.isSharp(0)) return count;
    }
    return 0;
  }

  /** Whether there is an edge from a corner to the next one. */
  hasEdge(index: number): boolean {
    return this.isClosed || index < this.corners.length - 1;
  }

  private with(corners: LatLng[], isClosed = this.isClosed): Outline {
    return new Outline(corners, isClosed, this.m_minAngle);
  }

  private stepFrom(index: number, step: 1 | -1): number {
    const { length } = this.corners;
    return (index + step + length) % length;
  }

  private isSharp(index: number): boolean {
    const [last, next] = [this.stepFrom(index, -1), this.stepFrom(index, 1)];
    if (!this.hasEdge(last) || !this.hasEdge(index)) return false;
    const [at, from, to] = [this.corners[index], this.corners[last], this.corners[next]];
    return HVMath.isLinesCloseToParallel(
      ...([at.lng, at.lat, from.lng, from.lat] as const),
      ...([at.lng, at.lat, to.lng, to.lat] as const),
      Math.cos(HVMath.degToRad(this.m_minAngle)),
    );
  }

  /** Whether the edge from a corner crosses any but its neighbours. */
  private isCrossed(index: number): boolean {
    if (!this.hasEdge(index)) return false;
    const [from, to] = [this.corners[index], this.corners[this.stepFrom(index, 1)]];
    const neighbours = [this.stepFrom(index, -1), index, this.stepFrom(index, 1)];
    return this.corners.some((a, other) => {
      if (neighbours.includes(other) || !this.hasEdge(other)) return false;
      const b = this.corners[this.stepFrom(other, 1)];
      return HVMath.crossLines(from.lng, from.lat, to.lng, to.lat, a.lng, a.lat, b.lng, b.lat);
    });
  }
}

/** Where a finger comes down on one of the edges, in pixels: after which corner, and at which point exactly. */
export function findEdge(
  corners: readonly Point[],
  isClosed: boolean,
  { x, y }: Point,
  tolerance: number,
): { index: number; near: Point } | undefined {
  if (corners.some((corner) => HVMath.getFastDist(corner.x - x, corner.y - y) < tolerance)) return undefined;
  let found: { index: number; near: Point } | undefined;
  let distance = tolerance;
  corners.forEach((from, index) => {
    const to = corners[index + 1] ?? (isClosed ? corners[0] : undefined);
    const near = new Point();
    const away = to ? HVMath.distToLine(x, y, from.x, from.y, to.x, to.y, near) : Number.POSITIVE_INFINITY;
    if (away > distance || (found && away === distance)) return;
    found = { index, near };
    distance = away;
  });
  return found;
}
