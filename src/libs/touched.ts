import $ from 'jquery';
import { after } from '#platform/clock';
import { settings } from '#platform/settings';

declare global {
  interface JQuery {
    /** Runs the handler a moment after a finger has touched an element; nobody else hears of that touch. */
    touched(handler: (event: JQuery.TriggeredEvent) => void, delay?: number): this;
  }
}

export function touched(this: JQuery, handler: (event: JQuery.TriggeredEvent) => void, delay = 100): JQuery {
  const { DEBUG, DEBUG_DISABLE_TOUCH } = settings.constants;
  // A developer tries it with a mouse.
  if (DEBUG && DEBUG_DISABLE_TOUCH) return this.on('click', handler);
  return this.on('touchstart', (event) => {
    event.stopImmediatePropagation();
    after(delay, () => handler(event));
  });
}

Object.assign($.fn, { touched });
