import type { Outcome } from '#core/base/Deferred';
import type { IWatchableCollectionView } from '#core/collections/IWatchableCollectionView';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/Notice';
import type { Scroll } from '#core/ui/common/Scroll';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { whenDrawn } from '#platform/whenDrawn';

type Load = Outcome<unknown[], RequestFailure>;

/** A list that begins with its newest items. Older ones follow when their reader comes to the end. */
export abstract class PagedListControl<T> extends BaseUIControl {
  static {
    Classes.createClass(PagedListControl, 'core.ui.common.PagedListControl');
  }

  /** Whether older items can still be had after a load that failed. Else the list has to be loaded anew. */
  protected readonly m_goesOnAfterFailure: boolean = false;
  private readonly m_wait = new Wait(this);
  /** A load that brings no more has come to the end. */
  private m_isAtEnd = true;
  /** The last load brought all that it was asked for, so there may be more. */
  private m_isFull = false;
  /** How far its reader has come. */
  private m_place = 0;

  override onCreated(): void {
    super.onCreated();
    const scroll = this.getScroll();
    scroll.onScrollEvent('scroll', () => {
      this.m_place = scroll.getY();
    });
    scroll.onScrollEvent('scrollEnd', () => this.loadMoreAtEnd());
    new ResizeObserver(() => this.fillScreen()).observe(scroll.get$Dom()[0]);
    this.ui('retryButton')!.on('vclick', () => this.load());
  }

  /** What has come while nobody saw the page may leave room for more. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    this.callLater(this.fillScreen);
  }

  /** All that are loaded, in any order. */
  protected abstract getItems(): IWatchableCollectionView<T>;
  protected abstract getTime(item: T): number;
  /** How many items a load brings, and how many the list can have. */
  protected abstract getCounts(): { count: number; limit: number };
  /** How many were loaded, where a row stands for several. */
  protected getLoadedCount(): number {
    return this.getItems().getLength();
  }

  /** Loads so many items from a place on. The first take the place of all others. */
  protected abstract request(offset: number, count: number): Load;

  /** Loads the newest items. Until they are there, the list shows those of the last visit. */
  load(): Load {
    this.getList().setDataProvider(this.getItems(), { sort: (a, b) => this.getTime(b) - this.getTime(a) });
    this.ui('notice')!.setVisible(false);
    this.getScroll().returnToTop();
    return this.loadFrom(0);
  }

  /** Goes on with the last visit: its reader finds his place again. Answers whether there is anything to go on with. */
  reopen(): boolean {
    if (!this.getItems().getLength()) return false;
    this.m_isAtEnd = false;
    this.getList().invalidateData();
    return true;
  }

  /** Takes the rows off the page, until the list is loaded anew. */
  clear(): void {
    this.m_wait.end();
    this.m_isAtEnd = true;
    this.getList().setDataProvider(undefined);
    this.ui('notice')!.setVisible(false);
  }

  protected getList(): List<T> {
    return this.ui<List<T>>('list')!;
  }

  private loadMoreAtEnd(): void {
    const scroll = this.getScroll();
    const count = this.getLoadedCount();
    // The end of rows that are still being added is none.
    const isBusy = this.m_wait.getIsOn() || !this.getList().isComplete();
    const isDone = this.m_isAtEnd || count >= this.getCounts().limit;
    if (isBusy || isDone || scroll.getY() !== scroll.getMaxScrollY()) return;
    // A hidden page has nothing to scroll, and would seem to be at its end for ever.
    if (this.getParentPage()?.getVisible()) this.loadFrom(count);
  }

  /** Rows that leave nothing to scroll, as on a large screen, would seem to be all that there are. */
  private fillScreen(): void {
    if (!this.m_isFull) return;
    if (!this.getList().isComplete()) whenDrawn(() => this.fillScreen());
    else if (!this.getScroll().getMaxScrollY()) this.loadMoreAtEnd();
  }

  private loadFrom(offset: number): Load {
    const { count } = this.getCounts();
    const request = this.request(offset, count);
    const load = this.m_wait
      .follow(request)
      .done(() => {
        // Safari scrolls up while all rows are filled anew.
        if (offset) this.getScroll().scrollTo(0, this.m_place);
        this.m_isAtEnd = this.getLoadedCount() <= offset;
        this.tellIfEmpty();
        this.m_isFull = this.getLoadedCount() >= offset + count;
        this.callLater(this.fillScreen);
      })
      .fail((...failure) => {
        this.m_isAtEnd ||= !this.m_goesOnAfterFailure;
        this.tellIfEmpty(failure);
      });
    tellLoadFailure(this, load);
    return request;
  }

  private tellIfEmpty(failure?: RequestFailure): void {
    if (!this.getItems().getLength()) this.ui<Notice>('notice')!.tell(failure);
  }

  private getScroll(): Scroll {
    return this.ui<Scroll>('scroll')!;
  }
}
