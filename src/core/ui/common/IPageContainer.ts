import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IPage, PageMove } from './IPage';
import type { IUIControl } from './IUIControl';
import type { PageMode } from './PageMode';

/** Gets the page that is left and the one that is asked for, and answers the one to go to. */
export type PageFlow = (from: IPage | undefined, to: IPage | undefined) => IPage | undefined;

/** Hears which page is shown now, and which one it follows. */
export type PageChangeListener = (page: IPage, prevPage: IPage | undefined) => void;

/** Holds the pages and moves between them through the browser's history. */
export interface IPageContainer extends IUIControl {
  /** A page by its id; whoever names its type knows what stands there. */
  getPage<P extends IPage = IPage>(pageId: string): P | undefined;
  /** Those that stand: one that nobody has asked for may still have to be built. */
  getPages(): IHashTableCollection<IPage>;
  addPage(page: IPage): void;
  removePage(page: IPage): void;
  getActivePage(): IPage | undefined;
  getActivePageId(): string | undefined;
  /** Answers whether the page is shown already or will be in a moment. */
  setActivePage(page: IPage | undefined, move?: PageMove): boolean;
  setActivePageId(pageId: string | undefined, move?: PageMove): boolean;
  /** Leads its user to a page without a way back; one on which he is already shows what holds now. */
  openAnew(pageId: string): void;
  back(): void;
  /** Whether the user is on this page, and not about to leave it. */
  isStaying(page: IPage): boolean;
  /** Goes back from a page, unless its user has left it, or is about to. */
  backFrom(page: IPage): void;
  /** From now on nobody returns to the pages opened so far. */
  closeWayBack(): void;
  /** Asked about each request, and about its own answer again until it lets that stand. */
  setCBPrePageChangeValidate(flow: PageFlow): void;
  /** Only pages that the guard lets pass are opened, whoever asks for them. */
  setCBPageGuard(guard: (page: IPage) => boolean): void;
  /** Asked for each page that does not stand yet. */
  setCBPageBuild(build: (pageId: string) => IPage | undefined): void;
  addCBPageChange(listener: PageChangeListener): void;
  removeCBPageChange(listener: PageChangeListener): void;
  /** Only a container that knows page modes has these. */
  getPageMode?(): PageMode;
  setPageMode?(pageMode: PageMode): void;
}
