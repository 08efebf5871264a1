import { HVMath } from '#core/math/HVMath';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { TextInput } from '#core/ui/common/TextInput';
import { NumberValidator } from '#core/validators/NumberValidator';

/**
 * A field for a number that its sensor may keep in another unit. Where the user leaves what he finds, nothing is
 * converted back, and nothing lost.
 */
export class NumberField {
  private readonly m_input: TextInput;
  private m_found?: string;

  constructor(editor: BaseUIControl, id: string) {
    this.m_input = editor.ui<TextInput>(id)!;
    this.m_input.setValidator(new NumberValidator());
  }

  /** Shows a number, but nothing for 0, so that the user has to type one. */
  show(value: number): void {
    this.m_input.setText(HVMath.round(value, 2));
    this.m_found = this.m_input.getText();
  }

  /** Shows a 0 too, and takes what is below it, or no number, for one. */
  showFromZero(value: number): void {
    this.m_input.setText(value > 0 ? HVMath.round(value, 2) : '0');
    this.m_found = this.m_input.getText();
  }

  /** As if the user had typed it. */
  typeZero(): void {
    this.m_input.setText('0');
    this.m_found = undefined;
  }

  getIsValid(): boolean {
    return this.m_input.getIsValid();
  }

  /** What to save: the former value as it came, or the number that the user has typed, converted. */
  read<T>(former: T, convert: (typed: number) => number): T | number {
    const text = this.m_input.getText();
    return text === this.m_found ? former : convert(Number(text.replace(',', '.')));
  }
}
