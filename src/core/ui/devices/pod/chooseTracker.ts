import type { LinkOutcome } from '#core/devices/pod/Errors';
import { appDomain } from '#core/system/appDomain';

/** Lets the phone's user show his browser the tracker, within his tap. */
export function chooseTracker(): LinkOutcome {
  const bluetooth = appDomain.app.getR7Bluetooth();
  return bluetooth.startScan().progress(() => bluetooth.stopScan());
}
