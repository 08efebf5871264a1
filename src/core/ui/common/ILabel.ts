import type { IUIControl } from './IUIControl';

/** A text on the screen. */
export interface ILabel extends IUIControl {
  getText(): string;
  setText(text: string): void;
}
