import type { Device } from '#core/net/bluetooth/le/Device';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import type { List } from '#core/ui/common/List';

/** Lets the user choose among the devices that the last search has found. */
export function listDevices(list: List<Device>, bluetooth: IBluetooth): void {
  list.setRenderer(({ name }, $row) => void $row.find('#name').text(name));
  list.setDataProvider(bluetooth.getLastScannedDevices());
}
