import type { Point } from '#core/math/Point';
import { prefersLessMotion } from '#platform/screen';

type Way = Pick<Point, 'x' | 'y'>;

/** Milliseconds. */
const TIME = 1000;

/** Pixels; whatever comes from farther away is just there. */
const FAR = 400;

const glides = new WeakMap<Element, { way: Way; effect: AnimationEffect }>();

/**
 * Shows an element that has got another place on its way there. That is drawn only, by the browser alone: the element
 * is in its place at once. `way` leads back to where it was, in pixels.
 */
export function glide(element: Element | null | undefined, way: Way): void {
  if (!element || prefersLessMotion()) return;
  const last = glides.get(element);
  // One that is still under way goes on from there. An added animation would do the same, but frame by frame.
  const left = last ? 1 - (last.effect.getComputedTiming().progress ?? 1) : 0;
  const [x, y] = [way.x + left * (last?.way.x ?? 0), way.y + left * (last?.way.y ?? 0)];
  if ((!x && !y) || Math.hypot(x, y) > FAR) return;
  const { effect } = element.animate(
    { translate: [`${x}px ${y}px`, '0px 0px'] },
    { duration: TIME, easing: 'ease-in-out' },
  );
  glides.set(element, { way: { x, y }, effect: effect! });
}
