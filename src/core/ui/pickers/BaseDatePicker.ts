import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** Whether the listeners hear of a date that is set. */
export interface SetDateOptions {
  trigger?: boolean;
}

export const copyDate = (date: Date | number | null | undefined): Date | undefined =>
  date === null || date === undefined ? undefined : new Date(date);

/** What the pickers share: the chosen moment, and the period whose days are listed. */
export abstract class BaseDatePicker extends BaseUIControl {
  static {
    Classes.createClass(BaseDatePicker, 'core.ui.BaseDatePicker');
  }

  protected m_date?: Date;
  protected m_fromDate?: Date;
  protected m_toDate?: Date;
  protected m_timeAgo?: number;

  override onCreated(): void {
    super.onCreated();
    this.fill();
  }

  /** The rows are written in the user's language. */
  override updateControl(): void {
    super.updateControl();
    this.fill();
  }

  getDate(): Date | undefined {
    return this.m_date;
  }

  /** Takes milliseconds since 1970 too. */
  abstract setDate(date: Date | number | null | undefined, options?: SetDateOptions): void;

  getFromDate(): Date | undefined {
    return this.m_fromDate;
  }

  /** The first day of the period; it takes the place of a length back from today. */
  setFromDate(date: Date | null | undefined): void {
    this.m_fromDate = date ?? undefined;
    if (date) this.m_timeAgo = undefined;
    this.fill();
  }

  getToDate(): Date | undefined {
    return this.m_toDate;
  }

  setToDate(date: Date | null | undefined): void {
    this.m_toDate = date ?? undefined;
    this.fill();
  }

  /** The length of the period back from today, in milliseconds. */
  getTimeAgo(): number | undefined {
    return this.m_timeAgo;
  }

  setTimeAgo(milliseconds: number | null | undefined): void {
    this.m_timeAgo = milliseconds ?? undefined;
    if (milliseconds) this.m_fromDate = undefined;
    this.fill();
  }

  /** Asks for the rows to be made anew: once for all that is set together. */
  fill(): void {
    this.callLater(this._fill);
  }

  protected abstract _fill(): void;
}
