import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { watchFor } from '#core/collections/watchFor';
import type { IManager } from '#core/managers/IManager';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/Notice';
import { Wait } from '#core/ui/common/Wait';
import { StringUtils } from '#core/utils/StringUtils';

interface Named {
  getName(): string;
  /** Whether the server doesn't know it yet. */
  isTemporary?(): boolean;
}

interface ObjectManager<T> extends IManager<IHashTableCollection<T>> {
  checkLoaded(): Outcome<[]>;
  /** Those of the account come with it, and can't be asked for alone. */
  load?(): Outcome<[], RequestFailure>;
}

/**
 * The records of one manager of the present user, by their names: `data-manager-name="ZoneManager"`. The markup in it
 * has their "list" and, where they may come late or be missing, a "spinner" and a "notice".
 */
export class ObjectListControl<T extends Named = Named> extends BaseUIControl {
  static {
    Classes.createClass(ObjectListControl, 'core.ui.ObjectListControl');
  }

  protected m_managerName = '';
  private m_manager?: ObjectManager<T>;
  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((record, $row) => void $row.find('#name').text(record.getName()));
    list.addItemsWatch(['getName']);
    this.ui('retryButton')?.on('vclick', () => this.load());
  }

  /** A renewed sign-in may have brought another manager since the last visit. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    this.takeManager();
  }

  override remove(): void {
    this.m_wait.end();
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

  /** None as long as nobody has seen the list. */
  getManager(): ObjectManager<T> | undefined {
    return this.m_manager;
  }

  private takeManager(): void {
    if (!this.m_managerName) return;
    const getters = appDomain.app as unknown as Record<string, () => ObjectManager<T>>;
    const manager = getters[`get${this.m_managerName}`]!();
    if (manager === this.m_manager) return;
    this.m_manager = manager;
    this.load();
  }

  private load(): void {
    const [manager, notice] = [this.m_manager!, this.ui<Notice>('notice')];
    this.getList().setDataProvider(undefined);
    notice?.setVisible(false);
    this.m_wait.follow(manager.checkLoaded()).done(() => {
      this.getList().setDataProvider(manager.getCollection(), { sort, filters: [isSaved] });
      if (!manager.getCollection().getLength()) notice?.tell();
    });
    if (!this.m_wait.getIsOn()) return;
    // The first load may have failed.
    manager.load?.().fail((...failure) => {
      this.m_wait.end();
      notice?.tell(failure);
    });
  }
}

/** Nothing can be said of what is still being drawn; once it is saved, it comes into the collection anew. */
const isSaved = (record: Named): boolean => !record.isTemporary?.();

const sort = watchFor<Named>(['getName'], (a: Named, b: Named) =>
  StringUtils.compareNoCase(a.getName(), b.getName()),
);

export type IObjectListControl = ObjectListControl;
