import { Classes } from '#core/system/Classes';
import { BaseSelectable } from '#core/ui/common/BaseSelectable';
import { setOptions, states, type UiOptionSet } from '#core/ui/common/optionSets';

const look = (css: string): UiOptionSet => ({
  css,
  states: states({ selected: `${css}-Selected`, partial: `${css}-Partial`, disabled: `${css}-Disabled` }),
});

/**
 * A box or switch: ticked, not ticked, or ticked in part. A switch can also be pushed to its side. Either way it
 * tells of "change".
 */
export class Checkbox extends BaseSelectable {
  static {
    Classes.createClass(Checkbox, 'core.ui.common.Checkbox');
    setOptions(Checkbox, {
      default: look('halvern-Checkbox'),
      switch: look('halvern-Checkbox-Switch'),
      switchSmall: { ...look('halvern-Checkbox-SwitchSmall'), skin: 'checkboxSwitch' },
    });
  }

  protected m_partial = false;
  protected override m_disableEventsList = ['vclick', 'swipeleft', 'swiperight'];

  override onCreated(): void {
    super.onCreated();
    this.on('vclick swipeleft swiperight', (event) => this.onVClick(event));
  }

  override setSelected(selected: boolean): void {
    this.m_partial = false;
    super.setSelected(selected);
  }

  getUnselectable(): boolean {
    return this.m_unselectable;
  }

  setUnselectable(unselectable: boolean): void {
    this.m_unselectable = unselectable;
  }

  getPartial(): boolean {
    return this.m_partial;
  }

  setPartial(partial: boolean): void {
    this.m_selected = false;
    this.m_partial = partial;
    this.updateState();
  }

  onVClick({ type }: JQuery.TriggeredEvent): void {
    if (this.m_groupId && this.m_unselectable && this.m_selected) return;
    if (type === 'swipeleft' && !this.m_selected) return;
    if (type === 'swiperight' && this.m_selected) return;
    this.setSelected(!this.m_selected);
    this.trigger('change');
  }
}

export type ICheckbox = Checkbox;
