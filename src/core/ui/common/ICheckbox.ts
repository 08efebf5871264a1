import type { IUIControl } from './IUIControl';

/** A box or switch that is ticked, not ticked or ticked in part. */
export interface ICheckbox extends IUIControl {
  getSelected(): boolean;
  setSelected(selected: boolean): void;
  /** A ticked box of a group can't be cleared by its user. */
  getUnselectable(): boolean;
  setUnselectable(unselectable: boolean): void;
  getPartial(): boolean;
  setPartial(partial: boolean): void;
}
