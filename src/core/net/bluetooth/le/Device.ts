import { Classes } from '#core/system/Classes';

/** A device that a scan has found. */
export class Device {
  static {
    Classes.createClass(Device, 'core.net.bluetooth.le.Device');
  }

  private m_services: readonly string[] | null = null;

  constructor(
    /** What the phone connects by. */
    readonly address: string,
    /** Under which the device advertises itself. */
    readonly name: string,
    /** How strong its signal was when it was found. */
    readonly rssi = 0,
    readonly advertisement: readonly number[] | null = null,
  ) {}

  getUUID(): string {
    return this.name;
  }

  getServices(): readonly string[] | null {
    return this.m_services;
  }

  setServices(services: readonly string[] | null): void {
    this.m_services = services;
  }

  servicesToString(): string {
    return this.m_services ? JSON.stringify(this.m_services) : '';
  }
}
