import type { ListData } from '#core/collections/CollectionViewHelper';
import type { ICollectionView } from '#core/collections/ICollectionView';
import type { IWatchableCollectionView } from '#core/collections/IWatchableCollectionView';
import type { RowRenderer } from '#core/ui/common/IListRow';
import type { IUIControl } from '#core/ui/common/IUIControl';

/** What the renderer of a group's row gets. */
export interface Group<T = unknown> {
  groupId: string;
  /** All items, those of other groups too. */
  itemsColl: IWatchableCollectionView<T>;
  /** The visible items of the group; the next change of the collection brings a new view. */
  itemCollView: ICollectionView<T>;
}

/** Shows one collection as a list of groups. */
export interface IGroupControl<T = unknown> extends IUIControl {
  /** Without a comparison the groups stand in the order of their ids. */
  setDataProvider(
    provider?: ListData<T>,
    groupIdFunc?: (item: T) => string,
    itemVisibleFunc?: ((item: T) => boolean) | null,
    groupSortFunc?: ((a: Group<T>, b: Group<T>) => number) | null,
  ): void;
  setRenderer(renderer: RowRenderer<Group<T>>): void;
}
