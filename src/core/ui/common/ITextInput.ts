import type { ITextArea } from './ITextArea';

/** A text field of one line. */
export interface ITextInput extends ITextArea {
  /** From now on only digits can be entered. */
  setNumeric(): void;
  getMaxLength(): number;
  setMaxLength(length: number): void;
}
