import type { IPage } from '#core/ui/common/IPage';
import type { PinMode } from '#core/ui/sign_in/IPinControl';

/** The page on which a user enters, sets or changes his PIN. */
export interface IPin extends IPage {
  getMode(): PinMode;
  setMode(mode: PinMode): void;
}
