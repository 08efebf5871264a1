import { Classes } from '#core/system/Classes';
import { BaseTextField } from '#core/ui/common/BaseTextField';
import { setOptions, states } from '#core/ui/common/optionSets';

/** A text field of several lines. */
export class TextArea extends BaseTextField {
  static {
    Classes.createClass(TextArea, 'core.ui.common.TextArea');
    setOptions(TextArea, {
      default: { states: states({ error: 'halvern-TextArea-Error', disabled: 'halvern-TextArea-Disabled' }) },
    });
  }

  protected m_numericInput = false;

  override onCreated(): void {
    super.onCreated();
    if (this.m_numericInput) this.setNumericInput();
  }

  setNumericInput(): void {
    this.takeDigitsOnly();
  }
}

export type ITextArea = TextArea;
