import type { IUIControl } from './IUIControl';
import type { IValidatable } from './IValidatable';

/** A text field of several lines. */
export interface ITextArea extends IUIControl, IValidatable {
  getText(): string;
  /** No value, and 0, show as the empty text. */
  setText(text: string | number | null | undefined): void;
  getPlaceholderText(): string;
  setPlaceholderText(text: string): void;
  getIsFocusOnClick(): boolean;
}
