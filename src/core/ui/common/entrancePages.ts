import { PinLock } from './PinLock';

/** Where nobody has to be signed in, nor has entered his PIN yet. */
export const isEntrance = (pageId: string): boolean =>
  pageId === PinLock.PAGE_PIN_ID || PinLock.PIN_EXCEPT_PAGES.includes(pageId);

/** The pages between the PIN and the main menu. */
const WAY_IN = ['newPinPage', 'trackerChooserPage', 'policiesListFirstPage'];

/** The pages that come before the main menu. */
export const isBeforeMenu = (pageId: string): boolean => isEntrance(pageId) || WAY_IN.includes(pageId);
