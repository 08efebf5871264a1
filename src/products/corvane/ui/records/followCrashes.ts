import { CrashEvents } from '#core/crash/CrashEvents';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';

/** Tells how many crashes wait for the driver's answer, until it is stopped. */
export function followCrashes(tracker: ITracker, tell: (news?: string) => void): () => void {
  const manager = appDomain.app.getCrashManager();
  const tellCount = () => {
    const count = manager.getCountUnreadMessages();
    tell(count ? String(count) : undefined);
  };
  manager.setTracker(tracker);
  manager.on(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, tellCount);
  manager.startAutoReloadUnconfirmed();
  tellCount();
  return () => {
    manager.off(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, tellCount);
    manager.stopAutoReloadUnconfirmed();
  };
}
