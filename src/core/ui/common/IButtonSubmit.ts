import type { IUIControl } from './IUIControl';

/** The button that sends a form. */
export interface IButtonSubmit extends IUIControl {
  getText(): string;
  setText(text: string): void;
}
