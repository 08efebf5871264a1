import { Classes } from '#core/system/Classes';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import { setOptions } from '#core/ui/common/optionSets';
import { TextInput } from '#core/ui/common/TextInput';
import { InputMask } from './InputMask';

/** A text field with a fixed pattern, such as that of a telephone number, in which some places are filled in. */
export class MaskedTextInput extends TextInput {
  static {
    Classes.createClass(MaskedTextInput, 'core.ui.common.MaskedTextInput');
    setOptions(MaskedTextInput, { default: { css: 'halvern-TextInput' } });
  }

  protected m_mask?: string;
  private m_inputMask?: InputMask;
  private m_filled = '';

  override construct(options?: ControlOptions): void {
    super.construct(options);
    const input = this.getInput();
    // The markup's type only names this class.
    if (input.getAttribute('type') === 'maskedText') input.setAttribute('type', 'tel');
  }

  override onCreated(): void {
    super.onCreated();
    this.on('input', ({ originalEvent }) => this.onInput(originalEvent as InputEvent | undefined));
    this.on('compositionend', () => this.trigger('input'));
    this.applyMask();
    this.setValidatorFunc(() => this.m_inputMask?.isComplete(this.m_filled) ?? true);
  }

  override getText(): string {
    return this.getUnMaskedText();
  }

  override setText(text: string | number | null | undefined): void {
    if (!this.m_inputMask) {
      super.setText(text);
      return;
    }
    this.m_filled = this.m_inputMask.add('', String(text ?? ''));
    super.setText(this.m_inputMask.format(this.m_filled));
  }

  /** What the user has still to fill in is no error of his. */
  override setError(error: boolean): boolean {
    return super.setError(error && !this.isEmptyValue());
  }

  getMask(): string | undefined {
    return this.m_mask;
  }

  setMask(mask: string | undefined): void {
    if (mask === this.m_mask) return;
    this.m_mask = mask;
    this.applyMask();
  }

  /** The text as the user sees it. */
  getMaskedText(): string {
    return this.getInput().value;
  }

  /** What he has filled in. */
  getUnMaskedText(): string {
    return this.m_inputMask ? this.m_filled : this.getMaskedText();
  }

  private applyMask(): void {
    const text = this.getText();
    this.m_inputMask = this.m_mask ? new InputMask(this.m_mask) : undefined;
    this.setText(text);
  }

  private onInput({ isComposing = false, inputType = '' }: Partial<InputEvent> = {}): void {
    const input = this.getInput();
    // A keyboard that is still composing would put what it has in once more.
    if (!this.m_inputMask || isComposing || input.value === this.m_inputMask.format(this.m_filled)) return;
    // The browser would take back a change to a text that the pattern was not yet laid over.
    if (inputType.startsWith('history')) {
      this.setText(this.m_filled);
      return;
    }
    const isForward = inputType === 'deleteContentForward';
    const [before, after] = this.m_inputMask.edit(
      this.m_filled,
      input.value,
      input.selectionStart!,
      isForward,
    );
    this.m_filled = before + after;
    input.value = this.m_inputMask.format(this.m_filled);
    const caret = this.m_inputMask.getCaret(before.length);
    input.setSelectionRange(caret, caret);
  }
}

export type IMaskedTextInput = MaskedTextInput;
