import { elapsed } from '#platform/clock';

/** A finger that comes down again so soon, in milliseconds, and so near, in pixels, is not there for something new. */
export const SECOND_TAP = { time: 1000, way: 30 };

interface Tap {
  /** What was tapped, and what stood on it then. */
  thing: Element;
  name: string;
  x: number;
  y: number;
  time: number;
}

let last: Tap | undefined;
let isRefused = false;

function read({ target, clientX: x, clientY: y }: PointerEvent): Tap {
  const element = target as Element;
  const thing = element.closest('a, button, input, select, textarea, dialog, [tabindex]') ?? element;
  return { thing, name: thing.ariaLabel || thing.textContent, x, y, time: elapsed() };
}

/** Whether a tap hits what has appeared since the last one, which was there for what stood in its place. */
function isForFormer({ thing, name, x, y, time }: Tap): boolean {
  if (!last || time - last.time > SECOND_TAP.time) return false;
  const isSame = thing.contains(last.thing) || last.thing.contains(thing) || name === last.name;
  return !isSame && Math.hypot(x - last.x, y - last.y) < SECOND_TAP.way;
}

function onDown(event: PointerEvent): void {
  const tap = read(event);
  isRefused = isForFormer(tap);
  if (isRefused) event.stopImmediatePropagation();
  else last = tap;
}

function onEnd(event: MouseEvent): void {
  // The keyboard clicks, too, and counts no clicks.
  if (!isRefused || (event.type === 'click' && !event.detail)) return;
  event.stopImmediatePropagation();
  event.preventDefault();
}

document.addEventListener('pointerdown', onDown, true);
document.addEventListener('pointerup', onEnd, true);
document.addEventListener('click', onEnd, true);
