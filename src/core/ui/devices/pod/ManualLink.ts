import { type Outcome, resolved } from '#core/base/Deferred';
import { copyDevice } from '#core/devices/pod/copyDevice';
import { ERROR_CODES, type ErrorRecord, type LinkOutcome } from '#core/devices/pod/Errors';
import type { R7Device } from '#core/devices/pod/R7Device';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { ConnectionStatuses } from '#core/net/bluetooth/le/ConnectionStatuses';
import type { Device } from '#core/net/bluetooth/le/Device';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { List } from '#core/ui/common/List';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import { format } from '#core/utils/format';
import { BaseR7Control } from './BaseR7Control';
import { listDevices } from './listDevices';

/** How a search ends that found its time over, or whose user turned away from the browser's own list. */
const SEARCH_ENDS: unknown[] = [
  ERROR_CODES.OPERATION_TIMEOUT,
  ERROR_CODES.OPERATION_CANCELED,
  'NotFoundError',
];

/** Lets an engineer take the steps to a tracker one by one. Meanwhile the connector, which takes them by itself, rests. */
export abstract class ManualLink extends BaseR7Control {
  static {
    Classes.createClass(ManualLink, 'core.ui.devices.pod.ManualLink');
  }

  protected readonly m_manager = appDomain.app.getR7CommandManager();
  private readonly m_bluetooth = appDomain.app.getR7Bluetooth();
  private readonly m_connector = appDomain.app.getR7Connector();
  /** A copy of the vehicle's tracker, with the address of the device that was chosen. */
  private m_device: R7Device | null = null;
  /** Pending while somebody needs the device, also when the page is left. */
  private m_need: Outcome<unknown[], unknown[]> = resolved();

  override onCreated(): void {
    super.onCreated();
    this.bindLink();
  }

  /** Whoever turns to another vehicle lets go of all that he has tried for this one. */
  setTracker(tracker: ITracker | null): void {
    if (!this.m_device || this.m_device.imei === tracker?.getImei()) return;
    for (const { address } of this.m_bluetooth.getConnectedDevices()) this.m_bluetooth.disconnect(address);
    this.setDevice(null);
  }

  protected override begin(): void {
    WatchHelper.addWatch('getSelectedDevice', this.m_connector, this.m_takeDevice);
    this.whileShown(this.m_connector.service_stop()).always(this.m_takeDevice);
  }

  /** The link stays for the next visit, but the vehicle's own record is back in its place. */
  protected override end(): void {
    WatchHelper.removeWatch('getSelectedDevice', this.m_connector, this.m_takeDevice);
    const address = this.m_device?.macAddressOrUuiD;
    if (address && this.m_bluetooth.getConnectionStatus(address) === ConnectionStatuses.CONNECTING)
      this.m_bluetooth.disconnect(address);
    // Nothing happens when the page is opened again before.
    this.whileShown(this.m_need).always(() =>
      this.m_manager.setR7Device(this.m_connector.getSelectedDevice()),
    );
  }

  protected keepDevice(need: Outcome<unknown[], unknown[]>): void {
    this.m_need = need;
  }

  /** A tap does nothing until a device was chosen. */
  private onTapWithDevice(id: string, job: (address: string) => void): void {
    this.onTap(id, () => {
      if (this.m_device) job(this.m_device.macAddressOrUuiD!);
    });
  }

  /** Writes how a request has ended. A stop that the user asked for is no error. */
  protected tellEnd(request: LinkOutcome<unknown[]>, failure = '{error}'): void {
    request
      .done((result) => {
        if (typeof result === 'string') this.m_log.info(result);
      })
      .fail((error) => {
        if (error.code !== ERROR_CODES.CANCELED) this.m_log.error(format(failure, { error: String(error) }));
      });
  }

  private tellBluetoothError(context: string, { code, message }: ErrorRecord): void {
    this.m_log.error(`${context}: ${code}, ${message}`);
  }

  private readonly m_takeDevice = (): void => {
    if (this.m_device) this.m_manager.setR7Device(this.m_device);
  };

