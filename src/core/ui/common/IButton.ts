import type { IUIControl } from './IUIControl';

/** A button; as a toggle it stays pressed until the next tap. */
export interface IButton extends IUIControl {
  getText(): string;
  setText(text: string): void;
  getToggle(): boolean;
  setToggle(toggle: boolean): void;
  getPressed(): boolean;
  /** With `checkUnpressable` a button that its user can't release stays pressed. */
  setPressed(pressed: boolean, checkUnpressable?: boolean): void;
  getUnpressable(): boolean;
  setUnpressable(unpressable: boolean): void;
}
