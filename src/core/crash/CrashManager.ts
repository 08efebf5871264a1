import type { Outcome } from '#core/base/Deferred';
import type { HashTableCollection } from '#core/collections/HashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseCrashManager } from './BaseCrashManager';
import { Crash } from './Crash';
import type { CrashInfo } from './CrashInfo';

/** The crashes of each vehicle. */
export class CrashManager extends BaseCrashManager<Crash> {
  static {
    Classes.createClass(CrashManager, 'core.crash.CrashManager');
  }

  getCrashes(tracker: ITracker): HashTableCollection<Crash> {
    return this.ensureCollectionCreated(tracker.getImei());
  }

  load(tracker: ITracker): Outcome<[], RequestFailure> {
    return this.loadList(tracker.getImei(), { contractid: tracker.getProfileId() });
  }

  addCrash(info: CrashInfo, tracker: ITracker): Outcome<[], RequestFailure> {
    return this.add(info, tracker.getProfileId());
  }

  updateCrash(info: CrashInfo, tracker: ITracker): Outcome<unknown[], RequestFailure> {
    return this.update(info, tracker.getProfileId());
  }

  protected override getStorageTag(): string {
    return 'CrashManager';
  }

  protected override makeCrash(): Crash {
    return new Crash();
  }
}

export type ICrashManager = CrashManager;
