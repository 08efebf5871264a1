import type { IR7Connector } from '#core/devices/pod/IR7Connector';

/** Lets the phone's user show his browser the tracker, within his tap, and links to it. */
export function chooseTracker(connector: IR7Connector): void {
  const bluetooth = connector.getBluetooth();
  bluetooth
    .startScan()
    .progress(() => bluetooth.stopScan())
    .done(() => connector.start());
}
