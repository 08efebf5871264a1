import { Deferred, type Outcome } from '#core/base/Deferred';
import type { Device } from '#core/net/bluetooth/le/Device';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { readJson } from '#core/utils/readJson';
import { NAME_PREFIX } from '#platform/bluetooth';
import { CommandHelper } from './CommandHelper';

const FIELDS = ['macAddressOrUuiD', 'calculatedMacAddress', 'name', 'imei', 'authKey'] as const;

/** The tracker that the R7 link works with. */
export class R7Device {
  static {
    Classes.createClass(R7Device, 'core.devices.pod.R7Device');
  }

  /** What the phone connects by. */
  macAddressOrUuiD: string | null = null;
  calculatedMacAddress: string | null = null;
  /** Under which the tracker advertises itself. */
  name: string | null = null;
  imei: string | null = null;
  /** The tracker's secret key, in hexadecimal: never to be shown or logged. */
  authKey: string | null = null;

  private m_found = new Deferred<[], never>();

  /** Reads what `saveToString` has written; null for anything else. */
  static loadFrom(text: string | null): R7Device | null {
    const saved = readJson<Partial<R7Device>>(text);
    if (!saved) return null;
    const device = new R7Device();
    for (const name of FIELDS) device[name] = saved[name] ?? null;
    return device;
  }

  /** Takes over the vehicle's tracker, whose name and address follow from its IMEI. */
  updateFromTracker(tracker: Pick<ITracker, 'getImei' | 'getAuthKey'>): void {
    this.imei = tracker.getImei();
    this.authKey = tracker.getAuthKey() || null;
    this.deriveName();
    this.macAddressOrUuiD = this.calculatedMacAddress;
    this.m_found.resolve();
  }

  updateFromBluetoothDevice({ address, name }: Pick<Device, 'address' | 'name'>): void {
    this.macAddressOrUuiD = address;
    this.calculatedMacAddress = address;
    this.name = name;
    this.m_found.resolve();
  }

  /** Takes over the IMEI that a tracker advertises, with what follows from it. The lowest byte comes first. */
  parseAdvertisement(bytes: readonly number[] | null): void {
    if (!bytes?.length) return;
    this.imei = String(BigInt(`0x${CommandHelper.arrayToHexStr([...bytes].reverse())}`));
    this.deriveName();
  }

  /** Resolved as soon as the device has an address. */
  whenMacAddressOrUuiD(): Outcome<[], never> {
    if (this.macAddressOrUuiD) this.m_found.resolve();
    return this.m_found.promise();
  }

  /** With the secret key: only for protected storage. */
  saveToString(): string {
    return JSON.stringify(this, [...FIELDS]);
  }

  toString(): string {
    return JSON.stringify(
      this,
      FIELDS.filter((name) => name !== 'authKey'),
    );
  }

  private deriveName(): void {
    if (!this.imei) return;
    const digits = BigInt(this.imei).toString(16).toUpperCase();
    const pairs = digits.padStart(digits.length + (digits.length % 2), '0').match(/../g)!;
    this.calculatedMacAddress = pairs.join(':');
    this.name = NAME_PREFIX + pairs.join('');
  }
}
