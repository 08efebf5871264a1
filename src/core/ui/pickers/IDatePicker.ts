import type { IUIControl } from '#core/ui/common/IUIControl';

/** Whether the listeners hear of a date that is set. */
export interface SetDateOptions {
  trigger?: boolean;
}

/** Lets the user pick a day out of a period. */
export interface IDatePicker extends IUIControl {
  getDate(): Date | undefined;
  /** Takes milliseconds since 1970 too. */
  setDate(date: Date | number | null | undefined, options?: SetDateOptions): void;
  getFromDate(): Date | undefined;
  /** The first day of the period; it takes the place of a length back from today. */
  setFromDate(date: Date | null | undefined): void;
  getToDate(): Date | undefined;
  setToDate(date: Date | null | undefined): void;
  /** The length of the period back from today, in milliseconds. */
  getTimeAgo(): number | undefined;
  setTimeAgo(milliseconds: number | null | undefined): void;
}
