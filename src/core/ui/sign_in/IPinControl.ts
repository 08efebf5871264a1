import type { IUIControl } from '#core/ui/common/IUIControl';

/** What the user does on the pad: enter his PIN, choose a new one, or first the one and then the other. */
export type PinMode = 'MODE_INPUT' | 'MODE_NEW' | 'MODE_CHANGE';

/** What the next four digits are for; empty when the mode is through. */
export type PinState = 'STATE_INPUT' | 'STATE_SET' | '';

/** The keypad for the PIN. */
export interface IPinControl extends IUIControl {
  /** The digits entered so far. */
  getPin(): string;
  setPin(pin: string): void;
  getMode(): PinMode;
  setMode(mode?: PinMode): void;
  getState(): PinState;
}
