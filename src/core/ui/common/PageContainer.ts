import { CallbackList } from '#core/base/CallbackList';
import { type Outcome, rejected } from '#core/base/Deferred';
import { tell } from '#core/base/tell';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import { UrlUtils } from '#core/utils/UrlUtils';
import { after, cancel, now, type Timer } from '#platform/clock';
import { turnAway } from '#platform/dialogs';
import { attempt } from './attempt';
import { BaseUIControl } from './BaseUIControl';
import { IPage, type PageMove } from './IPage';
import type { IPageContainer, PageChangeListener, PageFlow } from './IPageContainer';
import type { PageHistoryState } from './PageHistoryState';
import { PinLock } from './PinLock';

/** An accepted move on its way to its page. */
export interface PageChange {
  page: IPage;
  move: PageMove;
  timer: Timer;
  /** The pages that open with the move, from the moment on when they are told so. */
  opening: readonly IPage[];
  /** Those that go when it is done. */
  leaving: readonly IPage[];
}

/** A page that breaks while it prepares itself refuses to be shown, and ends what it had begun by then. */
export function activate(page: IPage, move: PageMove): Outcome {
  const opened = attempt(() => page.activate(move));
  if (!opened) tell(() => page.deactivate());
  return opened ?? rejected();
}

/** A page that was to open hears that it does not. */
function dropOpened(pages: readonly IPage[]): void {
  for (const page of pages) if (!page.getVisible()) page.deactivate();
}

/**
 * Shows one page at a time, and keeps the browser's history in step: its current entry stands for the
 * active page, and whoever moves through the history moves through the pages. Of several requests the
 * latest wins.
 */
export class PageContainer extends BaseUIControl implements IPageContainer {
  static {
    Classes.createClass(PageContainer, 'core.ui.common.PageContainer');
  }

  private static m_isFirstPageInHistory = true;

  protected readonly m_pages = new HashTableCollection<IPage>();
  protected m_activePage?: IPage;
  /** The page to start with. */
  protected m_activePageId?: string;
  protected m_preChangePageValidateFunc: PageFlow = (_from, to) => to;
  protected m_pageGuard: (page: IPage) => boolean = () => true;
  protected m_buildPage: (pageId: string) => IPage | undefined = () => undefined;
  protected m_cbChangePage = new CallbackList<Parameters<PageChangeListener>>();
  /** Milliseconds from the request for a page to its opening. */
  protected m_openDelay = 400;
  /** Pages that were told that they are left, though what takes their place is not ready yet. */
  protected readonly m_left = new Set<IPage>();
  /** Where the keyboard was when a page was left. */
  private readonly m_focused = new WeakMap<IPage, HTMLElement>();
  /** The stamp of the active page's entry. Stamps grow from each entry to the next. */
  protected m_pageTimeStamp = 0;

