import type { IUIControl } from './IUIControl';

/** The title above a screen or a part of it. */
export interface IHeader extends IUIControl {
  getText(): string;
  setText(text: string): void;
}
