import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import { beginOfDay } from '#core/utils/calendar';
import { DateUtils } from '#core/utils/DateUtils';
import { now } from '#platform/clock';
import { BaseDatePicker, copyDate, type SetDateOptions } from './BaseDatePicker';

interface DayRecord {
  /** The first moment of the day, in milliseconds since 1970. */
  val: number;
}

const DAY = DateUtils.timeIntervalFromParts({ days: 1 });

/** Lists the days of a period, the newest first, and lets the user pick one of them. */
export class DatePicker extends BaseDatePicker {
  static {
    Classes.createClass(DatePicker, 'core.ui.DatePicker');
  }

  private m_dateList!: List<DayRecord>;
  private m_dates: readonly DayRecord[] = [];

  override onCreated(): void {
    super.onCreated();
    this.m_dateList = this.ui<List<DayRecord>>('dateList')!;
    this.m_dateList.setRenderer(({ val }, $row) => {
      $row.find('#date').text(Strings.get('DATE_PICKER_DATE', val));
    });
    this.m_dateList.addCBSelectedItem((day) => this.onDateSelectedItem(day));
  }

  /** Without a date the picked day stays. */
  setDate(date: Date | number | null | undefined, { trigger = false }: SetDateOptions = {}): void {
    this.m_date = copyDate(date) ?? this.m_date;
    this.selectDate(trigger);
  }

  override setFromDate(date: Date | null | undefined): void {
    super.setFromDate(copyDate(date));
  }

  override setToDate(date: Date | null | undefined): void {
    super.setToDate(copyDate(date));
  }

  protected _fill(): void {
    if (!this.m_toDate || this.m_timeAgo) this.m_toDate = new Date(now());
    this.m_toDate.setHours(23, 59, 59, 999);
    if (this.m_timeAgo) {
      this.m_fromDate = new Date(this.m_toDate);
      this.m_fromDate.setDate(this.m_toDate.getDate() - Math.floor(this.m_timeAgo / DAY));
    }
    this.m_fromDate?.setHours(0, 0, 0, 0);
    this.m_dates = this.m_fromDate ? listDays(this.m_fromDate, this.m_toDate) : [];
    // The list tells of a selection that ends with its data, but nobody has chosen anything.
    this.m_dateList.setSelectedItem(undefined);
    this.m_dateList.setDataProvider(this.m_dates);
    this.selectDate(false);
  }

  private selectDate(trigger: boolean): void {
    const start = this.m_date?.setHours(0, 0, 0, 0);
    const day = this.m_dates.find(({ val }) => val === start);
    this.m_dateList.setSelectedItem(day);
    this.m_dateList.scrollToItem(day);
    if (trigger) this.trigger(UIEvents.DATE_CHANGED, [this.m_date]);
  }

  private onDateSelectedItem(day: DayRecord | undefined): void {
    this.setDate(day?.val, { trigger: true });
  }
}

/** Every calendar day once, however many hours it has. */
function listDays(from: Date, to: Date): DayRecord[] {
  const days: DayRecord[] = [];
  for (let day = beginOfDay(to); day >= from; day = beginOfDay(to, -days.length)) {
    days.push({ val: day.getTime() });
  }
  return days;
}

export type IDatePicker = DatePicker;
