import type { Outcome } from '#core/base/Deferred';
import type { IPage } from './IPage';
import type { IUIControl } from './IUIControl';

/** Holds the pages and moves between them through the browser's history. */
export interface IPageContainer extends IUIControl {
  getPage(pageId: string): IPage | undefined;
  getActivePageId(): string | undefined;
  setActivePageId(pageId: string, options?: object): boolean | Outcome;
  back(): void;
}
