import { Classes } from '#core/system/Classes';
import { BaseTextField } from './BaseTextField';
import { setOptions, states } from './optionSets';

/** A text field of one line. */
export class TextInput extends BaseTextField {
  static {
    Classes.createClass(TextInput, 'core.ui.common.TextInput');
    setOptions(TextInput, {
      default: {
        states: states({ error: 'halvern-TextInput-Error', disabled: 'halvern-TextInput-Disabled' }),
      },
    });
  }

  protected m_numeric = false;

  override onCreated(): void {
    super.onCreated();
    if (this.m_numeric) this.setNumeric();
  }

  /** From now on only digits can be entered. */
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

export type ITextInput = TextInput;
