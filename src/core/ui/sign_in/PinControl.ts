import $ from 'jquery';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { awaitSecondTap } from '#core/ui/common/secondTap';
import { tellUser } from '#core/ui/common/tellUser';
import { after, cancel, type Timer } from '#platform/clock';

/** What the user does on the pad: enter his PIN, choose a new one, or first the one and then the other. */
export type PinMode = 'MODE_INPUT' | 'MODE_NEW' | 'MODE_CHANGE';

/** What the next four digits are for; empty when the mode is through. */
export type PinState = 'STATE_INPUT' | 'STATE_SET' | '';

/** Milliseconds in which the last digit can still be taken back. */
const COMMIT_DELAY = 100;

const CLEAR_DELAY = 200;

/**
 * The keypad on which the user enters his PIN, or chooses a new one. A PIN that is asked for is checked
 * with its last digit, a new one is stored when the user confirms it.
 */
export class PinControl extends BaseUIControl {
  static {
    Classes.createClass(PinControl, 'core.ui.PinControl');
  }

  static readonly PIN_CHAR_COUNT = 4;
  static readonly MODE_INPUT = 'MODE_INPUT';
  static readonly MODE_NEW = 'MODE_NEW';
  static readonly MODE_CHANGE = 'MODE_CHANGE';
  static readonly STATE_INPUT = 'STATE_INPUT';
  static readonly STATE_SET = 'STATE_SET';

  /** What the user does in each mode, one after the other. */
  private static readonly STATES: Record<PinMode, readonly PinState[]> = {
    MODE_INPUT: [PinControl.STATE_INPUT],
    MODE_NEW: [PinControl.STATE_SET],
    MODE_CHANGE: [PinControl.STATE_INPUT, PinControl.STATE_SET],
  };

  protected override m_state: PinState = '';
  protected m_mode: PinMode = PinControl.MODE_INPUT;
  /** A wrong PIN is told in an alert. */
  protected m_showStandartAlert = true;

  private m_stateIndex = -1;
  private m_pin = '';
  private m_commitTimer?: Timer;
  private readonly m_onKeyDown = (event: JQuery.KeyDownEvent) => this.onKeyDown(event);

  override onCreated(): void {
    super.onCreated();
    this.findJQ('[id*="pinNumber"]').on({
      vclick: (event) => this.onNumberClick(event),
      // Whoever types with two thumbs has one down before the other is up, and only the first one taps.
      pointerdown: (event) => {
        if (!(event.originalEvent as PointerEvent).isPrimary) this.onNumberClick(event);
      },
    });
    this.jq('pinCommit').on('vclick', () => this.onButtonCommitClick());
    this.jq('pinRemove').on('vclick', () => this.onButtonRemoveClick());
    $(document).on('keydown', this.m_onKeyDown);
    this.invalidateMode();
  }

  override remove(): void {
    super.remove();
    cancel(this.m_commitTimer);
    $(document).off('keydown', this.m_onKeyDown);
  }

  /** Nobody is asked for a new PIN twice: a digit that he did not mean would lock him out. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    if (this.m_mode === PinControl.MODE_NEW) awaitSecondTap();
  }

  /** The digits entered so far. */
  getPin(): string {
    return this.m_pin;
  }

  setPin(pin: string): void {
    cancel(this.m_commitTimer);
    this.m_pin = pin;
    for (let place = 1; place <= PinControl.PIN_CHAR_COUNT; place++) {
      this.ui(`pinInput${place}`)?.setVisible(place <= pin.length);
    }
    this.ui('pinCommit')?.setDisabled(!this.isComplete());
    this.jq('pinCount').text(pin && `${pin.length} / ${PinControl.PIN_CHAR_COUNT}`);
  }

  getMode(): PinMode {
    return this.m_mode;
  }

  setMode(mode: PinMode = PinControl.MODE_INPUT): void {
    this.m_mode = mode;
    this.invalidateMode();
  }

  override getState(): PinState {
    return this.m_state;
  }

  override setState(state: PinState): void {
    this.m_state = state;
    this.invalidateState();
  }

  onNumberClick({ currentTarget }: JQuery.TriggeredEvent): void {
    this.addDigit((currentTarget as HTMLElement).id.slice(-1));
  }

  onButtonCommitClick(): void {
    if (this.isComplete()) this.onPinEntered();
  }

  onButtonRemoveClick(): void {
    if (this.m_state && this.m_pin) this.setPin(this.m_pin.slice(0, -1));
  }

  /** The PIN counts as entered. */
  onPinEntered(): void {
    cancel(this.m_commitTimer);
    const { app } = appDomain;
    const isSetting = this.m_state === PinControl.STATE_SET;
    if (isSetting) {
      this.nextState();
      this.onNewPinEntered();
    } else if (this.m_state) {
      if (app.getPinManager().validate(this.m_pin)) this.onPinEnteredValid();
      else this.onEnteredPinNotValid(this.m_mode === PinControl.MODE_INPUT);
    }
    app.getUIManager().enablePinPermanently();
  }

  onPinEnteredValid(): void {
    // Whoever changes his PIN goes on with the new one; nobody else is told of the old.
    if (!this.nextState()) this.trigger(UIEvents.PIN_ENTERED, [true]);
  }

  onEnteredPinNotValid(fireEvent = true): void {
    if (this.m_showStandartAlert)
      tellUser('PIN_NOT_VALID', 'ERROR').done(() => after(CLEAR_DELAY, () => this.setPin('')));
    if (fireEvent) this.trigger(UIEvents.PIN_ENTERED, [false]);
  }

  onNewPinEntered(): void {
    appDomain.app.getPinManager().setPin(this.m_pin);
    this.trigger(UIEvents.NEW_PIN_ENTERED);
  }

  /** Starts the mode from its beginning. */
  invalidateMode(): void {
    this.m_stateIndex = -1;
    this.nextState();
  }

  /** Answers whether the mode goes on. */
  nextState(): boolean {
    const state = PinControl.STATES[this.m_mode][++this.m_stateIndex];
    this.setState(state ?? '');
    return state !== undefined;
  }

  invalidateState(): void {
    if (!this.m_state) return;
    this.setPin('');
    this.ui('pinCommit')?.setVisible(this.m_state === PinControl.STATE_SET);
  }

  private isComplete(): boolean {
    return this.m_pin.length === PinControl.PIN_CHAR_COUNT;
  }

  /** Who is through waits for the next page: what he typed now would be no PIN of his. */
  private addDigit(digit: string): void {
    if (!this.m_state || this.isComplete()) return;
    this.setPin(this.m_pin + digit);
    const isCommitting = this.isComplete() && this.m_state === PinControl.STATE_INPUT;
    if (isCommitting) this.m_commitTimer = after(COMMIT_DELAY, () => this.onPinEntered());
  }

  /** A keyboard works wherever its focus is, as long as nothing stands before the pad. */
  onKeyDown(event: JQuery.KeyDownEvent): void {
    const { key, ctrlKey, altKey, metaKey } = event;
    const isInFront = this.getParentPage()?.getVisible() && !document.querySelector('dialog[open]');
    if (!isInFront || ctrlKey || altKey || metaKey || event.isDefaultPrevented()) return;
    if (/^\d$/.test(key)) this.addDigit(key);
    else if (key === 'Backspace') this.onButtonRemoveClick();
    else if (key === 'Enter' && this.m_state === PinControl.STATE_SET) this.onButtonCommitClick();
  }
}

export type IPinControl = PinControl;
