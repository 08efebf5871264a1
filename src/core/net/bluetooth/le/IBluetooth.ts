import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { ErrorRecord, LinkOutcome } from '#core/devices/pod/Errors';
import type { NearbyDevice } from '#platform/bluetooth';
import type { ConnectionStatusCallback } from './ConnectionItem';
import type { ConnectionStatuses } from './ConnectionStatuses';
import type { Device } from './Device';
import type { DiscoveringResult } from './DiscoveringResult';

type Bytes = readonly number[];

/** The phone's way to devices over Bluetooth LE. An address is that of a `Device`. */
export interface IBluetooth {
  /** Whether the phone has Bluetooth at all. */
  getIsSupported(): boolean;
  getIsEnabled(): boolean;
  getIsInitialized(): boolean;
  /** When a device was last talked to, in milliseconds since 1970. */
  getLastReadWriteTimeMs(): number;
  getIsScanning(): Outcome<[isScanning: boolean], never>;
  /** The device that the last scan has found under a name. */
  isScanned(name: string): Device | undefined;
  getIsConnected(address: string): boolean;
  /** Those that are connected now. */
  getConnectedDevices(): NearbyDevice[];
  getConnectionStatus(address: string): ConnectionStatuses;
  addCBConnectionStatusChanged(address: string, callback: ConnectionStatusCallback): void;
  removeCBConnectionStatusChanged(address: string, callback: ConnectionStatusCallback): void;
  /** By name; follows the scan. */
  getLastScannedDevices(): IHashTableCollection<Device>;
  /** What the last discovery has found, on whichever device. */
  getDiscoveringResult(): DiscoveringResult | null;
  initialize(): LinkOutcome<[isInitialized: boolean]>;
  /**
   * Tells of each device by the progress "scanResult". Whoever does not stop the scan in time hears that it failed.
   * A quiet scan does not ask the phone's user for the device.
   */
  startScan(services?: readonly string[], isQuiet?: boolean): LinkOutcome;
  stopScan(): LinkOutcome;
  connect(address: string): LinkOutcome<[status: ConnectionStatuses]>;
  disconnect(address: string): LinkOutcome<[status: ConnectionStatuses]>;
  close(address: string): LinkOutcome;
  discover(address: string): LinkOutcome<[result: DiscoveringResult, address: string]>;
  write(address: string, service: string, characteristic: string, bytes: Bytes): LinkOutcome;
  read(address: string, service: string, characteristic: string): LinkOutcome<[bytes: Bytes]>;
  /** Never resolved: the progress "subscribed" is followed by "subscribedResult" with the bytes of each value. */
  subscribe(address: string, service: string, characteristic: string): Outcome<never, [error: ErrorRecord]>;
  unsubscribe(address: string, service: string, characteristic: string): LinkOutcome;
  readDescriptor(
    address: string,
    service: string,
    characteristic: string,
    descriptor: string,
  ): LinkOutcome<[bytes: Bytes]>;
  writeDescriptor(
    address: string,
    service: string,
    characteristic: string,
    descriptor: string,
    bytes: Bytes,
  ): LinkOutcome;
}
