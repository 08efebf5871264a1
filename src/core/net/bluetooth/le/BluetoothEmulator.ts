import { R7Device } from '#core/devices/pod/R7Device';
import { SimulatedR7, type SimulatedR7Options } from '#core/devices/pod/simulation/SimulatedR7';
import { Classes } from '#core/system/Classes';
import {
  type BluetoothRadio,
  type NearbyDevice,
  type ServiceRecord,
  TAP_REQUIRED,
  TRACKER_SERVICE,
  type ValuePlace,
} from '#platform/bluetooth';
import { after, cancel, type Timer } from '#platform/clock';

/** Until a device is found, or an attempt to connect has ended, in milliseconds. */
const FIND_TIME = 300;
const CONNECT_TIME = 200;

const SERVICE: ServiceRecord = {
  id: TRACKER_SERVICE,
  characteristics: [
    {
      id: 'f000bb01-0451-4000-b000-000000000000',
      properties: { notify: true, write: true },
      descriptors: [],
    },
  ],
};

/** A phone's Bluetooth with trackers in reach, for tests and for who tries the application without one. */
export class BluetoothEmulator implements BluetoothRadio {
  static {
    Classes.createClass(BluetoothEmulator, 'core.net.bluetooth.le.BluetoothEmulator');
  }

  isOn = true;
  /** By address. */
  private readonly m_trackers = new Map<string, SimulatedR7>();
  private readonly m_connected = new Set<string>();
  /** How a connect that waits is given up. */
  private readonly m_waiting = new Map<string, () => void>();
  private m_scanTimer?: Timer;

  /** Which trackers there are is asked at each search. */
  constructor(private readonly m_findTrackers: () => SimulatedR7Options[]) {}

  getTracker(imei: string): SimulatedR7 {
    return this.m_trackers.get(toAddress(imei))!;
  }

  isSupported(): boolean {
    return true;
  }

  async isEnabled(): Promise<boolean> {
    return this.isOn;
  }

  isScanning(): boolean {
    return this.m_scanTimer !== undefined;
  }

  async startScan(onFound: (device: NearbyDevice) => void): Promise<void> {
    for (const tracker of this.m_findTrackers()) {
      const address = toAddress(tracker.imei);
      if (!this.m_trackers.has(address)) this.m_trackers.set(address, new SimulatedR7(tracker));
    }
    this.stopScan();
    this.m_scanTimer = after(FIND_TIME, () => {
      const found = [...this.m_trackers].filter(([, { isInReach }]) => isInReach);
      for (const [address, { imei }] of found) onFound({ address, name: toName(imei), rssi: -60 });
    });
  }

  stopScan(): void {
    cancel(this.m_scanTimer);
    this.m_scanTimer = undefined;
  }

  getConnected(): NearbyDevice[] {
    return [...this.m_connected].map((address) => ({ address, name: toName(this.find(address).imei) }));
  }

  isConnected(address: string): boolean {
    return this.m_connected.has(address);
  }

  async connect(address: string, onDisconnected: () => void): Promise<void> {
    const tracker = this.find(address);
    await new Promise<void>((resolve, reject) => {
      let timer: Timer;
      const attempt = () => {
        timer = after(CONNECT_TIME, tracker.isInReach ? resolve : attempt);
      };
      this.m_waiting.set(address, () => {
        cancel(timer);
        reject(new DOMException('The attempt was given up', 'AbortError'));
      });
      attempt();
    });
    this.m_waiting.delete(address);
    this.m_connected.add(address);
    tracker.connect(() => {
      this.m_connected.delete(address);
      onDisconnected();
    });
  }

  disconnect(address: string): void {
    this.m_waiting.get(address)?.();
    this.m_waiting.delete(address);
    this.m_trackers.get(address)?.disconnect();
  }

  async discover(address: string): Promise<ServiceRecord[]> {
    this.findConnected(address);
    return [SERVICE];
  }

  async read(): Promise<number[]> {
    return [];
  }

  async write({ address }: ValuePlace, bytes: readonly number[]): Promise<void> {
    this.findConnected(address).receive(bytes);
  }

  async subscribe({ address }: ValuePlace, onValue: (bytes: number[]) => void): Promise<void> {
    this.findConnected(address).subscribe(onValue);
  }

  async unsubscribe({ address }: ValuePlace): Promise<void> {
    this.findConnected(address).subscribe(undefined);
  }

  private find(address: string): SimulatedR7 {
    const tracker = this.m_trackers.get(address);
    if (!tracker) throw new DOMException('This device was not chosen', TAP_REQUIRED);
    return tracker;
  }

  private findConnected(address: string): SimulatedR7 {
    if (!this.isConnected(address)) throw new DOMException('The device is not connected', 'NetworkError');
    return this.find(address);
  }
}

/** As on a phone that keeps the devices' own addresses to itself. */
const toAddress = (imei: string): string => `simulated-${imei}`;

function toName(imei: string): string {
  const device = new R7Device();
  device.updateFromTracker({ getImei: () => imei, getAuthKey: () => undefined });
  return device.name!;
}
