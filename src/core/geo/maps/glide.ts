import type { Point } from '#core/math/Point';
import { prefersLessMotion } from '#platform/screen';

type Way = Pick<Point, 'x' | 'y'>;

/** Milliseconds. */
const TIME = 1000;

/** Pixels; whatever comes from farther away is just there. */
const FAR = 400;

const glides = new WeakMap<Element, { way: Way; animation: Animation }>();

/**
 * Shows an element that has got another place on its way there. That is drawn only, by the browser alone: the element
 * is in its place at once. `way` leads back to where it was, in pixels. Without one, nothing is under way any longer.
 */
export function glide(element: Element | null | undefined, way?: Way): void {
  if (!element || prefersLessMotion()) return;
  const last = glides.get(element);
  // One that is still under way goes on from there. An added animation would do the same, but frame by frame.
  const left = last ? 1 - (last.animation.effect!.getComputedTiming().progress ?? 1) : 0;
  last?.animation.cancel();
  if (!way) return;
  const [x, y] = [way.x + left * (last?.way.x ?? 0), way.y + left * (last?.way.y ?? 0)];
  if ((!x && !y) || Math.hypot(x, y) > FAR) return;
  const animation = element.animate(
    { translate: [`${x}px ${y}px`, '0px 0px'] },
    { duration: TIME, easing: 'ease-in-out' },
  );
  glides.set(element, { way: { x, y }, animation });
}
