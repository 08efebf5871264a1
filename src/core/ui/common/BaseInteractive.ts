import $ from 'jquery';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { BaseUIControl } from './BaseUIControl';
import { stopEvent } from './touch';

const PRESS_ENDS = 'vmouseup vmouseout vmousecancel';

/**
 * A control that is tapped. A click counts only after one press and one release on this control; it can
 * come late or already on the press; after it the control rests for a moment.
 */
export class BaseInteractive extends BaseUIControl {
  static {
    Classes.createClass(BaseInteractive, 'core.ui.common.BaseInteractive');
  }

  protected m_clickCoolDown = 300;
  protected m_clickOnMouseDownTimeout = 100;
  protected m_clickOnMouseDown = false;
  protected m_clickTimeout = 0;
  protected m_clickTimer?: Timer;
  /** The click that is being told is the control's own. */
  private m_isOwnClick = false;
  protected m_clickCounter = 0;
  /** While it runs, every press is swallowed. What has appeared under the finger is guarded by `secondTap`. */
  private m_coolDownTimer?: Timer;

  override getClickOnMouseDown(): boolean {
    return this.m_clickOnMouseDown;
  }

  override getClickTimeout(): number {
    return this.m_clickTimeout;
  }

  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom);
    this.initClick();
  }

  initClick(): void {
    if (this.m_clickOnMouseDown) this.m_clickTimeout = 0;
    // A disabled control leaves its events to the handlers that stop them.
    const whenEnabled =
      (handler: (event: JQuery.TriggeredEvent) => void) => (event: JQuery.TriggeredEvent) => {
        if (!this.m_disabled || !this.m_disableEvents) handler.call(this, event);
      };
    this.m_$dom.on({
      vmousedown: whenEnabled(this.onInteractiveVMouseDown),
      vmouseup: whenEnabled(this.onInteractiveVMouseUp),
      vclick: whenEnabled(this.onInteractiveVClick),
    });
  }

  onInteractiveVMouseDown(event: JQuery.TriggeredEvent): void {
    if (this.m_coolDownTimer !== undefined) {
      this.m_clickCounter = 0;
      stopEvent(event);
      return;
    }
    this.m_clickCounter = 1;
    if (!this.m_clickOnMouseDown) return;
    if (this.m_clickOnMouseDownTimeout) after(this.m_clickOnMouseDownTimeout, () => this.triggerVClick());
    else this.triggerVClick();
  }

  onInteractiveVMouseUp(event: JQuery.TriggeredEvent): void {
    if (this.m_coolDownTimer === undefined) this.m_clickCounter++;
    else this.refuseRelease(event);
  }

  /** The browser's click counts, unless the control's own takes its place: late, or already on the press. */
  onInteractiveVClick(event: JQuery.TriggeredEvent): void {
    const isTap = this.m_clickCounter === 2;
    if (!this.m_isOwnClick) {
      if (this.m_clickOnMouseDown || this.m_clickTimeout || !isTap) stopEvent(event);
      if (this.m_clickTimeout && this.m_clickTimer === undefined) {
        if (isTap) this.m_clickTimer = after(this.m_clickTimeout, () => this.triggerVClick());
        return;
      }
    }
    this.m_clickCounter = 0;
    if (this.m_coolDownTimer === undefined)
      this.m_coolDownTimer = after(this.m_clickCoolDown, () => this.clearCoolDown());
  }

  /** Delivers the control's own click. */
  triggerVClick(): void {
    if (this.m_isRemoved) return;
    this.m_isOwnClick = true;
    try {
      this.trigger('vclick');
    } finally {
      this.m_isOwnClick = false;
      this.m_clickTimer = undefined;
    }
  }

  override doStopEventWhenDisabled(event: JQuery.TriggeredEvent): void {
    if (this.m_disabled && event.type === 'vmouseup') this.refuseRelease(event);
    else super.doStopEventWhenDisabled(event);
  }

  /** Follows a press to its end, and tells whether the finger was lifted on this control. */
  protected followPress(onEnd: (isOnControl: boolean) => void): void {
    const isOnControl = (target: unknown) => this.m_$dom[0].contains(target as Node | null);
    const follow = (event: JQuery.TriggeredEvent) => {
      const goesTo = (event.originalEvent as PointerEvent | undefined)?.relatedTarget;
      if (event.type === 'vmouseout' && isOnControl(goesTo)) return;
      $(document).off(PRESS_ENDS, follow);
      onEnd(event.type === 'vmouseup' && isOnControl(event.target));
    };
    $(document).on(PRESS_ENDS, follow);
  }

  /** The control may show a press from before it was disabled or had to rest, and must learn that it is over. */
  private refuseRelease(event: JQuery.TriggeredEvent): void {
    stopEvent(event);
    this.m_clickCounter = 0;
    this.trigger('vmousecancel');
  }

  clearCoolDown(): void {
    cancel(this.m_coolDownTimer);
    this.m_coolDownTimer = undefined;
  }
}
