import type { IUIControl } from './IUIControl';

/** A group of controls that scrolls. */
export type IPanel = IUIControl;
