import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { writeWhole } from '#core/utils/writeWhole';

/** Shows a value from 0 to 100 as a part of a ring, with the number in its middle. */
export class Dial extends BaseUIControl {
  static {
    Classes.createClass(Dial, 'core.ui.common.Dial');
  }

  override onCreated(): void {
    super.onCreated();
    this.setValue(this.m_value as number | undefined);
  }

  /** Without a value the ring is empty. */
  override setValue(value: number | undefined): void {
    super.setValue(value);
    this.m_$dom[0].style.setProperty('--value', String(value ?? 0));
    this.jq('value').text(writeWhole(value));
  }
}
