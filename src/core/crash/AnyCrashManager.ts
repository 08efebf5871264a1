import type { Outcome } from '#core/base/Deferred';
import type { HashTableCollection } from '#core/collections/HashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { Crash } from './Crash';
import type { CrashCrm } from './CrashCrm';
import { CrashCrmManager } from './CrashCrmManager';
import type { CrashInfo } from './CrashInfo';
import { CrashManager } from './CrashManager';

/** The crashes of the tracker that a call names; without one, those of all vehicles. */
export class AnyCrashManager extends CrashCrmManager {
  static {
    Classes.createClass(AnyCrashManager, 'core.crash.AnyCrashManager');
  }

  private readonly m_ofTrackers = new CrashManager();

  override release(): void {
    super.release();
    this.m_ofTrackers.release();
  }

  override getCrashes(): HashTableCollection<CrashCrm>;
  override getCrashes(tracker: ITracker | null): HashTableCollection<Crash>;
  override getCrashes(tracker?: ITracker | null) {
    return tracker ? this.m_ofTrackers.getCrashes(tracker) : super.getCrashes();
  }

  override load(tracker?: ITracker | null): Outcome<[], RequestFailure> {
    return tracker ? this.m_ofTrackers.load(tracker) : super.load();
  }

  override addCrash(info: CrashInfo, tracker?: ITracker | null): Outcome<[], RequestFailure> {
    if (!tracker) return super.addCrash(info);
    const { m_ofTrackers: manager } = this;
    return manager.addCrash(info, tracker).done(() => this.setActiveCrash(manager.getActiveCrash()));
  }

  override updateCrash(info: CrashInfo, tracker?: ITracker | null): Outcome<unknown[], RequestFailure> {
    return tracker ? this.m_ofTrackers.updateCrash(info, tracker) : super.updateCrash(info);
  }
}
