import { appDomain } from '#core/system/appDomain';
import { TrackerProfileManager } from '#core/trackers/profiles/TrackerProfileManager';

declare module './IApplication' {
  interface IApplication {
    getTrackerProfileManager(): TrackerProfileManager;
  }
}

/** Managers for products that have pages for them: such a product loads this module behind its entrance. */

const { app } = appDomain;

app.addManagers({
  getTrackerProfileManager: () => {
    const manager = new TrackerProfileManager();
    manager.setParams({ user: app.getUser() });
    return manager;
  },
});
