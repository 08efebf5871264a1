import { type Outcome, rejected, relay, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { showTitle } from '#platform/address';
import { BaseUIControl, type ControlOptions } from './BaseUIControl';
import { IPage, type PageMove } from './IPage';
import type { IPageContainer } from './IPageContainer';
import { setOptions, states } from './optionSets';
import type { PageMode } from './PageMode';
import { PinLock } from './PinLock';
import { readText } from './readText';
import type { Scroll } from './Scroll';
import type { Wait } from './Wait';

/** What a page asks of a list whose selection it clears. */
interface BoundList extends BaseUIControl {
  getSelectedItem(): unknown;
  setSelectedItem(item: unknown): void;
}

/** One stay of the user's on a page: what has come for him while he did not see it, and what he waits for there. */
class Visit {
  readonly awaited: (() => void)[] = [];
  readonly waits = new Set<Wait>();

  /** By its id it knows the page before, which may be gone with its user. */
  constructor(readonly prevPageId?: string) {}
}

/** The control of one screen. The page container shows one page at a time and tells it of each visit. */
export class Page<C extends BaseUIControl = BaseUIControl> extends BaseUIControl implements IPage {
  static {
    Classes.createClass(Page, 'core.ui.common.Page');
    Classes.inherit(Page, IPage);
    setOptions(Page, {
      default: { css: 'halvern-Page', states: states({ disabled: 'halvern-Page-Disabled' }) },
    });
  }

  protected override m_visible = false;
  protected m_pageMode?: PageMode;
  protected m_titleId?: string;
  protected m_titleExpr?: string;
  protected m_title = '';
  protected m_isBackAllow = true;
  protected m_isForwardAllow = true;
  protected m_isPushInHistory = true;
  protected m_historyData: Record<string, unknown> = {};
  /** Selectors, as JSON, of lists that lose their selection when the page is left. */
  protected m_bindLists = '[]';
  /** What was selected in the bound lists when the page was opened. */
  protected m_bindListItems = new Map<BoundList, unknown>();
  /** Had the keyboard when it began to rest. */
  private m_resting?: HTMLElement;
  private m_visit = new Visit();

  override construct(options?: ControlOptions): void {
    super.construct(options);
    this.m_title = readText({ id: this.m_titleId, expr: this.m_titleExpr, text: this.m_title }) ?? '';
  }

  override set$Dom($dom: JQuery): void {
    super.set$Dom($dom);
    $dom.attr({ 'data-i-page': 'true', role: 'region', tabindex: -1 });
    this.m_pageMode ??= this.getPageContainer()?.getPageMode?.();
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('backButton')?.on('vclick', () => this.onBackButtonClick());
    // Wherever somebody may get no further, he can sign out.
    this.ui('changeUserButton')?.on('vclick', () => this.getUIManager()?.changeUser());
  }

  /** The button in the header leads one step back, unless the page knows another way. */
  protected onBackButtonClick(): void {
    this.getPageContainer()?.back();
  }

  override setVisible(visible: boolean, first = false): void {
    super.setVisible(visible, first);
    if (!this.m_visible) return;
    this.onShow(first);
    this.handOn();
  }

  /** Runs each time the page becomes visible. */
  onShow(_first: boolean): void {}

  override getId(): string {
    return super.getId() ?? String(this.getUid());
  }

  getPageMode(): PageMode | undefined {
    return this.m_pageMode;
  }

  setPageMode(pageMode: PageMode): void {
    this.m_pageMode = pageMode;
  }

  /** What its heading says. A page whose heading tells of a vehicle has another: the browser shows it to anybody. */
  getTitle(): string {
    return this.m_title || this.findJQ('h1').text();
  }

  setTitle(title: string): void {
    this.m_title = title;
  }

  /** The container around it, also while that is still being built. `findPageContainer` asks the UI manager for it. */
  getPageContainer(): IPageContainer | undefined {
    this.m_pageContainer ??= this.m_$dom
      .parent()
      .closest('[data-i-page-container="true"]')
      .iui<BaseUIControl & IPageContainer>();
    return this.m_pageContainer;
  }

  /** A screen reader tells the page's heading, also one that comes or changes later, and the browser shows it. */
  override focus(): void {
    const resting = this.m_resting;
    this.m_resting = undefined;
    resting?.focus({ preventScroll: true });
    if (resting && document.activeElement === resting) return;
    const [element] = this.m_$dom;
    element.ariaLabelledByElements = this.findJQ('h1').get();
    element.focus({ preventScroll: true });
    showTitle(this.getTitle());
  }

  /** The keyboard finds its place there again after a failure. */
  override letRest(selector: string, isResting: boolean): void {
    const active = document.activeElement as HTMLElement;
    const parts = this.findJQ(selector).get();
    if (isResting && parts.some((part) => part.contains(active))) this.m_resting = active;
    super.letRest(selector, isResting);
  }

  getIsBackAllow(_move?: PageMove): boolean {
    return this.m_isBackAllow;
  }

  getIsForwardAllow(_move?: PageMove): boolean {
    return this.m_isForwardAllow;
  }

  onBackRefused(): void {}

  getIsPushInHistory(): boolean {
    return this.m_isPushInHistory;
  }

  getNextPageId(): string | undefined {
    return this.m_historyData.nextPageId as string | undefined;
  }

  setNextPageId(pageId: string | undefined): void {
    this.m_historyData.nextPageId = pageId;
  }

  getHistoryData(): Record<string, unknown> {
    return this.m_historyData;
  }

  /** Without an id the page flow decides. Answers whether the move was accepted. */
  goToPage(pageId?: string, move?: PageMove): boolean {
    return this.findPageContainer()?.setActivePageId(pageId, move) ?? false;
  }

  /** Leads back to a page, wherever the user has come from. */
  protected returnTo(pageId: string): void {
    this.goToPage(pageId, { isWayBack: true });
  }

  goToNextPage(): boolean {
    return this.goToPage(this.getNextPageId());
  }

  /** What the page is about. The way through the history leads to it also when that has gone: then it does not open. */
  protected getTopic(_move: PageMove): unknown {
    return this;
  }

  activate(move: PageMove = {}): Outcome {
    if (!this.getTopic(move)) return rejected();
    if (move.historyData) this.m_historyData = move.historyData;
    if (this.isReturn(move)) this.handOn();
    else {
      for (const wait of this.m_visit.waits) wait.end();
      this.m_visit = new Visit(move.prevPage?.getId());
    }
    this.m_bindListItems = new Map(this.findBoundLists().map((list) => [list, list.getSelectedItem()]));
    return this.doActivate(move);
  }

  /** Prepares a visit; the page is shown when the outcome is resolved. */
  doActivate(move: PageMove): Outcome {
    if (this.isReturn(move)) return resolved();
    this.beginVisit();
    // Who comes back by the page's own way, or through the history, finds his place again.
    if (!move.history && !move.isWayBack) this.returnToTop();
    return resolved();
  }

  protected returnToTop(): void {
    for (const scroll of this.findUI('[data-class=Scroll]')) (scroll as Scroll).returnToTop();
  }

  /** Puts the page into the state in which a new visit finds it. */
  protected beginVisit(): void {}

  /**
   * Who could not leave, was signed in again, or only had to enter his PIN here, goes on with what he was doing. Who
   * comes from his PIN to another page than he had left does not.
   */
  protected isReturn({ prevPage }: PageMove): boolean {
    const isPinPage = prevPage instanceof Page && prevPage.getId() === PinLock.PAGE_PIN_ID;
    return this.m_visible || (isPinPage && prevPage.m_visit.prevPageId === this.getId());
  }

  override whenHere<D extends unknown[], F extends unknown[]>(
    request: Outcome<D, F>,
    wait?: Wait,
  ): Outcome<D, F> {
    const visit = this.m_visit;
    const result = relay(request, (tell) => {
      visit.awaited.push(tell);
      this.handOn();
    });
    if (!wait) return result;
    visit.waits.add(wait);
    return wait.follow(result);
  }

  handOn(): void {
    if (!this.isSeen()) return;
    for (const job of this.m_visit.awaited.splice(0)) job();
  }

  deactivate(): void {
    this.m_resting = undefined;
    for (const [list, item] of this.m_bindListItems) {
      if (list.getSelectedItem() === item) list.setSelectedItem(undefined);
    }
    this.doDeactivate();
  }

  /** Ends what `doActivate` began. */
  doDeactivate(): void {}

  /** Runs while the page is the active one, after its controls were given the tracker. */
  onTrackerChanged(_tracker: ITracker | null): void {}

  prePageTransition(): void {}

  postPageTransition(): void {}

  /** What the screen is about: on "CrashList" it is the control "crashListControl". */
  protected getControl(): C {
    const { shortClassName: name } = this;
    const id = `${name[0].toLowerCase()}${name.slice(1)}Control`;
    const control = this.ui<C>(id);
    if (!control) throw new Error(`The page "${this.getId()}" has no control "${id}"`);
    return control;
  }

  private findBoundLists(): BoundList[] {
    const selectors: string[] = JSON.parse(this.m_bindLists);
    return selectors.flatMap((selector) => this.findUI(selector, true) as BoundList[]);
  }
}
