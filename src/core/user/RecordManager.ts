import { type Outcome, relay, resolved } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { CallDesc } from '#core/helpers/CallDesc';
import { type Watched, WatchHelper } from '#core/helpers/WatchHelper';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { whenDrawn } from '#platform/whenDrawn';
import { AwaitedManager } from './AwaitedManager';
import { UserEvent } from './events/UserEvent';
import type { IUser } from './IUser';

/** What a user makes himself and keeps with the service. */
interface UserRecord<E> {
  getId(): string;
  loadFromData(entry: E): void;
}

/**
 * Records that a user makes, changes and deletes, by their ids. Whoever loads them again keeps the same objects
 * with what the service tells of them now.
 */
export abstract class RecordManager<
  R extends UserRecord<E>,
  E extends { id: string },
> extends AwaitedManager {
  static {
    Classes.createClass(RecordManager, 'core.user.RecordManager');
  }

  /** The service without which the user's tariff holds no such records. */
  protected readonly m_serviceId?: string;
  protected m_user!: IUser;
  protected m_autoLoad = true;
  protected readonly m_records = new HashTableCollection<R>();
  private m_loading?: Outcome<[], RequestFailure>;
  /** How often a record was saved or deleted. */
  private m_changes = 0;
  /** Whether the tariff held no such records when they were asked for. */
  private m_isLeftOut = false;
  private readonly m_onAccount = () => {
    if (this.m_isLeftOut) this.load();
  };
  private readonly m_onSaved = ({ target }: CallDesc) => this.onSaved(target as R);

  override release(): void {
    super.release();
    this.m_user.off(UserEvent.UPDATED, this.m_onAccount);
  }

  getCollection(): HashTableCollection<R> {
    return this.m_records;
  }

  override setParams(params: { user: IUser; autoLoad?: boolean }): void {
    Classes.addMembers(this, params);
    if (this.m_dfdCreated.state() === 'resolved') return;
    this.m_dfdCreated.resolve();
    this.m_user.on(UserEvent.UPDATED, this.m_onAccount);
    if (this.m_autoLoad) this.m_user.checkLoaded().done(() => this.load());
  }

  getAutoLoad(): boolean {
    return this.m_autoLoad;
  }

  setAutoLoad(autoLoad: boolean): void {
    this.m_autoLoad = autoLoad;
  }

  /** Whether the user's tariff holds such records. */
  getIsOffered(): boolean {
    const { app } = appDomain;
    const id = this.m_serviceId;
    return !id || Boolean(app.getRateManager().getEnabledService(app.getUser(), id));
  }

  /** Joins a load that is under way. */
  load(): Outcome<[], RequestFailure> {
    if (this.m_loading?.state() !== 'pending') this.m_loading = this.doLoad();
    return this.m_loading;
  }

  protected abstract requestEntries(): Outcome<[E[]], RequestFailure>;
  /** None for an entry that the application can't show. */
  protected abstract createFromEntry(entry: E): R | null;

  /** Whether a record stays that the service doesn't name. */
  protected isKept(_record: R): boolean {
    return false;
  }

  /** Tells the manager of each save: the setter behind this getter is called by nobody but the record's editor. */
  protected followSaves(getter: Watched<R>, record: R): void {
    WatchHelper.addWatch(getter, record, this.m_onSaved);
  }

  /** Follows a request that deletes a record. */
  protected whileDeleting(
    request: Outcome<unknown[], RequestFailure>,
    id: string,
  ): Outcome<[], RequestFailure> {
    return this.whileInUse(request).then(() => {
      this.m_changes++;
      this.m_records.removeItem(id);
    });
  }

  private doLoad(): Outcome<[], RequestFailure> {
    this.m_isLeftOut = !this.getIsOffered();
    if (this.m_isLeftOut) {
      this.m_dfdLoaded.resolve();
      return resolved();
    }
    const changes = this.m_changes;
    // A slow phone takes its time to draw them.
    const answer = relay(this.requestEntries(), whenDrawn);
    return this.whileInUse(answer).then((entries): Outcome<[], RequestFailure> => {
      // It would undo what was saved or deleted since it was asked for.
      if (changes !== this.m_changes) return this.doLoad();
      this.update(entries);
      return resolved();
    });
  }

  private update(entries: readonly E[]): void {
    changeAtOnce(this.m_records, () => {
      for (const entry of entries) {
        const known = this.m_records.getItem(entry.id);
        const record = known ?? this.createFromEntry(entry);
        record?.loadFromData(entry);
        if (record && !known) this.m_records.addItem(entry.id, record);
      }
      const ids = new Set(entries.map(({ id }) => String(id)));
      this.m_records.filterItems((record, id) => ids.has(id) || this.isKept(record));
      this.m_dfdLoaded.resolve();
    });
  }

  /** The service has taken a record; a new one has got its id there. */
  protected onSaved(record: R): void {
    this.m_changes++;
    if (this.m_records.getItem(record.getId()) === record) return;
    changeAtOnce(this.m_records, () => {
      this.m_records.filterItems((other) => other !== record);
      this.m_records.addItem(record.getId(), record);
    });
  }
}
