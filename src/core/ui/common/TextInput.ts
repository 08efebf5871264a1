import { Classes } from '#core/system/Classes';
import { BaseTextField } from './BaseTextField';
import type { ITextInput } from './ITextInput';

/** A text field of one line. */
export class TextInput extends BaseTextField implements ITextInput {
  static {
    Classes.createClass(TextInput, 'core.ui.common.TextInput');
  }

  protected m_numeric = false;

  override preInit(): void {
    super.preInit();
    if (this.m_numeric) this.setNumeric();
  }

  setNumeric(): void {
    this.takeDigitsOnly();
  }

  getMaxLength(): number {
    return this.getInput().maxLength;
  }

  setMaxLength(length: number): void {
    this.getInput().maxLength = length;
  }
}
