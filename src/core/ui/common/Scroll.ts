import $ from 'jquery';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { BaseUIControl } from './BaseUIControl';
import type { UIHandler } from './IUIControl';
import { setOptions, states } from './optionSets';

/** So long without a movement, and the content rests. */
const REST = 100;

/** An area whose content the browser scrolls. It follows the size of the content by itself. */
export class Scroll extends BaseUIControl {
  static {
    Classes.createClass(Scroll, 'core.ui.common.Scroll');
    setOptions(Scroll, { default: { states: states({ disabled: '' }) } });
  }

  /** For content that takes no focus: the keyboard enters the area itself, and scrolls it. */
  protected m_focusable = false;
  private m_restTimer?: Timer;
  /** The way that it still has to go. */
  private m_move?: () => void;
  private m_hasMoved = false;

  override onCreated(): void {
    super.onCreated();
    // Pulling at content that is too short to move counts too: who waits for its end is to hear of it.
    this.on('scroll wheel pointercancel', () => this.onMove());
    if (this.m_focusable) this.m_$dom.attr('tabindex', 0);
  }

  override remove(): void {
    cancel(this.m_restTimer);
    super.remove();
  }

  scrollTo(x: number, y: number, time = 0, isRelative = false): void {
    const target: ScrollToOptions = { left: x, top: y, behavior: time ? 'smooth' : 'instant' };
    this.m_move = () => (isRelative ? this.m_$dom[0].scrollBy(target) : this.m_$dom[0].scrollTo(target));
    // On a hidden page nothing moves.
    if (this.getParentPage()?.getVisible() !== false) this.move();
  }

  /** One that never left it needs no layout for that. */
  returnToTop(): void {
    if (this.m_hasMoved) this.scrollTo(0, 0);
    this.m_hasMoved = false;
  }

  override notifyParentShow(): void {
    super.notifyParentShow();
    this.move();
  }

  scrollToElement(element: Element | JQuery, time = 0): void {
    const { left, top } = $(element)[0].getBoundingClientRect();
    const own = this.m_$dom[0].getBoundingClientRect();
    this.scrollTo(left - own.left, top - own.top, time, true);
  }

  onScrollEvent(eventId: string, handler: UIHandler): void {
    this.on(eventId, handler);
  }

  offScrollEvent(eventId: string, handler: UIHandler): void {
    this.off(eventId, handler);
  }

  /** Browsers stop up to a pixel short of the end, which counts as the end. */
  getY(): number {
    const { scrollTop } = this.m_$dom[0];
    const end = this.getMaxScrollY();
    return end - scrollTop < 1 ? end : scrollTop;
  }

  getMaxScrollY(): number {
    const { scrollHeight, clientHeight } = this.m_$dom[0];
    return scrollHeight - clientHeight;
  }

  private move(): void {
    this.m_move?.();
    this.m_move = undefined;
  }

  private onMove(): void {
    this.m_hasMoved = true;
    cancel(this.m_restTimer);
    // The areas around this one have ends of their own, so the news stays here.
    this.m_restTimer = after(REST, () => this.m_$dom.triggerHandler('scrollEnd'));
  }
}

export type IScroll = Scroll;
