import { Classes } from '#core/system/Classes';
import { BaseInteractive } from './BaseInteractive';
import type { ControlOptions } from './BaseUIControl';
import type { IButton } from './IButton';
import { stopEvent } from './touch';
import { WithText } from './WithText';

/** A button. As a toggle it stays pressed until the next tap or, in a group, until another one is pressed. */
export class Button extends WithText(BaseInteractive) implements IButton {
  static {
    Classes.createClass(Button, 'core.ui.common.Button');
  }

  static readonly TEXT_ID = 'text';

  protected m_toggle = false;
  protected m_pressed = false;
  /** Its user can release the pressed button, and not only the others of its group. */
  protected m_unpressable = true;
  protected override m_disableEvents = true;

  private m_isHeld = false;
  /** The present tap has had its effect on the button. */
  private m_isTapDone = true;
  private m_isTapRefused = false;
  private m_isOldPressed = false;

  override construct(options?: ControlOptions): void {
    super.construct(options);
    this.tellToggle();
  }

  override init(): void {
    this.on('vmousedown', () => this.onVMouseDown());
    this.on('vclick', (event) => this.onVClick(event));
    super.init();
  }

  getToggle(): boolean {
    return this.m_toggle;
  }

  setToggle(toggle: boolean): void {
    this.m_toggle = toggle;
    this.tellToggle();
  }

  getPressed(): boolean {
    return this.m_pressed;
  }

  setPressed(pressed: boolean, checkUnpressable = false): void {
    if (!pressed && checkUnpressable && !this.m_unpressable) return;
    this.showPressed(pressed);
    if (!pressed || !this.m_toggle) return;
    for (const other of this.findUIByGroupId()) if (other instanceof Button) other.unpress();
  }

  /** Releases a toggle for another one of its group. */
  unpress(): void {
    if (this.m_toggle) this.setPressed(false);
  }

  getUnpressable(): boolean {
    return this.m_unpressable;
  }

  setUnpressable(unpressable: boolean): void {
    this.m_unpressable = unpressable;
  }

  onVMouseDown(): void {
    if (this.m_isHeld) return;
    this.m_isTapRefused = this.m_pressed && !this.m_unpressable;
    if (this.m_isTapRefused) return;
    this.m_isHeld = true;
    this.m_isTapDone = false;
    this.m_isOldPressed = this.m_pressed;
    this.showPressed(true);
    this.followPress((isOnButton) => {
      this.m_isHeld = false;
      if (this.m_isTapDone) return;
      if (isOnButton) this.completeTap();
      else this.showPressed(this.m_isOldPressed);
    });
  }

  /** A button that clicks on the press hears its click before the release. */
  onVClick(event: JQuery.TriggeredEvent): void {
    if (this.m_isTapRefused) stopEvent(event);
    else if (!this.m_isTapDone) this.completeTap();
  }

  protected override getTextElements(): HTMLElement[] {
    const inside = this.findJQ(`[id$="${Button.TEXT_ID}"]`);
    return inside.length ? inside.get() : this.m_$dom.filter('input').get();
  }

  private completeTap(): void {
    this.m_isTapDone = true;
    this.setPressed(this.m_toggle && !this.m_isOldPressed, true);
  }

  private showPressed(pressed: boolean): void {
    this.m_pressed = pressed;
    this.updateState();
  }

  /** Only a toggle is announced as pressed or not. */
  private tellToggle(): void {
    this.m_$dom.attr('aria-pressed', this.m_toggle ? String(this.m_pressed) : null);
  }
}
