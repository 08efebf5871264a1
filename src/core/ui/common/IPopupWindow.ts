import type { Outcome } from '#core/base/Deferred';
import type { IUIControl } from './IUIControl';

/** A window over the pages that tells or asks something. A product that has one declares it as "popupWindow". */
export interface IPopupWindow extends IUIControl {
  /** Resolved when the user has closed the message. */
  showAlert(title: string, message: string, okText: string): Outcome<[], []>;
  /** The refusing button comes first. Resolved when the user accepts, rejected when he does not. */
  showPrompt(title: string, message: string, buttons: readonly [string, string]): Outcome<[], []>;
}
