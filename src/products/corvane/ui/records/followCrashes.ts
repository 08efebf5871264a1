import type { ModelListener } from '#core/base/Observable';
import { CrashEvents } from '#core/crash/CrashEvents';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';

/** Tells how many crashes wait for the driver's answer, until it is stopped. */
export function followCrashes(tracker: ITracker, tell: (news?: string) => void): () => void {
  const manager = appDomain.app.getCrashManager();
  const onCount: ModelListener<number> = (_, count) => tell(count ? String(count) : undefined);
  manager.setTracker(tracker);
  manager.on(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, onCount);
  manager.startAutoReloadUnconfirmed();
  return () => {
    manager.off(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, onCount);
    manager.stopAutoReloadUnconfirmed();
  };
}
