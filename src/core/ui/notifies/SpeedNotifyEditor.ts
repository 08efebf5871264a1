import { HVMath } from '#core/math/HVMath';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import type { TextInput } from '#core/ui/common/TextInput';
import { usesMiles } from '#core/utils/measurement/usesMiles';
import { NumberValidator } from '#core/validators/NumberValidator';
import { SidedNotifyEditor } from './SidedNotifyEditor';
import { getSpeedUnit } from './speeds';

/** The vehicle is faster or slower than a speed. */
export class SpeedNotifyEditor extends SidedNotifyEditor {
  static {
    Classes.createClass(SpeedNotifyEditor, 'core.ui.notifies.SpeedNotifyEditor');
  }

  override onCreated(): void {
    super.onCreated();
    this.getSpeedInput().setValidator(new NumberValidator(1, 3));
  }

  protected fillValue(speed: string | null): void {
    this.getSpeedInput().setText(speed && usesMiles() ? Math.round(HVMath.kmToMile(Number(speed))) : speed);
    this.ui<Label>('speedUnit')!.setText(getSpeedUnit());
  }

  protected isValueValid(): boolean {
    return this.getSpeedInput().getIsValid();
  }

  protected readValue(): string {
    const typed = this.getSpeedInput().getText().replace(',', '.');
    return usesMiles() ? String(Math.round(HVMath.mileToKm(Number(typed)))) : typed;
  }

  private getSpeedInput(): TextInput {
    return this.ui<TextInput>('speedValueInput')!;
  }
}
