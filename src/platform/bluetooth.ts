/** A device in reach, as the phone tells of it. */
export interface NearbyDevice {
  /** What the phone connects by. */
  address: string;
  name: string;
  rssi?: number;
  advertisement?: readonly number[];
}

interface DescriptorRecord {
  id: string;
}

interface CharacteristicRecord {
  id: string;
  properties?: { notify?: boolean; write?: boolean };
  descriptors: DescriptorRecord[];
}

export interface ServiceRecord {
  id: string;
  characteristics: CharacteristicRecord[];
}

/** Where a value lies: the device and the ids of the parts that lead to it. */
export interface ValuePlace {
  address: string;
  service: string;
  characteristic: string;
  /** The value is the descriptor's where one is named. */
  descriptor?: string;
}

/** The phone's Bluetooth LE. Whatever it refuses fails with an error whose name says why. */
export interface BluetoothRadio {
  isSupported(): boolean;
  /** Whether Bluetooth is switched on. */
  isEnabled(): Promise<boolean>;
  isScanning(): boolean;
  /**
   * Tells of devices nearby. Resolved when the search runs; where the phone's user has to choose, when he has. A
   * quiet search does not ask him.
   */
  startScan(
    onFound: (device: NearbyDevice) => void,
    services?: readonly string[],
    isQuiet?: boolean,
  ): Promise<void>;
  stopScan(): void;
  /** The devices that are connected now. */
  getConnected(): NearbyDevice[];
  isConnected(address: string): boolean;
  connect(address: string, onDisconnected: () => void): Promise<void>;
  /** Also ends a connect that still waits. */
  disconnect(address: string): void;
  discover(address: string): Promise<ServiceRecord[]>;
  read(place: ValuePlace): Promise<number[]>;
  write(place: ValuePlace, bytes: readonly number[]): Promise<void>;
  /** Tells of each new value; a further call takes the place of the one before. */
  subscribe(place: ValuePlace, onValue: (bytes: number[]) => void): Promise<void>;
  unsubscribe(place: ValuePlace): Promise<void>;
}

/** How a search, or a connect, fails where the phone's user has to choose the device first, right after a tap. */
export const TAP_REQUIRED = 'TapRequired';

/** How the service's trackers name themselves, and what a page has to name if it wants to talk to them. */
export const NAME_PREFIX = 'Qd';
export const TRACKER_SERVICE = 'f000bb00-0451-4000-b000-000000000000';

const fail = (name: string, message: string): never => {
  throw new DOMException(message, name);
};

const toBytes = ({ buffer, byteOffset, byteLength }: DataView): number[] => [
  ...new Uint8Array(buffer, byteOffset, byteLength),
];

/** A browser fails where a list would be empty. */
const orNone = <T>(list: Promise<T[]>): Promise<T[]> =>
  list.catch((error: DOMException) => (error.name === 'NotFoundError' ? [] : Promise.reject(error)));

/** Bluetooth as a browser offers it: its user chooses the device in a window of its own, after a tap. */
class WebBluetooth implements BluetoothRadio {
  private readonly m_devices = new Map<string, BluetoothDevice>();
  private readonly m_characteristics = new Map<string, BluetoothRemoteGATTCharacteristic>();
  private m_isScanning = false;
  /** The addresses whose connection is still wanted. */
  private readonly m_wanted = new Set<string>();
  private m_lastExchange: Promise<unknown> = Promise.resolve();

  isSupported(): boolean {
    return !!navigator.bluetooth;
  }

  async isEnabled(): Promise<boolean> {
    return this.isSupported() && navigator.bluetooth.getAvailability();
  }

  isScanning(): boolean {
    return this.m_isScanning;
  }

  async startScan(
    onFound: (device: NearbyDevice) => void,
    services: readonly string[] = [],
    isQuiet = false,
  ): Promise<void> {
    this.m_isScanning = true;
    try {
      for (const device of await this.choose(services, isQuiet)) {
        this.m_devices.set(device.id, device);
        onFound({ address: device.id, name: device.name ?? '' });
      }
    } finally {
      this.m_isScanning = false;
    }
  }

  stopScan(): void {}

  getConnected(): NearbyDevice[] {
    const connected = [...this.m_devices.values()].filter(({ gatt }) => gatt?.connected);
    return connected.map(({ id, name = '' }) => ({ address: id, name }));
  }

  isConnected(address: string): boolean {
    return this.m_devices.get(address)?.gatt?.connected ?? false;
  }

