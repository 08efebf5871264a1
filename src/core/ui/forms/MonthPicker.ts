import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import { now } from '#platform/clock';

interface MonthEntry {
  val: number;
}

const MONTHS_OF_YEAR = 12;

/** Lets the user pick a month. It tells of "MONTH_CHANGED", with the month. */
export class MonthPicker extends BaseUIControl {
  static {
    Classes.createClass(MonthPicker, 'core.ui.MonthPicker');
  }

  protected m_monthIndex = -1;
  protected m_startWithCurrentMonth = true;
  private m_months: readonly MonthEntry[] = [];

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer(({ val }, $row) => void $row.find('#month').text(Strings.get<string[]>('MONTHS')[val]!));
    list.addCBSelectedItem((entry) => this.setMonthIndex(entry?.val ?? -1, { trigger: true }));
    this.callLater(this.fill);
  }

  /** From 0 for January to 11; -1 is none. */
  getMonthIndex(): number {
    return this.m_monthIndex;
  }

  setMonthIndex(monthIndex: number, { trigger = false } = {}): void {
    this.m_monthIndex = monthIndex;
    const entry = this.m_months.find(({ val }) => val === monthIndex);
    this.getList().setSelectedItem(entry, { scrollTo: true });
    if (trigger) this.trigger(UIEvents.MONTH_CHANGED, [monthIndex]);
  }

  getStartWithCurrentMonth(): boolean {
    return this.m_startWithCurrentMonth;
  }

  /** True for the present month first and the past ones behind it, false for January to December. */
  setStartWithCurrentMonth(startWithCurrentMonth: boolean): void {
    this.m_startWithCurrentMonth = startWithCurrentMonth;
    this.callLater(this.fill);
  }

  private fill(): void {
    const current = new Date(now()).getMonth();
    this.m_months = Array.from({ length: MONTHS_OF_YEAR }, (_, index) => ({
      val: this.m_startWithCurrentMonth ? (current - index + MONTHS_OF_YEAR) % MONTHS_OF_YEAR : index,
    }));
    // The list tells of a selection that ends with its data, but nobody has chosen anything.
    this.getList().setSelectedItem(undefined);
    this.getList().setDataProvider(this.m_months);
    this.setMonthIndex(this.m_monthIndex);
  }

  private getList(): List<MonthEntry> {
    return this.ui<List<MonthEntry>>('monthList')!;
  }
}

export type IMonthPicker = MonthPicker;
