import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import { type Day, DayUtils } from '#core/utils/DayUtils';

/** Lets the user choose days of the week, one at least. It tells of "DAY_CHANGED". */
export class DayPicker extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(DayPicker, 'core.ui.DayPicker');
  }

  protected m_selectedDays: readonly Day[] | null = null;

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer(({ nameId }, $row) => void $row.find('#name').text(Strings.get(nameId)));
    list.addCBSelectedItem(() => {
      this.m_selectedDays = list.getMultipleSelected() ?? null;
      this.validate();
      this.trigger(UIEvents.DAY_CHANGED);
    });
    this.callLater(this.fill);
  }

  /** Days of `DayUtils`, Monday first; null for none. */
  getSelectedDays(): readonly Day[] | null {
    return this.m_selectedDays;
  }

  setSelectedDays(days: readonly Day[] | null): void {
    this.m_selectedDays = days;
    this.getList().setMultipleSelected(days);
    this.validate();
  }

  override doValidate(): boolean {
    return Boolean(this.m_selectedDays?.length);
  }

  private fill(): void {
    this.getList().setDataProvider(DayUtils.DAYS);
    this.setSelectedDays(this.m_selectedDays);
  }

  private getList(): List<Day> {
    return this.ui<List<Day>>('dayList')!;
  }
}

export type IDayPicker = DayPicker;
