import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl, type ControlOptions } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import { listTimesOfDay, type TimeOfDay } from '#core/ui/pickers/timesOfDay';

const DEFAULT_STEP = 60;

/** Lets the user choose when something begins and ends. It tells of "TIME_CHANGED". */
export class TimePicker extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(TimePicker, 'core.ui.TimePicker');
  }

  protected m_fromTime: number | null = null;
  protected m_toTime: number | null = null;
  protected m_stepTime = DEFAULT_STEP;
  private m_entries: readonly TimeOfDay[] = [];

  override construct(options?: ControlOptions): void {
    super.construct(options);
    // An attribute of the page brings a text.
    this.m_fromTime &&= Number(this.m_fromTime);
    this.m_toTime &&= Number(this.m_toTime);
  }

  override onCreated(): void {
    super.onCreated();
    this.bindList(this.getFromList(), (minutes) => this.setFromTime(minutes, true));
    this.bindList(this.getToList(), (minutes) => this.setToTime(minutes, true));
    this.callLater(this.fill);
  }

  /** What is hidden can't scroll. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    for (const list of [this.getFromList(), this.getToList()]) list.scrollToItem(list.getSelectedItem());
  }

  /** In minutes after midnight; null for none. */
  getFromTime(): number | null {
    return this.m_fromTime;
  }

  setFromTime(minutes: number | null, trigger = false): void {
    this.m_fromTime = minutes;
    this.select(this.getFromList(), minutes, trigger);
  }

  getToTime(): number | null {
    return this.m_toTime;
  }

  setToTime(minutes: number | null, trigger = false): void {
    this.m_toTime = minutes;
    this.select(this.getToList(), minutes, trigger);
  }

  /** How far the times to choose from lie apart. */
  getStepTime(): number {
    return this.m_stepTime;
  }

  setStepTime(minutes: number): void {
    this.m_stepTime = minutes;
    this.callLater(this.fill);
  }

  /** Both times, the first before the second */
  override doValidate(): boolean {
    const [from, to] = [this.m_fromTime, this.m_toTime];
    return from !== null && to !== null && from < to;
  }

  private bindList(list: List<TimeOfDay>, choose: (minutes: number | null) => void): void {
    list.setRenderer(({ val }, $row) => void $row.find('#time').text(Strings.get('TIME_PICKER_TIME', val)));
    list.addCBSelectedItem((entry) => {
      choose(entry?.val ?? null);
    });
  }

  private fill(): void {
    this.m_entries = listTimesOfDay(this.m_stepTime >= 1 ? this.m_stepTime : DEFAULT_STEP);
    for (const list of [this.getFromList(), this.getToList()]) list.setSelectedItem(undefined);
    for (const list of [this.getFromList(), this.getToList()]) list.setDataProvider(this.m_entries);
    this.setFromTime(this.m_fromTime);
    this.setToTime(this.m_toTime);
  }

  /** A time between two steps holds, too, though no row shows it. */
  private select(list: List<TimeOfDay>, minutes: number | null, trigger: boolean): void {
    const entry = this.m_entries.find(({ val }) => val === minutes);
    list.setSelectedItem(entry);
    list.scrollToItem(entry);
    this.validate();
    if (trigger) this.trigger(UIEvents.TIME_CHANGED);
  }

  private getFromList(): List<TimeOfDay> {
    return this.ui<List<TimeOfDay>>('fromTimeList')!;
  }

  private getToList(): List<TimeOfDay> {
    return this.ui<List<TimeOfDay>>('toTimeList')!;
  }
}

export type ITimePicker = TimePicker;
