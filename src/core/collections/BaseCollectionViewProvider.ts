import { CallbackList } from '#core/base/CallbackList';
import { Classes } from '#core/system/Classes';
import type { ICollectionView, ItemFilter, ItemSort } from './ICollectionView';
import type { ICollectionViewProvider, ViewListener } from './ICollectionViewProvider';

/** Moves the sorts and filters of its clients to each new view; a derived class calls `fire` with that. */
export class BaseCollectionViewProvider<T = unknown> implements ICollectionViewProvider<T> {
  static {
    Classes.createClass(BaseCollectionViewProvider, 'core.collections.BaseCollectionViewProvider');
  }

  private m_vpDataView?: ICollectionView<T>;
  private readonly m_vpcbViewChange = new CallbackList<[view: ICollectionView<T> | undefined]>();
  private readonly m_sorts = new Set<ItemSort<T>>();
  private readonly m_filters = new Set<ItemFilter<T>>();

  getCollectionView(): ICollectionView<T> | undefined {
    return this.m_vpDataView;
  }

  onCBNewCollectionView(listener: ViewListener<T>): boolean {
    return this.m_vpcbViewChange.addOnce(listener);
  }

  offCBNewCollectionView(listener: ViewListener<T>): boolean {
    return this.m_vpcbViewChange.remove(listener);
  }

  addSort(sort: ItemSort<T>): void {
    if (this.m_sorts.has(sort)) return;
    this.m_sorts.add(sort);
    this.m_vpDataView?.addSort(sort);
  }

  removeSort(sort: ItemSort<T>): void {
    if (this.m_sorts.delete(sort)) this.m_vpDataView?.removeSort(sort);
  }

  addFilter(filter: ItemFilter<T>): void {
    if (this.m_filters.has(filter)) return;
    this.m_filters.add(filter);
    this.m_vpDataView?.addFilter(filter);
  }

  removeFilter(filter: ItemFilter<T>): void {
    if (this.m_filters.delete(filter)) this.m_vpDataView?.removeFilter(filter);
  }

  /** Puts a new view, or none, in the place of the old one, which stays the derived class's to dispose. */
  protected fire(view?: ICollectionView<T>): void {
    this.updateView(true);
    this.m_vpDataView = view;
    this.updateView(false);
    this.m_vpcbViewChange.fire(view);
  }

  private updateView(remove: boolean): void {
    const view = this.m_vpDataView;
    if (!view) return;
    view.blockAutoRefresh();
    for (const sort of this.m_sorts) {
      if (remove) view.removeSort(sort);
      else view.addSort(sort);
    }
    for (const filter of this.m_filters) {
      if (remove) view.removeFilter(filter);
      else view.addFilter(filter);
    }
    view.unblockAutoRefresh();
  }
}
