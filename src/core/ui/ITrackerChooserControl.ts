import type { IUIControl } from './common/IUIControl';

/** Lets the user tap one of his trackers. */
export type ITrackerChooserControl = IUIControl;
