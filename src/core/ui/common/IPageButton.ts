import type { IButton } from './IButton';

/** A button that opens a page, and is pressed while that page is shown. */
export interface IPageButton extends IButton {
  getPageId(): string | undefined;
  setPageId(pageId: string): void;
}
