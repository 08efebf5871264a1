import type { IPage } from '#core/ui/common/IPage';

/** The screen on which the user picks the tracker to work with. */
export type ITrackerChooser = IPage;
