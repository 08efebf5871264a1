import type { IPage } from '#core/ui/common/IPage';

/** The home screen of a user who has chosen a tracker. */
export type IMainMenu = IPage;
