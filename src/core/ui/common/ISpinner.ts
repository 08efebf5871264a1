import type { IUIControl } from './IUIControl';

/** Turns while the user has to wait. */
export type ISpinner = IUIControl;
