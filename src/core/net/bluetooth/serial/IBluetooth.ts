import type { Outcome } from '#core/base/Deferred';

export interface SerialDevice {
  /** What kind of device it is, by its number in the Bluetooth standard. */
  class: number;
  address: string;
  name: string;
}

/** A serial link to one device over classic Bluetooth. Failures are passed on as the phone tells them. */
export interface IBluetooth {
  getIsEnabled(): Outcome<[boolean], never>;
  getIsConnected(): Outcome<[boolean], never>;
  connect(address: string): Outcome;
  connectInsecure(address: string): Outcome;
  disconnect(): Outcome;
  write(data: unknown): Outcome;
  /** How much received data waits. */
  available(): Outcome;
  read(): Outcome;
  readUntil(delimiter: string): Outcome;
  /** Hands over the received data whenever the delimiter comes. */
  subscribe(delimiter: string, onData: (data: unknown) => void, onFail: (failure: unknown) => void): void;
  unsubscribe(): Outcome;
  /** Drops the received data that waits. */
  clear(): Outcome;
  list(): Outcome<[devices: SerialDevice[]]>;
}
