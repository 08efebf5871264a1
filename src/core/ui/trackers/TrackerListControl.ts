import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IImageTileset } from '#core/resources/IImageTileset';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/more/Notice';

/** A list of what the service tells of one tracker, and can be asked for again. */
export abstract class TrackerListControl<T> extends BaseUIControl {
  static {
    Classes.createClass(TrackerListControl, 'core.ui.TrackerListControl');
  }

  private m_tracker: ITracker | null = null;
  private m_filter?: (item: T) => boolean = undefined;
  private m_items?: readonly T[] = undefined;
  /** The latest load; several of them may share one request. */
  private m_load?: object = undefined;

  override onCreated(): void {
    super.onCreated();
    for (const id of ['reloadButton', 'retryButton']) {
      this.ui(id)?.on('vclick', () => void (this.m_tracker && this.load()));
    }
  }

  /** Who has left the page is not told of a load that fails. */
  override notifyParentHide(): void {
    super.notifyParentHide();
    this.m_load = undefined;
  }

  /** There has to be a tracker. */
  abstract load(): Outcome<unknown[], RequestFailure> | undefined;

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  /** Another tracker empties the list, until it is loaded. */
  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.clear();
  }

  /** Lists only some of the items; without a filter, all. */
  setFilter(filter?: (item: T) => boolean): void {
    this.m_filter = filter;
    if (this.m_items) this.show(this.m_items);
  }

  protected clear(): void {
    this.m_items = undefined;
    this.m_load = undefined;
    this.setItems();
    this.ui('notice')?.setVisible(false);
  }

  protected getList(): List<T> {
    return this.ui<List<T>>('list')!;
  }

  protected setItems(items?: readonly T[]): void {
    this.getList().setDataProvider(items);
    this.getList().setVisible(Boolean(items?.length));
  }

  protected show(items: readonly T[]): void {
    const shown = this.m_filter ? items.filter(this.m_filter) : items;
    this.m_items = items;
    this.setItems(shown);
    this.invalidateNotice(!shown.length);
  }

  protected tellFailure(failure: RequestFailure): void {
    appDomain.app.getUIManager().alertHttpError(...failure);
  }

  /** Shows what a request brings, unless there was a later one, or the tracker is another by then. */
  protected showLater<D extends unknown[]>(
    request: Outcome<D, RequestFailure>,
    getItems: (...answer: NoInfer<D>) => readonly T[],
  ): Outcome<D, RequestFailure> {
    const load = {};
    this.m_load = load;
    this.showSpinner();
    return request
      .always(() => this.hideSpinner())
      .done((...answer) => {
        if (load === this.m_load) this.show(getItems(...answer));
      })
      .fail((...failure) => {
        if (load !== this.m_load) return;
        this.invalidateNotice(!this.m_items?.length, true);
        this.tellFailure(failure);
      });
  }

  private invalidateNotice(isEmpty: boolean, isFailed = false): void {
    const notice = this.ui<Notice>('notice');
    if (isEmpty) notice?.tell(isFailed);
    else notice?.setVisible(false);
  }
}

/** The icon of a row, which the font of icons has. */
export const getIconCss = (icons: IImageTileset | undefined): string =>
  `halvern-ListRow-Icon halvern-${icons?.faIcon?.style ?? 'gear'}-Icon`;
