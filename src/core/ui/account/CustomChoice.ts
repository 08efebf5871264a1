import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { RadioButton } from '#core/ui/common/RadioButton';
import type { TextInput } from '#core/ui/common/TextInput';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import type { IValidator } from '#core/validators/IValidator';

interface Choice {
  isCustom?: boolean;
  /** The user may see it, but not change it. */
  isLocked?: boolean;
  value?: number;
  unit?: number;
}

/**
 * A setting for which its user takes the default or a number of his own, with a list of units beside it where
 * there are several. The ids of its controls begin with the same words.
 */
export class CustomChoice {
  private readonly m_defaultRadio: RadioButton;
  private readonly m_customRadio: RadioButton;
  private readonly m_input: TextInput;
  private readonly m_$chooser: JQuery;
  private m_isLocked = false;

  constructor(form: BaseUIControl, id: string, onChange: () => void) {
    this.m_defaultRadio = form.ui<RadioButton>(`${id}DefaultRadio`)!;
    this.m_customRadio = form.ui<RadioButton>(`${id}Radio`)!;
    this.m_input = form.ui<TextInput>(`${id}Input`)!;
    this.m_$chooser = this.m_input.get$Dom().siblings('select');
    for (const radio of [this.m_defaultRadio, this.m_customRadio]) {
      radio.on('vclick', () => {
        this.updateDisabled();
        onChange();
      });
    }
    this.m_input.on(ValidatorEvent.VALIDATE, onChange);
    const [custom] = this.m_customRadio.get$Dom();
    const group = custom.closest('[role=radiogroup]')!;
    group.ariaLabelledByElements = [group.firstElementChild!];
    // A field without a label of its own is named like its setting and the choice that it belongs to.
    const names = [group.firstElementChild!, ...custom.ariaLabelledByElements!];
    for (const element of [this.m_input.getInput(), ...this.m_$chooser.get()]) {
      element.ariaLabelledByElements ??= names;
    }
  }

  show({ isCustom = false, isLocked = false, value, unit }: Choice): void {
    this.m_isLocked = isLocked;
    (isCustom ? this.m_customRadio : this.m_defaultRadio).setSelected(true);
    this.showValue(value, unit);
    this.updateDisabled();
  }

  showValue(value?: number, unit?: number): void {
    if (unit) this.m_$chooser.val(String(unit));
    this.m_input.setText(value);
  }

  setValidator(validator: IValidator): void {
    this.m_input.setValidator(validator);
  }

  getIsCustom(): boolean {
    return this.m_customRadio.getSelected();
  }

  getIsLocked(): boolean {
    return this.m_isLocked;
  }

  getIsValid(): boolean {
    return this.m_isLocked || !this.getIsCustom() || this.m_input.getIsValid();
  }

  /** Also one that is closed to the user by now. */
  getUnit(): number {
    return Number(this.m_$chooser.prop('value'));
  }

  /** Hands over what the user has chosen. A value that is not in force stays as it was. */
  gather(setIsCustom: (isCustom: boolean) => void, setValue: (value: number, unit: number) => void): void {
    if (this.m_isLocked) return;
    setIsCustom(this.getIsCustom());
    if (this.getIsCustom()) setValue(Number(this.m_input.getText()), this.getUnit());
  }

  private updateDisabled(): void {
    this.m_defaultRadio.setDisabled(this.m_isLocked);
    this.m_customRadio.setDisabled(this.m_isLocked);
    const isFixed = this.m_isLocked || !this.getIsCustom();
    this.m_input.setDisabled(isFixed);
    this.m_$chooser.prop('disabled', isFixed);
  }
}
