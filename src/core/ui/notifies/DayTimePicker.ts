import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';
import type { Day } from '#core/utils/DayUtils';
import type { DayPicker } from './DayPicker';
import type { TimePicker } from './TimePicker';

/** Days of the week, and on them all day or some hours. Hours may end on the next day. It tells of "DAY_TIME_CHANGED". */
export class DayTimePicker extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(DayTimePicker, 'core.ui.DayTimePicker');
  }

  private m_timePicker!: TimePicker;
  private m_dayPicker!: DayPicker;

  override onCreated(): void {
    super.onCreated();
    this.m_timePicker = this.ui<TimePicker>('timePicker')!;
    this.m_dayPicker = this.ui<DayPicker>('dayPicker')!;
    this.on(`${UIEvents.TIME_CHANGED} ${UIEvents.DAY_CHANGED}`, () => {
      this.trigger(UIEvents.DAY_TIME_CHANGED);
      this.validate();
    });
    judgeWithChildren(this);
    this.validate();
  }

  getFromTime(): number | null {
    return this.m_timePicker.getFromTime();
  }

  setFromTime(minutes: number | null): void {
    this.m_timePicker.setFromTime(minutes);
  }

  getToTime(): number | null {
    return this.m_timePicker.getToTime();
  }

  setToTime(minutes: number | null): void {
    this.m_timePicker.setToTime(minutes);
  }

  getStepTime(): number {
    return this.m_timePicker.getStepTime();
  }

  setStepTime(minutes: number): void {
    this.m_timePicker.setStepTime(minutes);
  }

  getSelectedDays(): readonly Day[] | null {
    return this.m_dayPicker.getSelectedDays();
  }

  setSelectedDays(days: readonly Day[] | null): void {
    this.m_dayPicker.setSelectedDays(days);
  }

  override doValidate(): boolean {
    return this.m_dayPicker.getIsValid();
  }
}

export type IDayTimePicker = DayTimePicker;
