import type { Outcome } from '#core/base/Deferred';
import type { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import { isCancelled } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { Task } from '#core/utils/Task';
import { BaseCrashManager } from './BaseCrashManager';
import { CrashCrm } from './CrashCrm';
import { CrashEvents } from './CrashEvents';
import type { CrashInfo } from './CrashInfo';

const DRIVER = 'Driver';

/** The crashes of all vehicles of the driver, and how many of them wait for his answer. */
export class CrashCrmManager extends BaseCrashManager<CrashCrm> {
  static {
    Classes.createClass(CrashCrmManager, 'core.crash.CrashCrmManager');
  }

  static readonly CRASH_OPTIONS = { unconfirmedReloadTimeout: 3 * 60 * 1000 };

  static {
    Consts.copyTo(CrashCrmManager);
  }

  private m_tracker: ITracker | null = null;
  private m_unconfirmedCount?: number;
  /** The user has been told of the failure that lasts, or has left. */
  private m_isQuiet = false;
  private readonly m_unconfirmedTask = new Task({
    func: () => this.doLoadUnconfirmed(),
    timeout: CrashCrmManager.CRASH_OPTIONS.unconfirmedReloadTimeout,
  });

  override release(): void {
    super.release();
    this.stopAutoReloadUnconfirmed();
  }

  getCrashes(): HashTableCollection<CrashCrm> {
    return this.ensureCollectionCreated(DRIVER);
  }

  load(): Outcome<[], RequestFailure> {
    return this.loadList(DRIVER, {}, { dataType: 'json' });
  }

  addCrash(info: CrashInfo): Outcome<[], RequestFailure> {
    return this.add(info, appDomain.app.getTracker()?.getProfileId());
  }

  updateCrash(info: CrashInfo): Outcome<unknown[], RequestFailure> {
    return this.update(info, info.contractid);
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.reset();
  }

  /** How many crashes the driver has not confirmed; undefined until it is known. */
  getCountUnreadMessages(): number | undefined {
    return this.m_unconfirmedCount;
  }

  reset(): void {
    this.m_unconfirmedCount = undefined;
  }

  loadUnconfirmed(): Outcome | undefined {
    this.m_isQuiet = false;
    return this.m_unconfirmedTask.callNow();
  }

  startAutoReloadUnconfirmed(): void {
    this.m_unconfirmedTask.start();
    this.loadUnconfirmed();
  }

  stopAutoReloadUnconfirmed(): void {
    this.m_unconfirmedTask.stop();
    this.m_isQuiet = true;
  }

  private doLoadUnconfirmed(): Outcome<[], []> {
    return this.askService<{ count: string }>(urls.DRIVER_UNCONFIRMED_CRASHES_COUNT).then(
      ({ count }) => {
        this.m_isQuiet = false;
        this.m_unconfirmedCount = Number(count);
        this.trigger(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, this.m_unconfirmedCount);
      },
      (...failure) => {
        if (this.m_isQuiet || isCancelled(failure)) return;
        this.m_isQuiet = true;
        appDomain.app.getUIManager().alert(Strings.get('SOMETHING_WENT_WRONG'), Strings.get('ERROR'));
      },
    );
  }

  protected override getStorageTag(): string {
    return 'CrashCrmManager';
  }

  protected override makeCrash(): CrashCrm {
    return new CrashCrm();
  }
}

export type ICrashCrmManager = CrashCrmManager;
