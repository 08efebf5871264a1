import { elapsed } from '#platform/clock';

/** A finger that comes down again so soon, in milliseconds, and so near, in pixels, is not there for something new. */
export const SECOND_TAP = { time: 400, way: 30 };

interface Tap {
  /** What was tapped, and what stood on it then. */
  thing: Element;
  name: string;
  x: number;
  y: number;
  time: number;
  /** Until when another one nearby is for the same. */
  end: number;
}

let last: Tap | undefined;
let isRefused = false;

function read({ target, clientX: x, clientY: y }: PointerEvent): Tap {
  const element = target as Element;
  const thing = element.closest('a, button, input, select, textarea, dialog, [tabindex]') ?? element;
  const time = elapsed();
  return { thing, name: thing.ariaLabel || thing.textContent, x, y, time, end: time + SECOND_TAP.time };
}

/** A page that still moves to its place takes no tap for the last one, however long that has stood there. */
const isComing = (thing: Element): boolean => !!thing.closest('[data-i-page]')?.getAnimations().length;

/** Whether a tap hits what has appeared since the last one, which was there for what stood in its place. */
function isForFormer({ thing, name, x, y, time }: Tap): boolean {
  if (!last || Math.hypot(x - last.x, y - last.y) >= SECOND_TAP.way) return false;
  if (time > last.end && !isComing(thing)) return false;
  const isSame = thing.contains(last.thing) || last.thing.contains(thing) || name === last.name;
  // Of two keys side by side, both were there.
  return !isSame && !last.thing.contains(document.elementFromPoint(last.x, last.y));
}

/** For who shows what must not be tapped by mistake: the last tap counts as a fresh one, however long ago it was. */
export function awaitSecondTap(): void {
  if (last) last.end = Math.max(last.end, elapsed() + SECOND_TAP.time);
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

/** The finger has moved a list, and may tap at once what that has brought there. */
function onScroll(): void {
  last = undefined;
}

document.addEventListener('pointerdown', onDown, true);
document.addEventListener('pointercancel', onScroll, true);
document.addEventListener('pointerup', onEnd, true);
document.addEventListener('click', onEnd, true);
