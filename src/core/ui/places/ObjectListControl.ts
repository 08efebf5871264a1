import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { watchFor } from '#core/collections/watchFor';
import type { IManager } from '#core/managers/IManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { StringUtils } from '#core/utils/StringUtils';

interface Named {
  getName(): string;
  /** Whether the server doesn't know it yet. */
  isTemporary?(): boolean;
}

interface ObjectManager<T> extends IManager<IHashTableCollection<T>> {
  checkLoaded(): Outcome<[]>;
}

/** The records of one manager of the present user, by their names: `data-manager-name="ZoneManager"`. */
export class ObjectListControl<T extends Named = Named> extends BaseUIControl {
  static {
    Classes.createClass(ObjectListControl, 'core.ui.ObjectListControl');
  }

  protected m_managerName = '';
  private m_manager?: ObjectManager<T>;

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((record, $row) => void $row.find('#name').text(record.getName()));
    list.addItemsWatch(['getName']);
  }

  /** A renewed sign-in may have brought another manager since the last visit. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    this.takeManager();
  }

  override remove(): void {
    this.m_manager = undefined;
    super.remove();
  }

  getManagerName(): string {
    return this.m_managerName;
  }

  setManagerName(name: string): void {
    this.m_managerName = name;
    this.takeManager();
  }

  /** Its holder may draw the rows in his own way, and reads here what is selected. */
  getList(): List<T> {
    return this.ui<List<T>>('list')!;
  }

  private takeManager(): void {
    if (!this.m_managerName) return;
    const getters = appDomain.app as unknown as Record<string, () => ObjectManager<T>>;
    const manager = getters[`get${this.m_managerName}`]!();
    if (manager === this.m_manager) return;
    this.m_manager = manager;
    this.getList().setDataProvider(undefined);
    manager.checkLoaded().done(() => {
      if (manager === this.m_manager)
        this.getList().setDataProvider(manager.getCollection(), { sort, filters: [isSaved] });
    });
  }
}

/** Nothing can be said of what is still being drawn; once it is saved, it comes into the collection anew. */
const isSaved = (record: Named): boolean => !record.isTemporary?.();

const sort = watchFor<Named>(['getName'], (a: Named, b: Named) =>
  StringUtils.compareNoCase(a.getName(), b.getName()),
);

export type IObjectListControl = ObjectListControl;
