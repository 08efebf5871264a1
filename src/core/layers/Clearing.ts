import type { IGeoMap, IMapProjection } from '#core/geo/maps/IGeoMap';
import type { Point } from '#core/math/Point';

/** Of more views than that, only one is drawn in each square of so many pixels. */
const MANY = 100;
const SQUARE = 60;

/** How far beyond the map's edges views are drawn, in parts of its size. */
const MARGIN = 0.1;

/** From so many drawn views on, it is crowded. */
const CROWD = 30;

/**
 * Where on a map there is room for views, while all of a layer are drawn. A phone takes long to move a thousand of
 * them, and nobody sees those that lie outside or below others.
 */
export class Clearing {
  private readonly m_center: Point;
  private readonly m_width: number;
  private readonly m_height: number;
  private readonly m_taken?: Set<number>;
  private m_count = 0;

  constructor(map: IGeoMap, projection: IMapProjection, viewCount: number) {
    this.m_center = projection.fromLatLngToDivPixel(map.getCenter());
    const { x, y } = map.getSize();
    this.m_width = x * (1 + 2 * MARGIN);
    this.m_height = y * (1 + 2 * MARGIN);
    if (viewCount > MANY) this.m_taken = new Set();
  }

  getIsCrowded(): boolean {
    return this.m_count >= CROWD;
  }

  /** Takes the room at a pixel, if it can be seen, or soon when the map is dragged, and nobody else has it. */
  take({ x, y }: Point): boolean {
    const [left, top] = [x - this.m_center.x + this.m_width / 2, y - this.m_center.y + this.m_height / 2];
    if (left < 0 || top < 0 || left > this.m_width || top > this.m_height) return false;
    const square = Math.floor(left / SQUARE) * 10_000 + Math.floor(top / SQUARE);
    if (this.m_taken?.has(square)) return false;
    this.m_taken?.add(square);
    this.m_count++;
    return true;
  }
}
