import $ from 'jquery';
import { elapsed } from '#platform/clock';
import './secondTap';

/**
 * The touch layer: presses and clicks of finger, pen, mouse and keyboard alike reach the controls as
 * "vmousedown", "vmouseup", "vmouseout", "vmousecancel" and "vclick", and quick sideways moves as
 * "swipeleft" and "swiperight". They travel up through the enclosing elements like any event.
 */

const SWIPE_DISTANCE = 30;
const SWIPE_MAX_HEIGHT = 75;
const SWIPE_TIME = 1000;

interface Press {
  target: Element;
  x: number;
  y: number;
  time: number;
}

let press: Press | undefined;
/** How the pointer was lifted since the last click: the next one comes from it. */
let lifted: 'tap' | 'swipe' | undefined;

/** Raises the event on the element; whoever refuses its default action refuses the browser's too. */
function raise(type: string, target: EventTarget | null, original: Event): void {
  if (!(target instanceof Element)) return;
  const event = $.Event(type, { originalEvent: original });
  $(target).trigger(event);
  if (event.isDefaultPrevented() && original.cancelable) original.preventDefault();
}

function onDown(event: PointerEvent): void {
  if (event.button !== 0 || !event.isPrimary) return;
  const target = event.target as Element;
  // A finger holds on to the element that it pressed; let go, it tells where it really is, as a mouse does.
  if (target.hasPointerCapture(event.pointerId)) target.releasePointerCapture(event.pointerId);
  press = { target, x: event.clientX, y: event.clientY, time: elapsed() };
  raise('vmousedown', event.target, event);
}

function onUp(event: PointerEvent): void {
  if (!press || !event.isPrimary) return;
  const { target, x, y, time } = press;
  press = undefined;
  const [dx, dy] = [event.clientX - x, event.clientY - y];
  const isSideways = Math.abs(dx) > SWIPE_DISTANCE && Math.abs(dy) < SWIPE_MAX_HEIGHT;
  lifted = isSideways && elapsed() - time < SWIPE_TIME ? 'swipe' : 'tap';
  raise(lifted === 'tap' ? 'vmouseup' : 'vmousecancel', event.target, event);
  if (lifted === 'swipe') raise(dx < 0 ? 'swipeleft' : 'swiperight', target, event);
}

function onCancel(event: PointerEvent): void {
  if (!press) return;
  press = undefined;
  raise('vmousecancel', event.target, event);
}

function onClick(event: MouseEvent): void {
  // The keyboard and a screen reader click without a press, and count no clicks.
  const by = event.detail ? lifted : undefined;
  lifted = undefined;
  if (by === 'swipe') return;
  if (!by) {
    raise('vmousedown', event.target, event);
    raise('vmouseup', event.target, event);
  }
  raise('vclick', event.target, event);
}

function onOut(event: PointerEvent): void {
  if (press) raise('vmouseout', event.target, event);
}

/** A field in which nobody writes opens what fills it. */
const ACTIVE_ROLES =
  '[role=button], [role=checkbox], [role=switch], [role=radio], [role=option], [role=link], input[readonly]';

/** Enter and the space bar press what only plays the role of a button, as they do a real one; held down, once. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== 'Enter' && event.key !== ' ') return;
  const target = event.target as HTMLElement;
  const isButton = target instanceof HTMLButtonElement;
  if (isButton ? !event.repeat : !target.matches?.(ACTIVE_ROLES)) return;
  event.preventDefault();
  if (!event.repeat) target.click();
}

/** An Enter that ends a word, as in Chinese, is for the keyboard alone: only its number tells it from others. */
function keepInWord(event: KeyboardEvent): void {
  if (event.key === 'Enter' && event.keyCode === 229) event.stopImmediatePropagation();
}

document.addEventListener('keydown', keepInWord, true);
document.addEventListener('keydown', onKeyDown);
document.addEventListener('pointerdown', onDown);
document.addEventListener('pointerup', onUp);
document.addEventListener('pointercancel', onCancel);
document.addEventListener('pointerout', onOut);
document.addEventListener('click', onClick);

/** Stops an event: no further handler of the element or of an enclosing one runs, nor its default action. */
export function stopEvent(event: JQuery.TriggeredEvent | JQuery.Event): void {
  event.stopImmediatePropagation();
  event.preventDefault();
}
