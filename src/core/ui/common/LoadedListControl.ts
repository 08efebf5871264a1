import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import type { List } from './List';
import type { Notice } from './Notice';
import { Wait } from './Wait';

/** A list of what the service tells, and can be asked for again. */
export abstract class LoadedListControl<T> extends BaseUIControl {
  static {
    Classes.createClass(LoadedListControl, 'core.ui.common.LoadedListControl');
  }

  /** What stands in the place of a list without rows. */
  protected m_noticeId = 'notice';
  /** By what an item is known again, and keeps its row. Were all rows new, Safari would scroll to the top. */
  protected m_getKey?: (item: T) => unknown;
  private m_filter?: (item: T) => boolean;
  private m_items?: readonly T[];
  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    for (const id of ['reloadButton', 'retryButton']) this.ui(id)?.on('vclick', () => this.reload());
  }

  abstract load(): Outcome<unknown[], RequestFailure> | undefined;

  /** Lists only some of the items; without a filter, all. */
  setFilter(filter?: (item: T) => boolean): void {
    this.m_filter = filter;
    if (this.m_items) this.show(this.m_items);
  }

  protected reload(): void {
    this.load();
  }

  protected clear(): void {
    this.m_wait.end();
    this.m_items = undefined;
    this.setItems();
    this.invalidateNotice(false);
  }

  protected getList(): List<T> {
    return this.ui<List<T>>('list')!;
  }

  protected setItems(items?: readonly T[]): void {
    this.getList().setDataProvider(items, { getKey: this.m_getKey });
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

  /** Shows what a request brings, unless there was a later one, or the list was emptied by then. */
  protected showLater<D extends unknown[]>(
    request: Outcome<D, RequestFailure>,
    getItems: (...answer: NoInfer<D>) => readonly T[],
  ): Outcome<D, RequestFailure> {
    this.invalidateNotice(false);
    const load = this.m_wait
      .follow(request)
      .done((...answer) => this.show(getItems(...answer)))
      .fail((...failure) => this.invalidateNotice(!this.m_items?.length, failure));
    // Who has left the page is not told of a load that fails.
    this.whenHere(load).fail((...failure) => this.tellFailure(failure));
    return request;
  }

  private invalidateNotice(isEmpty: boolean, failure?: RequestFailure): void {
    const notice = this.ui<Notice>(this.m_noticeId);
    if (isEmpty) notice?.tell(failure);
    else notice?.setVisible(false);
  }
}
