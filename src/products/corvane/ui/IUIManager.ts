import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import type { IUIManager as ICoreUIManager } from '#core/ui/common/IUIManager';

/** What the product's screens ask of their manager besides. */
export interface IUIManager extends ICoreUIManager {
  /** Asks the user, then signs him out. */
  changeUser(options?: UserChangeOptions): void;
  /** Signs the same user in again. */
  reEnterUser(): void;
  /** Slides a pop-up's element in from the left. */
  animatePopup($item: JQuery): void;
}
