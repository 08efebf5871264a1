import { CollectionView } from '#core/collections/CollectionView';
import type { ListData } from '#core/collections/CollectionViewHelper';
import { CollectionViewHelper } from '#core/collections/CollectionViewHelper';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { ICollectionView } from '#core/collections/ICollectionView';
import type { IWatchableCollectionView } from '#core/collections/IWatchableCollectionView';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { RowRenderer } from '#core/ui/common/ListRow';
import { StringUtils } from '#core/utils/StringUtils';

/** What the renderer of a group's row gets. */
export interface Group<T = unknown> {
  groupId: string;
  /** All items, those of other groups too. */
  itemsColl: IWatchableCollectionView<T>;
  /** The visible items of the group; the next change of the collection brings a new view. */
  itemCollView: ICollectionView<T>;
}

type Data<T> = [
  provider?: ListData<T>,
  groupIdFunc?: (item: T) => string,
  itemVisibleFunc?: ((item: T) => boolean) | null,
  groupSortFunc?: ((a: Group<T>, b: Group<T>) => number) | null,
];

const compareIds = (a: Pick<Group, 'groupId'>, b: Pick<Group, 'groupId'>): number =>
  StringUtils.compareNoCase(a.groupId, b.groupId);

/**
 * Shows one collection as a list of groups, with a row for each group that has something to show. Its
 * markup holds the list "groupList". Each change of the collection makes all groups anew; one that was there before
 * keeps its row.
 */
export class GroupControl<T = unknown> extends BaseUIControl {
  static {
    Classes.createClass(GroupControl, 'core.ui.GroupControl');
  }

  private m_dataColl?: IWatchableCollectionView<T>;
  private m_groupColl = new HashTableCollection<Group<T>>();
  private m_groupIdFunc: Data<T>[1] = undefined;
  private m_itemVisibleFunc: Data<T>[2] = undefined;
  private m_itemSortFunc: Data<T>[3] = undefined;

  override remove(): void {
    super.remove();
    this.m_dataColl?.offCBChange(this.onDataCollListChanged);
    this.releaseGroups();
  }

  /** Without a comparison the groups stand in the order of their ids. */
  setDataProvider(...[provider, groupIdFunc, itemVisibleFunc, groupSortFunc]: Data<T>): void {
    this.m_groupIdFunc = groupIdFunc;
    this.m_itemVisibleFunc = itemVisibleFunc;
    this.m_itemSortFunc = groupSortFunc;
    this.m_dataColl?.offCBChange(this.onDataCollListChanged);
    this.m_dataColl = CollectionViewHelper.createCollection(provider);
    this.m_dataColl.onCBChange(this.onDataCollListChanged);
    this.fill();
  }

  setRenderer(renderer: RowRenderer<Group<T>>): void {
    this.getList().setRenderer(renderer);
  }

  readonly onDataCollListChanged = (): void => this.fill();

  private getList(): List<Group<T>> {
    return this.ui<List<Group<T>>>('groupList')!;
  }

  private fill(): void {
    const items = this.m_dataColl!;
    const groups = new HashTableCollection<Group<T>>();
    items.forEach((item) => {
      const groupId = this.m_groupIdFunc!(item);
      if (groups.getItem(groupId) || !this.isVisible(item)) return;
      const itemCollView = new CollectionView(items);
      itemCollView.addFilter((one) => this.m_groupIdFunc!(one) === groupId && this.isVisible(one));
      groups.addItem(groupId, { groupId, itemsColl: items, itemCollView });
    });
    this.getList().setDataProvider(groups.toArray(true).sort(this.m_itemSortFunc ?? compareIds), {
      getKey: ({ groupId }) => groupId,
    });
    // Until the list had its new rows, the old ones showed these views.
    this.releaseGroups();
    this.m_groupColl = groups;
  }

  private isVisible(item: T): boolean {
    return this.m_itemVisibleFunc?.(item) ?? true;
  }

  private releaseGroups(): void {
    for (const { itemCollView } of this.m_groupColl.toArray()) itemCollView.dispose();
  }
}

export type IGroupControl<T = unknown> = GroupControl<T>;
