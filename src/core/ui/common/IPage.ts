import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { IPageContainer } from './IPageContainer';
import { IUIControl } from './IUIControl';

/** A screen of the application. */
export interface IPage extends IUIControl {
  setTitle(title: string): void;
  getTitle(): string;
  getPageContainer(): IPageContainer | undefined;
  getIsBackAllow(options?: object): boolean;
  getIsForwardAllow(options?: object): boolean;
  /** False: the next page takes this one's place in the history. */
  getIsPushInHistory(): boolean;
  getNextPageId(): string | undefined;
  setNextPageId(pageId: string | undefined): void;
  /** Plain data that travels with the page's entry in the history. */
  getHistoryData(): Record<string, unknown>;
  /** The page is shown when this is resolved, and not at all when it is rejected. */
  activate(options?: object): Outcome;
  deactivate(): void;
  prePageTransition(): void;
  postPageTransition(): void;
}

export const IPage = Classes.createInterface<IPage>([], 'core.ui.common.IPage');
Classes.inherit(IPage, IUIControl);
