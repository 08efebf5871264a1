import type { Device } from '#core/net/bluetooth/le/Device';
import { R7Device } from './R7Device';

/** A vehicle's tracker with its key, as it is reached at the device that an engineer has chosen. */
export function copyDevice(own: R7Device | null, chosen: Device): R7Device {
  const device = R7Device.loadFrom(own?.saveToString() ?? null) ?? new R7Device();
  device.updateFromBluetoothDevice(chosen);
  return device;
}
