import type { IUIControl } from './IUIControl';

/** Stands where a control is looked for that lives elsewhere on the page. */
export interface IPlaceHolder extends IUIControl {
  getUiSelector(): string | undefined;
}
