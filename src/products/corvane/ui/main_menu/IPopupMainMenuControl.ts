import type { IUIControl } from '#core/ui/common/IUIControl';

/** The list of the main pages that every main screen offers. */
export type IPopupMainMenuControl = IUIControl;
