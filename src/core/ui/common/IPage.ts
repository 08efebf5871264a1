import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { IPageContainer } from './IPageContainer';
import { IUIControl } from './IUIControl';
import type { PageMode } from './PageMode';
import type { Wait } from './Wait';

/** What the pages are told of a move from one to the other. */
export interface PageMove {
  /** A step back in the history. */
  back?: boolean;
  /** A page's own way back, rather than a step through the history. */
  isWayBack?: boolean;
  /** The user moved through the history, by the back key or the browser's own buttons. */
  history?: boolean;
  timeStamp?: number;
  /** The record that the new page had when the user left it. */
  historyData?: Record<string, unknown>;
  prevPage?: IPage;
}

/** A screen of the application. */
export interface IPage extends IUIControl {
  getId(): string;
  getPageMode(): PageMode | undefined;
  setPageMode(pageMode: PageMode): void;
  setTitle(title: string): void;
  getTitle(): string;
  getPageContainer(): IPageContainer | undefined;
  getIsBackAllow(move?: PageMove): boolean;
  getIsForwardAllow(move?: PageMove): boolean;
  /** The user has turned back, and stays here. */
  onBackRefused(): void;
  /** False: the next page takes this one's place in the history. */
  getIsPushInHistory(): boolean;
  getNextPageId(): string | undefined;
  setNextPageId(pageId: string | undefined): void;
  /** Plain data that travels with the page's entry in the history. */
  getHistoryData(): Record<string, unknown>;
  goToNextPage(): boolean;
  /** The page is shown when this is resolved, and not at all when it is rejected. */
  activate(move?: PageMove): Outcome;
  deactivate(): void;
  /** The user has selected another tracker, or none, while he is on the page. */
  onTrackerChanged(tracker: ITracker | null): void;
  prePageTransition(): void;
  postPageTransition(): void;
  /** Hands on what a request brings as soon as its user sees the page, unless he has left it. */
  whenHere<D extends unknown[], F extends unknown[]>(request: Outcome<D, F>, wait?: Wait): Outcome<D, F>;
  /** Its user stays here, or is back: hands on what has come for him meanwhile. */
  handOn(): void;
  /** Leads the keyboard and the screen reader to the page. */
  focus(): void;
}

export const IPage = Classes.createInterface<IPage>([], 'core.ui.common.IPage');
Classes.inherit(IPage, IUIControl);
