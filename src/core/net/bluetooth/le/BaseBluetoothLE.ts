import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { fromPromise, type Values } from '#core/base/fromPromise';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { Log } from '#core/debug/Log';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from '#core/devices/pod/Errors';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { Task } from '#core/utils/Task';
import { type BluetoothRadio, bluetooth, type NearbyDevice } from '#platform/bluetooth';
import { after, cancel, now, type Timer } from '#platform/clock';
import { ConnectionItem, type ConnectionStatusCallback } from './ConnectionItem';
import { ConnectionStatuses } from './ConnectionStatuses';
import { Device } from './Device';
import type { DiscoveringResult } from './DiscoveringResult';
import type { IBluetooth } from './IBluetooth';

/** The phone's way to devices over Bluetooth LE, as far as it is the same on every phone. */
export abstract class BaseBluetoothLE implements IBluetooth {
  static {
    Classes.createClass(BaseBluetoothLE, 'core.net.bluetooth.le.BaseBluetoothLE');
  }

  /** A scan that is not stopped by then has failed. */
  static readonly SCAN_TIMEOUT = 2000;
  /** How often the phone is asked whether its Bluetooth is on. */
  static readonly CHECK_PARAMS_TIMEOUT = 1000;

  protected readonly m_log = Log.createTaggedLogger('BaseBluetoothLE');
  protected readonly m_items = new HashTableCollection<ConnectionItem>();
  private m_isEnabled = false;
  private m_isInitialized = false;
  private m_lastReadWriteTime = 0;
  private readonly m_scannedDevices = new HashTableCollection<Device>();
  private m_discoveringResult: DiscoveringResult | null = null;
  private m_scan?: Deferred<[], [error: ErrorRecord]>;
  private m_scanTimer?: Timer;

  constructor(protected readonly m_radio: BluetoothRadio = bluetooth) {
    new Task({ func: () => this.checkParams(), timeout: BaseBluetoothLE.CHECK_PARAMS_TIMEOUT }).start();
  }

  /** A failure of the phone in the form of the R7 link. */
  static normalizeError({ name, message }: Error): ErrorRecord {
    return Errors.createError(SOURCES.BLUETOOTH, name, message);
  }

  getIsSupported(): boolean {
    return this.m_radio.isSupported();
  }

  getIsEnabled(): boolean {
    return this.m_isEnabled;
  }

  __setIsEnabled(isEnabled: boolean): void {
    this.m_isEnabled = isEnabled;
    if (!isEnabled) this.resetAllConnections();
  }

  getIsInitialized(): boolean {
    return this.m_isInitialized;
  }

  __setIsInitialized(isInitialized: boolean): void {
    this.m_isInitialized = isInitialized;
  }

  getLastReadWriteTimeMs(): number {
    return this.m_lastReadWriteTime;
  }

  getIsScanning(): Outcome<[isScanning: boolean], never> {
    return resolved(this.m_radio.isScanning());
  }

  isScanned(name: string): Device | undefined {
    return this.m_scannedDevices.getItem(name);
  }

  getIsConnected(address: string): boolean {
    return this.getConnectionStatus(address) === ConnectionStatuses.CONNECTED;
  }

  getConnectedDevices(): NearbyDevice[] {
    return this.m_radio.getConnected();
  }

  getConnectionStatus(address: string): ConnectionStatuses {
    return this.m_items.getItem(address)?.status ?? ConnectionStatuses.DISCONNECTED;
  }

  addCBConnectionStatusChanged(address: string, callback: ConnectionStatusCallback): void {
    this.createConnectionItem(address).cb.addOnce(callback);
  }

  removeCBConnectionStatusChanged(address: string, callback: ConnectionStatusCallback): void {
    this.createConnectionItem(address).cb.remove(callback);
  }

  getLastScannedDevices(): IHashTableCollection<Device> {
    return this.m_scannedDevices;
  }

  getDiscoveringResult(): DiscoveringResult | null {
    return this.m_discoveringResult;
  }

  initialize(): LinkOutcome<[isInitialized: boolean]> {
    if (this.getIsSupported()) return this.checkParams().then(() => this.m_isInitialized);
    return rejected(
      BaseBluetoothLE.normalizeError(new DOMException('There is no Bluetooth', 'NotSupportedError')),
    );
  }

  startScan(services?: readonly string[], isQuiet = false): LinkOutcome {
    if (this.m_scan) return this.m_scan.promise();
    const scan = new Deferred<[], [error: ErrorRecord]>();
    this.m_scan = scan;
    const known = this.m_scannedDevices.toArray(true);
    this.m_scannedDevices.removeAllItems();
    const onFound = (found: NearbyDevice) => {
      const { address, name, rssi, advertisement } = found;
      if (scan !== this.m_scan || this.isScanned(name)) return;
      this.m_log.info(`scanResult: ${JSON.stringify(found)}`);
      const device = known.find((one) => one.address === address);
      this.m_scannedDevices.addItem(name, device ?? new Device(address, name, rssi, advertisement));
      scan.notify('scanResult', this.isScanned(name));
    };
    // The time runs when the search does: the phone may ask its user first, whose choice is the whole search.
    this.ask(this.m_radio.startScan(onFound, services, isQuiet))
      .done(() => {
        if (scan !== this.m_scan) return;
        if (this.m_radio.isScanning())
          this.m_scanTimer = after(BaseBluetoothLE.SCAN_TIMEOUT, () => this.onScanTimeout());
        else this.endScan()?.resolve();
      })
      .fail((error) => {
        if (scan === this.m_scan) this.endScan()?.reject(error);
      });
    return scan.promise();
  }

