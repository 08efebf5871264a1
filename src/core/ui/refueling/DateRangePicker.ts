import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { writeLocalTime } from '#core/utils/writeLocalTime';
import { now } from '#platform/clock';

/** Tells of the picked days: the first moment of the first one, and the last of the last one. */
export const RANGE_PICKED = 'rangePicked';

const FIELDS = ['fromDate', 'toDate'] as const;

/** Lets the user pick two days, and all between them. None is after today. */
export class DateRangePicker extends BaseUIControl {
  static {
    Classes.createClass(DateRangePicker, 'core.ui.DateRangePicker');
  }

  override onCreated(): void {
    super.onCreated();
    for (const id of FIELDS) this.jq(id).on('input change', () => this.updateButton());
    this.ui('pickButton')!.on('vclick', () => this.pick());
  }

  open(): void {
    const [today] = writeLocalTime(new Date(now())).split('T');
    for (const id of FIELDS) this.jq(id).val('').attr('max', today!);
    this.updateButton();
    this.setVisible(true);
    this.jq('fromDate').trigger('focus');
  }

  private pick(): void {
    const [from, to] = this.readDays();
    if (!from || !to) return;
    to.setHours(23, 59, 59, 999);
    this.setVisible(false);
    this.trigger(RANGE_PICKED, [from, to]);
  }

  private updateButton(): void {
    const [from, to] = this.readDays();
    this.ui<Button>('pickButton')!.setDisabled(!from || !to || from > to || from.getTime() > now());
  }

  /** Where one day is missing, the other one counts alone. */
  private readDays(): (Date | undefined)[] {
    const [from, to] = FIELDS.map((id) => String(this.jq(id).val()));
    return [from || to, to || from].map((day) => (day ? new Date(`${day}T00:00`) : undefined));
  }
}
