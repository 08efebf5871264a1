import { Log } from '#core/debug/Log';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { ConnectionStatusCallback } from '#core/net/bluetooth/le/ConnectionItem';
import { ConnectionStatuses } from '#core/net/bluetooth/le/ConnectionStatuses';
import { notify } from '#platform/localNotification';
import type { IR7Connector } from './IR7Connector';
import { R7C_States } from './R7C_States';

const { CONNECTED, DISCONNECTED } = ConnectionStatuses;

/** Tells the phone's user when the link to his tracker comes and goes. */
export function tellOfLink(connector: IR7Connector): void {
  const onStatusChanged: ConnectionStatusCallback = (status, address, oldStatus) => {
    const device = connector.getSelectedDevice();
    const isNews = status === CONNECTED || (status === DISCONNECTED && oldStatus === CONNECTED);
    if (!isNews || device?.macAddressOrUuiD !== address) return;
    notify(device.name ?? '', status).catch((error) => Log.error(`schedule error: ${error}`, 'R7'));
  };
  // Not before then is it clear under which address the phone finds the tracker.
  WatchHelper.addWatch('getState', connector, () => {
    const address = connector.getSelectedDevice()?.macAddressOrUuiD;
    if (connector.getState() !== R7C_States.CONNECTING || !address) return;
    connector.getBluetooth().addCBConnectionStatusChanged(address, onStatusChanged);
  });
}
