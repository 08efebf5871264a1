import { Classes } from '#core/system/Classes';
import { BaseSelectable } from './BaseSelectable';
import { setOptions, states } from './optionSets';

/** One choice out of a group; it stays until another one is taken. */
export class RadioButton extends BaseSelectable {
  static {
    Classes.createClass(RadioButton, 'core.ui.common.RadioButton');
    setOptions(RadioButton, {
      default: {
        states: states({
          selected: 'halvern-RadioButton-Selected',
          disabled: 'halvern-RadioButton-Disabled',
        }),
      },
    });
  }

  protected override m_unselectable = true;

  override onCreated(): void {
    super.onCreated();
    this.on('vclick', () => this.onVClick());
  }

  onVClick(): void {
    if (!this.m_selected || !this.m_unselectable) this.setSelected(!this.m_selected);
  }
}

export type IRadioButton = RadioButton;