  private bindLink(): void {
    const list = this.getList();
    listDevices(list, this.m_bluetooth);
    list.onChosen((found) => this.choose(found));
    this.onTap('startSearchDevicesButton', () => this.search());
    this.onTap('stopSearchDevicesButton', () => {
      this.m_bluetooth
        .stopScan()
        .done(() => this.m_log.info('Scanning was stopped'))
        .fail((error) => this.tellBluetoothError('Error during stop scan', error))
        .always(() => this.updateSearchButtons());
    });
    this.onTapWithDevice('connectButton', (address) => this.connect(address));
    this.onTapWithDevice('disconnectButton', (address) => {
      this.m_bluetooth
        .disconnect(address)
        .done(() => this.m_log.info('Disconnected'))
        .fail((error) => this.tellBluetoothError('Disconnecting failed', error));
    });
    this.onTapWithDevice('discoverButton', (address) => {
      this.m_bluetooth
        .discover(address)
        .done((result) => this.m_log.info(`Discover: ${JSON.stringify(result)}`))
        .fail((error) => this.tellBluetoothError('Error during discover', error));
    });
    this.onTapWithDevice('authorizeButton', (address) => {
      if (!this.m_bluetooth.getIsConnected(address)) return;
      const spinner = this.ui('spinner')!;
      spinner.setVisible(true);
      const authorization = this.m_manager.authorize().always(() => spinner.setVisible(false));
      this.tellEnd(authorization.then(() => 'Authorized'));
    });
    this.onTap('retrieveConnectedButton', () =>
      this.m_log.info(`retrieveConnected: ${JSON.stringify(this.m_bluetooth.getConnectedDevices())}`),
    );
    this.onTapWithDevice('getConnectedButton', (address) => {
      const isConnected = this.m_bluetooth.getConnectedDevices().some((device) => device.address === address);
      this.m_log.info(`isConnected: ${isConnected}`);
    });
  }

  private search(): void {
    const isReady = this.m_bluetooth.getIsInitialized();
    const ready: LinkOutcome<unknown[]> = isReady ? resolved() : this.m_bluetooth.initialize();
    this.whileShown(ready)
      .done(() => {
        this.m_bluetooth
          .startScan()
          .progress((_, found: Device) => {
            // The chosen device is still the chosen one.
            if (found.address === this.m_device?.macAddressOrUuiD) this.getList().setSelectedItem(found);
            this.updateSearchButtons();
          })
          .fail((error) => {
            if (!SEARCH_ENDS.includes(error.code)) this.tellBluetoothError('Error during start scan', error);
          })
          .always(() => this.updateSearchButtons());
        this.updateSearchButtons();
      })
      .fail((error) => this.tellBluetoothError('Error during initialization', error));
  }

  private updateSearchButtons(): void {
    this.m_bluetooth.getIsScanning().done((isScanning) => {
      this.m_log.info(`isScanning: ${isScanning}`);
      showOneOf(isScanning, this.ui('stopSearchDevicesButton')!, this.ui('startSearchDevicesButton')!);
    });
  }

  private choose(found: Device): void {
    const device = copyDevice(this.m_connector.getSelectedDevice(), found);
    this.setDevice(device);
    this.m_takeDevice();
    this.m_log.info(`Selected device: ${found.name}`);
  }

  private setDevice(device: R7Device | null): void {
    const [former, bluetooth] = [this.m_device, this.m_bluetooth];
    if (former) bluetooth.removeCBConnectionStatusChanged(former.macAddressOrUuiD!, this.m_onConnection);
    if (device) bluetooth.addCBConnectionStatusChanged(device.macAddressOrUuiD!, this.m_onConnection);
    this.m_device = device;
    this.m_onConnection();
  }

  private connect(address: string): void {
    this.m_log.info(`Device address: ${address}`);
    this.whileShown(this.m_bluetooth.connect(address))
      .done(() => {
        this.m_log.info('Connected');
        this.subscribe(address);
      })
      .fail((error) => this.tellBluetoothError('Connecting failed', error));
  }

  /** Without it the tracker's answers are not heard. */
  private subscribe(address: string): void {
    this.whileShown(this.m_bluetooth.discover(address))
      .done(() =>
        this.m_manager.subscribeOnBluetooth().fail((error) => this.m_log.error(`Cannot subscribe:${error}`)),
      )
      .fail((error) => this.m_log.error(`Cannot discover device:${error}`));
  }

  private readonly m_onConnection = (): void => {
    const address = this.m_device?.macAddressOrUuiD;
    const isConnected = Boolean(address && this.m_bluetooth.getIsConnected(address));
    this.m_log.trace(`Connected: ${isConnected}`);
    showOneOf(isConnected, this.ui('disconnectButton')!, this.ui('connectButton')!);
  };

  private getList(): List<Device> {
    return this.ui<List<Device>>('deviceList')!;
  }
}
