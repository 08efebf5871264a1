import type { IUIControl } from './IUIControl';

/** A plain group of controls. */
export type IContainer = IUIControl;
