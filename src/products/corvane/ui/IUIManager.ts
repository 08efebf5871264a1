import type { IUIManager as ICoreUIManager } from '#core/ui/common/IUIManager';

/** What the product's screens ask of their manager besides. */
export interface IUIManager extends ICoreUIManager {
  /** Slides a pop-up's element in from the left. */
  animatePopup($item: JQuery): void;
}
