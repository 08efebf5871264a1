import type { IPage } from '#core/ui/common/IPage';

/** The page on which every run begins. */
export type ILogin = IPage;
