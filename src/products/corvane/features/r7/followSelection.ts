import { ApplicationEvent } from '#core/application/IApplication';
import { R7Device } from '#core/devices/pod/R7Device';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';
import { TrackerBlockTypeCodeName } from '#core/trackers/TrackerBlockTypeCodeName';

const { app } = appDomain;

export const isR7 = (tracker: ITracker | null): tracker is ITracker =>
  tracker !== null && TrackerBlockTypeCodeName.isTrackerR7(tracker);

/** Of the R7 that was selected last. */
let lastImei = '';

/** The connector works with the R7 of the selected vehicle. */
function selectDevice(): void {
  const tracker = app.getTracker();
  const connector = app.getR7Connector();
  if (isR7(tracker)) lastImei = tracker.getImei();
  connector.setSelectedDevice(isR7(tracker) ? findDevice(tracker, connector.getSelectedDevice()) : null);
}

/** The same tracker keeps its record, and so its link, when the account is loaded again. */
function findDevice(tracker: ITracker, selected: R7Device | null): R7Device {
  if (selected?.imei === tracker.getImei()) {
    selected.authKey = tracker.getAuthKey() || null;
    return selected;
  }
  const device = new R7Device();
  device.updateFromTracker(tracker);
  return device;
}

/** Who does not have the tracker that somebody has switched the link on for did not ask for a link. */
function forgetForeignLink(): void {
  const imei = lastImei;
  const trackers = app.getTrackerManager();
  trackers.checkLoaded().done(() => {
    if (!trackers.getTrackers().getItem(imei)) app.getR7Connector().service_stop();
  });
}

/** From now on the connector works with whichever R7 is selected. */
export function followSelection(): void {
  // The report tells of whatever its user did.
  app.on(ApplicationEvent.APP_EXIT, () => app.getR7Connector().eraseLog());
  app.on(ApplicationEvent.APP_CHANGE_USER, forgetForeignLink);
  app.on(ApplicationEvent.TRACKER_CHANGED, selectDevice);
  selectDevice();
}
