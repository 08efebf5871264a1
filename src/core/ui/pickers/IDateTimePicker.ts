import type { IDatePicker } from './IDatePicker';

/** Lets the user pick a day out of a period and a time on it. */
export interface IDateTimePicker extends IDatePicker {
  getMinutesStep(): number;
  /** The whole minutes between two times of the list. */
  setMinutesStep(minutes: number): void;
}
