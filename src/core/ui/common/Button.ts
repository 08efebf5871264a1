import { Classes } from '#core/system/Classes';
import { BaseInteractive } from './BaseInteractive';
import type { ControlOptions } from './BaseUIControl';
import { dynamic, setOptions, states, type UiOptionSet } from './optionSets';
import { stopEvent } from './touch';
import { WithText } from './WithText';

const PRESSED = 'halvern-Button-Pressed';
const DISABLED = 'halvern-Button-Disabled';

const withError = states({ pressed: PRESSED, error: 'halvern-Button-Error-Red', disabled: DISABLED });

const onPress = (css: string, disabled = `${css}-Disabled`): UiOptionSet => ({
  css,
  clickOnMouseDown: true,
  clickCoolDown: 0,
  states: states({ pressed: `${css}-Pressed`, disabled }),
});

const onMap = (css: string): UiOptionSet => ({
  ...onPress(css, 'halvern-ButtonMap-Disabled'),
  skin: 'buttonMap',
});

/** A button. As a toggle it stays pressed until the next tap or, in a group, until another one is pressed. */
export class Button extends WithText(BaseInteractive) {
  static {
    Classes.createClass(Button, 'core.ui.common.Button');
    setOptions(Button, {
      default: { css: 'halvern-Button', clickTimeout: 200, clickCoolDown: 400, states: withError },
      conditional: { css: 'halvern-Button-Green', states: withError },
      multiState: {
        css: 'halvern-Button',
        states: dynamic(
          states({
            pressed: PRESSED,
            state1: 'halvern-Button-State1',
            state2: 'halvern-Button-State2',
            state3: 'halvern-Button-State3',
            disabled: DISABLED,
          }),
          ['state1', 'state2', 'state3'],
        ),
      },
      // Fast fingers press the next digit sooner than a click that waits.
      pinNumber: { ...onPress('halvern-PinNumber-Button'), clickOnMouseDownTimeout: 0, clickCoolDown: 60 },
      buttonMapWatchSelf: onMap('halvern-ButtonWatchSelf'),
      buttonMapWatchTracker: onMap('halvern-ButtonMapWatchTracker'),
      buttonMapWatchRouter: onMap('halvern-ButtonMapWatchRouter'),
      buttonMapWatchRouter1H: onMap('halvern-ButtonMapWatchRouter1H'),
      buttonMapWatchTrackerRouter: onMap('halvern-ButtonMapWatchTrackerRouter'),
      googleMapTypeSwitcherButton: onMap('halvern-ButtonMapTypeSwitcherButton'),
      showEventsButton: onMap('halvern-ShowEventsButton'),
      streetViewCloseButton: onMap('halvern-ButtonCloseStreetView'),
      buttonDeleteRoute: onMap('halvern-ButtonDeleteRoute'),
      buttonWithIcon: { ...onPress('halvern-ButtonWithIcon'), skin: 'buttonWithIcon' },
      greyButton: onPress('halvern-Grey-Button'),
    });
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

  override onCreated(): void {
    super.onCreated();
    this.on('vmousedown', () => this.onVMouseDown());
    this.on('vclick', (event) => this.onVClick(event));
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

  /** With `checkUnpressable` a button that its user can't release stays pressed. */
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

export type IButton = Button;
