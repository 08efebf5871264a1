import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import type { Scroll } from '#core/ui/common/Scroll';
import { now } from '#platform/clock';
import { BaseDatePicker, copyDate, type SetDateOptions } from './BaseDatePicker';
import type { DatePicker } from './DatePicker';
import { listTimesOfDay, type TimeOfDay } from './timesOfDay';

/** The moment at which the day's clock shows that time. */
const toMoment = (day: Date, minutes: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minutes);

/** Lets the user pick a day and, from a list beside the days, a time. */
export class DateTimePicker extends BaseDatePicker {
  static {
    Classes.createClass(DateTimePicker, 'core.ui.DateTimePicker');
  }

  protected m_minutesStep = 1;

  private m_datePicker!: DatePicker;
  private m_timeList!: List<TimeOfDay>;
  private m_hours: readonly TimeOfDay[] = [];
  /** On a phone that is turned, what is chosen stays in view. A time without a day is none yet, and stays as it is. */
  private readonly m_sizeObserver = new ResizeObserver(() => {
    if (this.m_date) this.selectDate(false);
  });

  override onCreated(): void {
    super.onCreated();
    this.m_timeList = this.ui<List<TimeOfDay>>('timeList')!;
    this.m_timeList.setRenderer(({ val }, $row) => {
      $row.find('#date').text(Strings.get('DATE_TIME_PICKER_TIME_2HOURS', val));
    });
    this.m_timeList.addCBSelectedItem(() => this.createDate());
    this.m_datePicker = this.ui<DatePicker>('datePicker')!;
    this.m_datePicker.on(UIEvents.DATE_CHANGED, () => this.createDate());
    this.m_sizeObserver.observe(this.get$Dom()[0]);
  }

  override remove(): void {
    this.m_sizeObserver.disconnect();
    super.remove();
  }

  /** Without a date no moment is chosen, while the picked day stays. */
  setDate(date: Date | number | null | undefined, { trigger = false }: SetDateOptions = {}): void {
    this.m_date = copyDate(date);
    this.selectDate(trigger);
  }

  getMinutesStep(): number {
    return this.m_minutesStep;
  }

  /** The whole minutes between two times of the list. */
  setMinutesStep(minutes: number): void {
    this.m_minutesStep = minutes;
    this.fill();
  }

  protected _fill(): void {
    this.m_toDate ??= new Date(now());
    this.m_datePicker.setFromDate(this.m_fromDate);
    this.m_datePicker.setTimeAgo(this.m_timeAgo);
    this.m_datePicker.setToDate(this.m_toDate);
    this.m_hours = this.m_fromDate || this.m_timeAgo ? listTimesOfDay(this.m_minutesStep) : [];
    this.m_timeList.setDataProvider(this.m_hours);
    this.selectDate(false);
  }

  /** The moment moves to the start of the step in which it lies. */
  private selectDate(trigger: boolean): void {
    let time: TimeOfDay | undefined;
    this.m_datePicker.setDate(this.m_date);
    if (this.m_date) {
      const minutes = this.m_date.getHours() * 60 + this.m_date.getMinutes();
      const start = minutes - (minutes % this.m_minutesStep);
      time = this.m_hours.find(({ val }) => val === start);
      this.m_date = toMoment(this.m_date, time?.val ?? 0);
    }
    this.m_timeList.setSelectedItem(time);
    this.showTime(time);
    if (trigger) this.trigger(UIEvents.DATE_TIME_CHANGED, [this.m_date]);
  }

  /** One that is not seen whole comes to the middle, where it shows that there are others before and after it. */
  private showTime(time?: TimeOfDay): void {
    const scroll = this.m_timeList.findJQ('[data-class=Scroll]').iui<Scroll>();
    const row = time && this.m_timeList.getRow(this.m_hours.indexOf(time));
    if (!scroll || !row) return;
    const [{ top, bottom }, seen] = [row, scroll].map((control) =>
      control.get$Dom()[0].getBoundingClientRect(),
    ) as [DOMRect, DOMRect];
    if (top >= seen.top && bottom <= seen.bottom) return;
    // It can't come there without those below it.
    this.m_timeList.getRow(this.m_hours.length - 1);
    // By whole rows: the blank edge of one that is cut looks like an empty one.
    const height = bottom - top;
    const way = Math.round((top + bottom - seen.top - seen.bottom) / 2 / height) * height;
    scroll.scrollTo(0, way, 0, true);
  }

  private createDate(): void {
    const time = this.m_timeList.getSelectedItem();
    const day = this.m_datePicker.getDate();
    if (time && day) this.setDate(toMoment(day, time.val), { trigger: true });
  }
}

export type IDateTimePicker = DateTimePicker;
