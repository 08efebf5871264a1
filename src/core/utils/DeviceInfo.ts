import { Classes } from '#core/system/Classes';
import { getDevice } from '#platform/device';
import type { IDeviceInfo } from './IDeviceInfo';

/** Which phone this is, read once. */
export class DeviceInfo implements IDeviceInfo {
  static {
    Classes.createClass(DeviceInfo, 'core.utils.DeviceInfo');
  }

  readonly imei: string;
  readonly name: string;
  readonly osVersion: string;

  constructor() {
    const { uniqueId, name, osVersion } = getDevice();
    this.imei = uniqueId;
    this.name = name;
    this.osVersion = osVersion;
  }

  /** The first two parts of the Android version as a number (4.4 of 4.4.2); false on other phones. */
  static getAndroidVersion(userAgent = getDevice().userAgent): number | false {
    const version = /android\s([\d.]+)/i.exec(userAgent)?.[1];
    return Number.parseFloat(version ?? '') || false;
  }
}
