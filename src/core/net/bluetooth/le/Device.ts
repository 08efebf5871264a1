import { Classes } from '#core/system/Classes';

/** A device that a scan has found. */
export class Device {
  static {
    Classes.createClass(Device, 'core.net.bluetooth.le.Device');
  }

  constructor(
    /** What the phone connects by. */
    readonly address: string,
    /** Under which the device advertises itself. */
    readonly name: string,
    /** How strong its signal was when it was found. */
    readonly rssi = 0,
    readonly advertisement: readonly number[] | null = null,
  ) {}
}
