import $ from 'jquery';
import { Classes } from '#core/system/Classes';
import '#core/utils/hvNumericInput';
import { BaseUIControl } from './BaseUIControl';
import { BaseValidatable } from './BaseValidatable';
import { bindLabel } from './bindLabel';
import { readText } from './readText';
import { WithText } from './WithText';

type Field = HTMLInputElement | HTMLTextAreaElement;

const FIELDS = 'input, textarea';
const CHANGES = 'input change';

/** A field whose user writes a text: the control's own element, or the one in it with the id "text". */
export class BaseTextField extends BaseValidatable(WithText(BaseUIControl)) {
  static {
    Classes.createClass(BaseTextField, 'core.ui.common.BaseTextField');
  }

  static readonly TEXT_ID = 'text';

  protected m_placeholderTextExpr?: string;
  protected m_placeholderTextId?: string;
  protected m_placeholderText?: string;
  protected m_isFocusOnClick = false;
  protected override m_disableEvents = true;
  /** Whether its user has written in it since it was filled. */
  private m_isTouched = false;

  override onCreated(): void {
    super.onCreated();
    bindLabel(this.m_$dom, this.getInput(), () => this.focus());
    this.on('input', () => {
      this.m_isTouched = true;
    });
    if (this.m_isFocusOnClick) this.on('vclick', () => this.focus());
    this.on('keydown', ({ key }) => {
      if (key === 'Enter') this.onEnterKey();
    });
  }

  /** The element that is written in. */
  getInput(): Field {
    const element = this.m_$dom[0];
    return (element.matches(FIELDS) ? element : this.jq(BaseTextField.TEXT_ID)[0]) as Field;
  }

  override getText(): string {
    return this.getInput().value;
  }

  /** No value, and 0, show as the empty text. */
  override setText(text: string | number | null | undefined): void {
    this.getInput().value = text ? String(text) : '';
    this.m_isTouched = false;
    this.validate();
  }

  getPlaceholderText(): string {
    return this.getInput().placeholder;
  }

  setPlaceholderText(text: string): void {
    this.getInput().placeholder = text;
  }

  getIsFocusOnClick(): boolean {
    return this.m_isFocusOnClick;
  }

  override focus(): void {
    this.getInput().focus();
  }

  /** The key of a phone's keyboard that reads "Next" or "Done" does so by itself only in a form. */
  private onEnterKey(): void {
    const input = this.getInput();
    if (input.form) return;
    if (input.enterKeyHint === 'done') input.blur();
    if (input.enterKeyHint !== 'next') return;
    const fields = this.getParentPage()?.findJQ(FIELDS).get() ?? [];
    const next = fields.slice(fields.indexOf(input) + 1);
    next.find((field) => field.matches(':read-write') && field.getClientRects().length)?.focus();
  }

  override updateControl(): void {
    super.updateControl();
    const placeholder = readText({
      id: this.m_placeholderTextId,
      expr: this.m_placeholderTextExpr,
      text: this.m_placeholderText,
    });
    if (placeholder !== undefined) this.setPlaceholderText(placeholder);
  }

  /** What is still to be written is no mistake yet. */
  override setError(error: boolean): boolean {
    const isChanged = super.setError(error);
    this.getInput().ariaInvalid = String(error && (this.m_isTouched || !this.isEmptyValue()));
    return isChanged;
  }

  /** A disabled field takes nothing from any keyboard. */
  override updateState(): void {
    super.updateState();
    const input = this.getInput();
    input.disabled = this.m_disabled;
    this.tellRule(input);
  }

  /** The rule that stands below a field is told with it. */
  private tellRule(input: Field): void {
    const rules = this.m_$dom.nextAll('.halvern-Field-Hint').get();
    if (rules.length) input.ariaDescribedByElements = rules;
  }

  override isEmptyValue(): boolean {
    return this.getText() === '';
  }

  override getValidatorParams(): unknown[] {
    return [this.getText()];
  }

  override registerValidationEvents(): void {
    this.on(CHANGES, this.validationHandler);
  }

  override unRegisterValidationEvents(): void {
    this.off(CHANGES, this.validationHandler);
  }

  /** Several changes in a row are judged once, when the new text stands. */
  readonly validationHandler = (): void => this.callLater(this.validate);

  /** Lets only digits in, and shows the keyboard that has them. */
  protected takeDigitsOnly(): void {
    $(this.getInput()).hvNumericInput().attr('inputmode', 'numeric');
  }
}