  private readonly m_onHistoryPopState = (state: unknown) => this.onHistoryPopState(state);
  /** Marks the entries to which the user may return. */
  private m_run = now();
  protected m_change?: PageChange;
  /** A step back was asked for, of which the browser tells a moment later. */
  private m_isGoingBack = false;

  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom);
    $dom.attr('data-i-page-container', 'true');
  }

  override init(): void {
    for (const control of this.findUI(BaseUIControl.PAGE_SELECTOR)) {
      if (Classes.is(control, IPage)) this.addPage(control);
    }
    UrlUtils.historyOnPopState(this.m_onHistoryPopState);
    super.init();
  }

  override onCreated(): void {
    super.onCreated();
    if (this.m_activePageId) this.setActivePageId(this.m_activePageId);
  }

  override remove(): void {
    super.remove();
    UrlUtils.historyOffPopState(this.m_onHistoryPopState);
    cancel(this.m_change?.timer);
    this.m_change = undefined;
  }

  getPage<P extends IPage = IPage>(pageId: string): P | undefined {
    return (this.m_pages.getItem(pageId) ?? this.m_buildPage(pageId)) as P | undefined;
  }

  getPages(): HashTableCollection<IPage> {
    return this.m_pages;
  }

  addPage(page: IPage): void {
    this.m_pages.addItem(page.getId(), page);
  }

  removePage(page: IPage): void {
    this.m_pages.removeItem(page.getId());
  }

  getActivePage(): IPage | undefined {
    return this.m_activePage;
  }

  getActivePageId(): string | undefined {
    return this.m_activePage?.getId();
  }

  setActivePageId(pageId: string | undefined, move?: PageMove): boolean {
    const page = pageId ? this.getPage(pageId) : undefined;
    // Whoever asks for a page that is not there does not leave the choice to the page flow.
    return pageId && !page ? false : this.setActivePage(page, move);
  }

  setActivePage(requested: IPage | undefined, move: PageMove = {}): boolean {
    const page = this.findTarget(requested);
    const active = this.m_activePage;
    const isActive = page !== undefined && page === active;
    if (!page || !(isActive || this.canLeave(move))) {
      this.keepActiveEntry(move);
      if (page && move.back) active?.onBackRefused();
      return false;
    }
    this.cancelChange(move, page);
    if (isActive) {
      this.keepActiveEntry(move);
      this.returnToLeftPages(move);
      page.handOn();
      return true;
    }
    const change: PageChange = {
      page,
      // The record belongs to the page of the entry, not to one that took its place.
      move: { ...move, historyData: page === requested ? move.historyData : undefined, prevPage: active },
      timer: after(this.m_openDelay, () => this.openPage(change)),
      opening: [],
      leaving: [],
    };
    this.setChange(change);
    return true;
  }

  openAnew(pageId: string): void {
    const active = this.m_activePage;
    this.closeWayBack();
    if (!this.setActivePageId(pageId) || !active || !this.isStaying(active)) return;
    this.writeEntry(active, true);
    active.deactivate();
    activate(active, { prevPage: active });
  }

  back(): void {
    this.m_isGoingBack = true;
    UrlUtils.historyBack();
  }

  isStaying(page: IPage): boolean {
    return page === this.m_activePage && !this.m_change;
  }

  backFrom(page: IPage): void {
    if (this.isStaying(page) && !this.m_isGoingBack) this.back();
  }

  closeWayBack(): void {
    this.m_run++;
  }

  setCBPrePageChangeValidate(flow: PageFlow): void {
    this.m_preChangePageValidateFunc = flow;
  }

  setCBPageGuard(guard: (page: IPage) => boolean): void {
    this.m_pageGuard = guard;
  }

  setCBPageBuild(build: (pageId: string) => IPage | undefined): void {
    this.m_buildPage = build;
  }

  addCBPageChange(listener: PageChangeListener): void {
    this.m_cbChangePage.addOnce(listener);
  }

  removeCBPageChange(listener: PageChangeListener): void {
    this.m_cbChangePage.remove(listener);
  }

  /** The user has moved to another entry of the history. */
  onHistoryPopState(state: unknown): void {
    const { pageId, timeStamp = 0, historyData, run } = (state ?? {}) as Partial<PageHistoryState>;
    const active = this.m_activePage;
    const back = this.m_pageTimeStamp >= timeStamp;
    const isOpen = run === this.m_run;
    if (isOpen && pageId === active?.getId() && !this.m_change) {
      // The same page twice in a row: the user wants to get somewhere, and his step goes on.
      after(1, () => {
        this.m_pageTimeStamp = timeStamp;
        UrlUtils.historyGo(back ? -1 : 1);
      });
      return;
    }
    // Whoever moves on by himself leaves what stands in front of the page, too.
    if (!this.m_isGoingBack) turnAway();
    this.m_isGoingBack = false;
    if (!pageId || !timeStamp) return;
    const move: PageMove = { back, history: true, timeStamp, historyData };
    const page = this.getPage(pageId);
    // The PIN page and the like keep no place in the history.
    if ((isOpen && page?.getIsPushInHistory() !== false) || page === active) this.setActivePage(page, move);
    else this.keepActiveEntry(move);
  }

  /** Asks the page flow about its own answers too, until it lets one stand. */
  private findTarget(requested: IPage | undefined): IPage | undefined {
    let page = requested;
    for (;;) {
      if (page && !this.m_pageGuard(page)) return undefined;
      const answer = this.m_preChangePageValidateFunc(this.m_activePage, page);
      if (answer === page) return page;
      page = answer;
    }
  }

  private canLeave(move: PageMove): boolean {
    const active = this.m_activePage;
    if (!active) return true;
    return move.back ? active.getIsBackAllow(move) : active.getIsForwardAllow(move);
  }

  /** A page that is being left takes no more taps: what its user wanted there is done. */
  private setChange(change?: PageChange): void {
    this.m_isGoingBack = false;
    this.m_change = change;
    this.m_activePage?.get$Dom().attr('aria-busy', change ? 'true' : null);
  }

  /** Drops a change that a new request, for this page, takes the place of. */
  protected cancelChange(next: PageMove, page?: IPage): void {
    const change = this.m_change;
    if (!change) return;
    this.setChange();
    cancel(change.timer);
    dropOpened(change.opening);
    if (!next.history) this.keepActiveEntry(change.move, page);
  }

  private openPage(change: PageChange): void {
    const { page, move } = change;
    Object.assign(change, this.findPages(page));
    const leaving = change.leaving.filter((one) => !this.m_left.has(one));
    for (const one of leaving) this.m_left.add(one);
    for (const one of leaving) tell(() => one.deactivate());
    this.activatePages(change)
      .done(() => {
        if (this.m_change !== change) return;
        // Not at once: both together would keep a slow phone from drawing for too long.
        change.timer = after(0, () => this.showPage(change));
      })
      .fail(() => {
        if (this.m_change !== change) return;
        this.setChange();
        dropOpened(change.opening.filter((one) => one !== page));
        this.keepActiveEntry(move);
        this.returnToLeftPages({ prevPage: page });
      });
  }

  /** The pages that open with a page, itself first, and those that it takes the place of. */
  protected findPages(page: IPage): Pick<PageChange, 'opening' | 'leaving'> {
    return { opening: [page], leaving: this.m_activePage ? [this.m_activePage] : [] };
  }

  /** Prepares what opens; the outcome is that of the requested page. */
  protected activatePages({ page, move }: PageChange): Outcome {
    return activate(page, move);
  }

  private showPage(change: PageChange): void {
    const { page, move } = change;
    const prevPage = this.m_activePage;
    if (prevPage) this.m_focused.set(prevPage, document.activeElement as HTMLElement);
    this.setChange();
    this.m_left.clear();
    const isReplacing = PageContainer.m_isFirstPageInHistory || prevPage?.getIsPushInHistory() === false;
    PageContainer.m_isFirstPageInHistory = false;
    this.writeEntry(page, move.history || isReplacing);
    this.m_activePage = page;
    const isBack = Boolean(move.back || move.isWayBack);
    page.get$Dom()[0].toggleAttribute('data-back', isBack);
    this.swapPages(change, prevPage);
    // Whoever only had to enter his PIN goes on where he was, too.
    const isReturn = isBack || prevPage?.getId() === PinLock.PAGE_PIN_ID;
    const place = isReturn ? this.m_focused.get(page) : undefined;
    // A field would bring up the phone's keyboard.
    if (!place?.matches(':read-write')) place?.focus({ preventScroll: true });
    if (prevPage && !page.get$Dom()[0].contains(document.activeElement)) page.focus();
  }

  /** Shows what opens, hides what goes, and tells of it. */
  protected swapPages({ page }: PageChange, prevPage?: IPage): void {
    attempt(() => page.setVisible(true));
    this.m_cbChangePage.fire(page, prevPage);
    attempt(() => {
      page.prePageTransition();
      page.postPageTransition();
    });
    prevPage?.setVisible(false);
  }

  protected returnToLeftPages(move: PageMove): void {
    const pages = [...this.m_left];
    this.m_left.clear();
    for (const page of pages) activate(page, move);
  }

  /** After a move through the history that led nowhere, the entry it ended on stands for the active page. */
  private keepActiveEntry(move: PageMove, next?: IPage): void {
    const active = this.m_activePage;
    if (!move.history || !active) return;
    const entry = UrlUtils.historyGetState() as PageHistoryState | null;
    // A page without a place of its own, such as the PIN page, takes none from those to which its user returns.
    const isOfAnother = entry?.run === this.m_run && entry.pageId !== active.getId();
    const isPassing = !active.getIsPushInHistory() || next?.getIsPushInHistory() === false;
    const isAdding = move.back && isOfAnother && isPassing;
    this.writeEntry(active, !isAdding);
  }

  /** An entry that replaces another takes over its stamp too, since more entries may follow. */
  private writeEntry(page: IPage, isReplacing: boolean): void {
    const replaced = isReplacing ? (UrlUtils.historyGetState() as PageHistoryState | null) : undefined;
    this.m_pageTimeStamp = replaced?.timeStamp || Math.max(now(), this.m_pageTimeStamp + 1);
    const state: PageHistoryState = {
      pageId: page.getId(),
      timeStamp: this.m_pageTimeStamp,
      historyData: page.getHistoryData(),
      run: this.m_run,
    };
    if (isReplacing) UrlUtils.historyReplaceState(state, page.getTitle(), '#');
    else UrlUtils.historyPushState(state, page.getTitle(), '#');
  }
}
