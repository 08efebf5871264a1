import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { hvAjax, type RequestData, type RequestOptions } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import { Crash, type CrashEntry } from './Crash';
import type { CrashInfo } from './CrashInfo';

interface CrashesReply {
  crashes?: { crash?: Listed<CrashEntry> } | '';
}

/** A crash, or the id of one that was just reported. */
type ActiveCrash = Crash | string | number;

/** Lists of crashes, by what they are about, and the reports that the driver writes. */
export abstract class BaseCrashManager<C extends Crash> extends OwnedManager {
  static {
    Classes.createClass(BaseCrashManager, 'core.crash.BaseCrashManager');
  }

  private readonly m_lists = new HashTableCollection<HashTableCollection<C>>();
  private readonly m_storage = LocalStorage.createTaggedStorage(this.getStorageTag());
  private m_activeCrash?: ActiveCrash;

  /** Another user sees none of them, wherever they are listed. */
  override release(): void {
    super.release();
    for (const list of this.m_lists.toArray()) list.removeAllItems();
  }

  protected abstract getStorageTag(): string;

  protected abstract makeCrash(): C;

  getActiveCrash(): ActiveCrash | undefined {
    return this.m_activeCrash;
  }

  setActiveCrash(crash: ActiveCrash | undefined): void {
    this.m_activeCrash = crash;
  }

  loadActiveCrash(): ActiveCrash | undefined {
    return this.m_activeCrash;
  }

  /** The id of a crash alone is not worth keeping. */
  saveActiveCrash(): void {
    const crash = this.m_activeCrash;
    const userId = appDomain.app.getUser().getId();
    const text = crash instanceof Crash ? JSON.stringify({ ...crash.getRaw(), userId }) : '';
    this.m_storage.setItem('activeCrash', text);
  }

  protected ensureCollectionCreated(key: string): HashTableCollection<C> {
    return getOrAdd(this.m_lists, key, () => new HashTableCollection());
  }

  protected loadList(
    key: string,
    fields?: RequestData,
    options?: RequestOptions,
  ): Outcome<[], RequestFailure> {
    const request = this.askService<CrashesReply>(urls.TRACKER_CRASH_GET_URL, fields, options);
    return request.then((reply) => this.onLoaded(key, reply));
  }

  /** A list that a reply does not bring stays as it was. */
  private onLoaded(key: string, { crashes }: CrashesReply): void {
    const entries = toList(crashes ? crashes.crash : undefined);
    if (!entries.length) return;
    updateRecords(this.ensureCollectionCreated(key), entries, {
      getKey: ({ crashlogid }) => String(crashlogid),
      make: () => this.makeCrash(),
    });
  }

  protected add(info: CrashInfo, contractid: CrashInfo['contractid']): Outcome<[], RequestFailure> {
    const data = describe(info, contractid);
    const request = hvAjax<{ crashid: string }>(urls.TRACKER_CRASH_ADD_URL, { data });
    return this.whileInUse(request).then(({ crashid }) => this.setActiveCrash(crashid));
  }

  protected update(info: CrashInfo, contractid: CrashInfo['contractid']): Outcome<unknown[], RequestFailure> {
    const data = { ...describe(info, contractid), crashlogid: info.crashlogid };
    return this.whileInUse(hvAjax(urls.TRACKER_CRASH_UPDATE_URL, { data }));
  }
}

const describe = (
  { latitude, longitude, address, eventdate, description }: CrashInfo,
  contractid: CrashInfo['contractid'],
) => ({
  sessionId: appDomain.app.getUser().getSessionId(),
  contractid,
  latitude,
  longitude,
  address,
  eventdate,
  description,
});
