import type { IUIControl } from './IUIControl';

/** One choice out of a group. */
export interface IRadioButton extends IUIControl {
  getSelected(): boolean;
  setSelected(selected: boolean): void;
}
