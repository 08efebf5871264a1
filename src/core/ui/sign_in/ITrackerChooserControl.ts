import type { IUIControl } from '#core/ui/common/IUIControl';

/** Lets the user tap one of his trackers. */
export type ITrackerChooserControl = IUIControl;
