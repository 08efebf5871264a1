import type { IUIControl, UIHandler } from './IUIControl';

/** An area whose content scrolls. Positions are in pixels from the top and the left of the content. */
export interface IScroll extends IUIControl {
  /** A `time` above 0 lets the content glide there; `isRelative` counts from the present position. */
  scrollTo(x: number, y: number, time?: number, isRelative?: boolean): void;
  scrollToElement(element: Element | JQuery, time?: number): void;
  /** "scrollEnd" tells that the content came to rest. */
  onScrollEvent(eventId: string, handler: UIHandler): void;
  offScrollEvent(eventId: string, handler: UIHandler): void;
  getY(): number;
  /** The position at the end of the content. */
  getMaxScrollY(): number;
}