  stopScan(): LinkOutcome {
    this.endScan()?.resolve();
    this.m_radio.stopScan();
    return resolved();
  }

  connect(address: string): LinkOutcome<[status: ConnectionStatuses]> {
    this.m_log.trace(`try to connect to: ${address}`);
    const { CONNECTING, CONNECTED, DISCONNECTED } = ConnectionStatuses;
    if (this.getIsConnected(address)) return resolved(CONNECTED);
    const item = this.createConnectionItem(address);
    item.setStatus(CONNECTING);
    return this.talk(this.m_radio.connect(address, () => item.setStatus(DISCONNECTED))).then(
      () => {
        item.setStatus(CONNECTED);
        return item.status;
      },
      () => item.setStatus(DISCONNECTED),
    );
  }

  disconnect(address: string): LinkOutcome<[status: ConnectionStatuses]> {
    const item = this.createConnectionItem(address);
    this.m_radio.disconnect(address);
    item.setStatus(ConnectionStatuses.DISCONNECTED);
    this.onReadWrite();
    return resolved(item.status);
  }

  /** Lets go of a device that is disconnected already. */
  close(address: string): LinkOutcome {
    this.m_radio.disconnect(address);
    return resolved();
  }

  discover(address: string): LinkOutcome<[result: DiscoveringResult, address: string]> {
    return this.talk(this.m_radio.discover(address)).then((result) => {
      this.m_discoveringResult = result;
      return resolved(result, address);
    });
  }

  write(address: string, service: string, characteristic: string, bytes: readonly number[]): LinkOutcome {
    return this.talk(this.m_radio.write({ address, service, characteristic }, bytes));
  }

  read(address: string, service: string, characteristic: string): LinkOutcome<[bytes: readonly number[]]> {
    return this.talk(this.m_radio.read({ address, service, characteristic }));
  }

  subscribe(address: string, service: string, characteristic: string): Outcome<never, [error: ErrorRecord]> {
    const subscription = new Deferred<never, [error: ErrorRecord]>();
    const onValue = (bytes: number[]) => {
      this.onReadWrite();
      subscription.notify('subscribedResult', bytes);
    };
    this.talk(this.m_radio.subscribe({ address, service, characteristic }, onValue))
      .done(() => subscription.notify('subscribed'))
      .fail((error) => subscription.reject(error));
    return subscription.promise();
  }

  unsubscribe(address: string, service: string, characteristic: string): LinkOutcome {
    return this.ask(this.m_radio.unsubscribe({ address, service, characteristic }));
  }

  readDescriptor(
    address: string,
    service: string,
    characteristic: string,
    descriptor: string,
  ): LinkOutcome<[bytes: readonly number[]]> {
    return this.ask(this.m_radio.read({ address, service, characteristic, descriptor }));
  }

  writeDescriptor(
    address: string,
    service: string,
    characteristic: string,
    descriptor: string,
    bytes: readonly number[],
  ): LinkOutcome {
    return this.ask(this.m_radio.write({ address, service, characteristic, descriptor }, bytes));
  }

  protected createConnectionItem(address: string): ConnectionItem {
    return getOrAdd(this.m_items, address, () => new ConnectionItem(address));
  }

  /** Bluetooth was switched off. */
  protected resetAllConnections(): void {}

  private checkParams(): LinkOutcome {
    const isInitialized = this.m_radio.isSupported();
    if (isInitialized !== this.m_isInitialized) this.__setIsInitialized(isInitialized);
    return this.ask(this.m_radio.isEnabled()).then((isEnabled) => {
      if (isEnabled !== this.m_isEnabled) this.__setIsEnabled(isEnabled);
    });
  }

  private onScanTimeout(): void {
    const scan = this.endScan();
    this.stopScan();
    scan?.reject(Errors.createError(SOURCES.BLUETOOTH, ERROR_CODES.OPERATION_TIMEOUT));
  }

  private endScan(): Deferred<[], [error: ErrorRecord]> | undefined {
    const scan = this.m_scan;
    cancel(this.m_scanTimer);
    this.m_scan = undefined;
    return scan;
  }

  private onReadWrite(): void {
    this.m_lastReadWriteTime = now();
  }

  private ask<T>(request: Promise<T>): LinkOutcome<Values<T>> {
    return fromPromise(
      request.catch((error: Error) => {
        throw BaseBluetoothLE.normalizeError(error);
      }),
    );
  }

  /** Notes when the device was talked to, which needs its rests. */
  private talk<T>(request: Promise<T>): LinkOutcome<Values<T>> {
    this.onReadWrite();
    return this.ask(request).always(() => this.onReadWrite());
  }
}