  async connect(address: string, onDisconnected: () => void): Promise<void> {
    const device = this.m_devices.get(address) ?? fail(TAP_REQUIRED, 'This device was not chosen');
    device.ongattserverdisconnected = onDisconnected;
    this.m_wanted.add(address);
    // Nobody waits for what was under way over an earlier connection.
    this.m_lastExchange = Promise.resolve();
    await device.gatt!.connect();
    if (this.m_wanted.has(address)) return;
    // Not every browser gives up an attempt that is under way.
    device.gatt!.disconnect();
    fail('AbortError', 'The attempt was given up');
  }

  disconnect(address: string): void {
    this.m_wanted.delete(address);
    this.m_devices.get(address)?.gatt?.disconnect();
  }

  async discover(address: string): Promise<ServiceRecord[]> {
    const gatt = this.m_devices.get(address)?.gatt ?? fail('NetworkError', 'The device is not connected');
    const services = await orNone(gatt.getPrimaryServices());
    return Promise.all(
      services.map(async (service) => {
        const characteristics = await orNone(service.getCharacteristics());
        return {
          id: service.uuid,
          characteristics: await Promise.all(characteristics.map((one) => this.describe(address, one))),
        };
      }),
    );
  }

  async read(place: ValuePlace): Promise<number[]> {
    const holder = await this.find(place);
    return toBytes(await this.inTurn(() => holder.readValue()));
  }

  async write(place: ValuePlace, bytes: readonly number[]): Promise<void> {
    const holder = await this.find(place);
    const value = Uint8Array.from(bytes);
    await this.inTurn(() =>
      'writeValueWithResponse' in holder ? holder.writeValueWithResponse(value) : holder.writeValue(value),
    );
  }

  async subscribe(place: ValuePlace, onValue: (bytes: number[]) => void): Promise<void> {
    const characteristic = this.findCharacteristic(place);
    characteristic.oncharacteristicvaluechanged = () => onValue(toBytes(characteristic.value!));
    await this.inTurn(() => characteristic.startNotifications());
  }

  async unsubscribe(place: ValuePlace): Promise<void> {
    const characteristic = this.findCharacteristic(place);
    await this.inTurn(() => characteristic.stopNotifications());
  }

  /** A browser refuses what is asked of a device while it is busy with something else. */
  private inTurn<T>(exchange: () => Promise<T>): Promise<T> {
    const turn = this.m_lastExchange.then(exchange);
    this.m_lastExchange = turn.catch(() => undefined);
    return turn;
  }

  /** Without a tap just before, those that were chosen earlier have to do. */
  private async choose(services: readonly string[], isQuiet: boolean): Promise<BluetoothDevice[]> {
    if (!this.isSupported()) return fail('NotSupportedError', 'There is no Bluetooth');
    if (navigator.userActivation.isActive && !isQuiet) {
      const optionalServices = [TRACKER_SERVICE, ...services];
      return [
        await navigator.bluetooth.requestDevice({ filters: [{ namePrefix: NAME_PREFIX }], optionalServices }),
      ];
    }
    const known = (await navigator.bluetooth.getDevices?.()) ?? [];
    const devices = [...new Set([...this.m_devices.values(), ...known])];
    return devices.length ? devices : fail(TAP_REQUIRED, 'A device is chosen after a tap');
  }

  private async describe(
    address: string,
    characteristic: BluetoothRemoteGATTCharacteristic,
  ): Promise<CharacteristicRecord> {
    const { uuid, service, properties } = characteristic;
    this.m_characteristics.set([address, service.uuid, uuid].join(), characteristic);
    const descriptors = await orNone(characteristic.getDescriptors());
    return {
      id: uuid,
      properties: { notify: properties.notify, write: properties.write },
      descriptors: descriptors.map(({ uuid: id }) => ({ id })),
    };
  }

  private findCharacteristic({
    address,
    service,
    characteristic,
  }: ValuePlace): BluetoothRemoteGATTCharacteristic {
    const found = this.m_characteristics.get([address, service, characteristic].join());
    return found ?? fail('NotFoundError', 'The device has no such value');
  }

  private async find(
    place: ValuePlace,
  ): Promise<BluetoothRemoteGATTCharacteristic | BluetoothRemoteGATTDescriptor> {
    const characteristic = this.findCharacteristic(place);
    return place.descriptor ? characteristic.getDescriptor(place.descriptor) : characteristic;
  }
}

export const bluetooth: BluetoothRadio = new WebBluetooth();
