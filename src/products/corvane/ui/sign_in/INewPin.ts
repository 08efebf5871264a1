import type { IPage } from '#core/ui/common/IPage';

/** A page on which a user sets a PIN and nothing else. */
export type INewPin = IPage;
