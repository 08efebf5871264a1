import type { Outcome } from '#core/base/Deferred';
import type { LinkFailure } from '#core/devices/pod/Errors';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { askInSession } from '#core/net/askInSession';
import { isCancelled } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Command } from '#core/trackers/commands/user/Command';
import type { ContractStatusReply } from '#core/trackers/profiles/ActivationTask';
import { setOptions } from '#core/ui/common/optionSets';
import { tellUser } from '#core/ui/common/tellUser';
import { Task } from '#core/utils/Task';
import { ACTIVATING_STATUSES } from './ACTIVATING_STATUSES';
import { BaseR7Control } from './BaseR7Control';
import { CONNECTING_STATUSES } from './CONNECTING_STATUSES';
import { chooseTracker } from './chooseTracker';
import { explainError, isTapRequired } from './explainLink';
import { showMark } from './showMark';

const { NOT_CONNECTED, SETTING_PARAMS, BLUETOOTH_CHECK, SELECTING_DEVICE, CONNECTING, CONNECTED } =
  CONNECTING_STATUSES;
const { NOT_ACTIVATED, SENDING_ACTIVATION_COMMAND, CHECK_ACTIVATION, ACTIVATED } = ACTIVATING_STATUSES;

/** The command that activates a tracker, and how the server refuses it for one that is activated. */
const ACTIVATION = { id: '1163', codename: 'DeviceInit' };
const ACTIVATED_ALREADY = 800155;

/**
 * Activates a new R7 step by step: the phone links to the tracker, then the service takes it into its contract. A
 * step that fails is tried again, until it works or the user leaves.
 */
export abstract class R7Activation extends BaseR7Control {
  static {
    Classes.createClass(R7Activation, 'core.ui.devices.pod.R7Activation');
    setOptions(R7Activation, { default: { skin: 'r7Activation' } });
  }

  /** From the end of a step to the next, in milliseconds. */
  static readonly CONNECTING_TIMEOUT = 5000;
  static readonly ACTIVATION_TIMEOUT = 5000;

  private m_connectingStatus: CONNECTING_STATUSES = NOT_CONNECTED;
  private m_activatingStatus: ACTIVATING_STATUSES = NOT_ACTIVATED;
  private readonly m_command = new Command();
  private readonly m_connectingTask = new Task({
    func: () => this.checkConnection(),
    timeout: R7Activation.CONNECTING_TIMEOUT,
  });
  private readonly m_activationTask = new Task({
    func: () => this.checkActivation(),
    timeout: R7Activation.ACTIVATION_TIMEOUT,
  });

  override onCreated(): void {
    super.onCreated();
    this.m_command.loadFromData(ACTIVATION);
    this.ui('chooseButton')!.on('vclick', () => this.whileShown(chooseTracker()).done(() => this.connect()));
  }

  protected override begin(): void {
    this.jq('vehicleLabel').text(appDomain.app.getTracker()?.getName() ?? '');
    this.watchBluetooth(WatchHelper.addWatch);
    this.showBluetooth();
    this.setActivatingStatus(NOT_ACTIVATED);
    this.setConnectingStatus(NOT_CONNECTED);
    this.setConnectingStatus(SETTING_PARAMS);
    this.m_connectingTask.start(true);
  }

  protected override end(): void {
    this.stop();
  }

  /** Resolved when the tracker is let go. */
  stop(): Outcome {
    this.watchBluetooth(WatchHelper.removeWatch);
    this.m_connectingTask.stop();
    this.m_activationTask.stop();
    return this.stopLink();
  }

  /** Takes the present step to the link, and shows the next one when it has worked. */
  checkConnection(): Outcome | undefined {
    this.m_log.trace(`checkConnection ${this.m_connectingStatus}`);
    switch (this.m_connectingStatus) {
      case SETTING_PARAMS:
        return this.take(this.startService(), () => BLUETOOTH_CHECK);
      case BLUETOOTH_CHECK:
        return this.take(this.checkBluetooth(), () => {
          if (!this.getIsBluetoothOn()) return BLUETOOTH_CHECK;
          return this.getIsDeviceSelected() ? CONNECTING : SELECTING_DEVICE;
        });
      case SELECTING_DEVICE:
        return this.take(this.selectDevice(), () => CONNECTING);
      case CONNECTING:
        return this.take(this.startLink(), () => CONNECTED).done(() => this.onConnected());
      default:
        return undefined;
    }
  }

  /** Sends the command, or asks whether it has worked. */
  checkActivation(): Outcome | undefined {
    const imei = appDomain.app.getTracker()?.getImei();
    if (!imei) return undefined;
    if (this.m_activatingStatus === SENDING_ACTIVATION_COMMAND) return this.sendCommand(imei);
    return this.m_activatingStatus === CHECK_ACTIVATION ? this.askForContract(imei) : undefined;
  }

  setConnectingStatus(status: CONNECTING_STATUSES, failure?: LinkFailure): void {
    const isBluetoothNeeded = status === CONNECTING || status === SELECTING_DEVICE;
    if (isBluetoothNeeded && !this.getIsBluetoothOn()) {
      this.setConnectingStatus(BLUETOOTH_CHECK);
      return;
    }
    this.m_connectingStatus = status;
    if (status !== SETTING_PARAMS && status !== SELECTING_DEVICE)
      this.show('connectionMark', status === CONNECTED, status === CONNECTING);
    this.ui('chooseButton')!.setVisible(isTapRequired(failure));
    this.tellStep(status, this.explainFailure(status, failure));
  }

  setActivatingStatus(status: ACTIVATING_STATUSES, errorId?: string): void {
    this.m_activatingStatus = status;
    this.show('activationMark', status === ACTIVATED, status !== ACTIVATED && status !== NOT_ACTIVATED);
    this.tellStep(status, errorId);
  }

  protected abstract getIsBluetoothOn(): boolean;

  /** Adds or removes what follows the phone's Bluetooth. */
  protected abstract watchBluetooth(change: typeof WatchHelper.addWatch): void;

  protected abstract startService(): Outcome<unknown[], [failure: LinkFailure]>;

  protected abstract checkBluetooth(): Outcome<unknown[], [failure: LinkFailure]>;

  protected abstract getIsDeviceSelected(): boolean;

  protected abstract selectDevice(): Outcome<unknown[], [failure: LinkFailure]>;

  protected abstract startLink(): Outcome<unknown[], [failure: LinkFailure]>;

  protected abstract stopLink(): Outcome;

  protected readonly showBluetooth = (): void => this.show('bluetoothMark', this.getIsBluetoothOn());

  /** The tracker was chosen: nobody waits for the next run. */
  private connect(): void {
    this.setConnectingStatus(CONNECTING);
    this.m_connectingTask.stop();
    this.m_connectingTask.start(true);
  }

  private take(
    step: Outcome<unknown[], [failure: LinkFailure]>,
    findNext: () => CONNECTING_STATUSES,
  ): Outcome<unknown[], [failure: LinkFailure]> {
    return this.whileShown(step)
      .done(() => this.setConnectingStatus(findNext()))
      .fail((failure) => this.setConnectingStatus(this.m_connectingStatus, failure));
  }

  private onConnected(): void {
    this.m_connectingTask.stop();
    if (appDomain.app.getTracker()?.getIsActivated()) {
      this.setActivatingStatus(ACTIVATED);
      return;
    }
    this.setActivatingStatus(SENDING_ACTIVATION_COMMAND);
    this.m_activationTask.start(true);
  }

  private sendCommand(imei: string): Outcome {
    this.m_command.setImei(imei);
    return this.whileShown(this.m_command.send())
      .done(() => this.setActivatingStatus(CHECK_ACTIVATION))
      .fail((...failure) => {
        if (Number(failure[2]) === ACTIVATED_ALREADY) this.onDeviceActivated();
        else this.repeat(failure, 'STATUS_DEVICE_ACTIVATION_ERROR');
      });
  }

  private askForContract(imei: string): Outcome {
    return this.whileShown(askInSession<ContractStatusReply>(urls.CHECK_ACTIVATION_URL, { imei }))
      .done(({ contract }) => {
        if (contract?.installationstatus !== 'true') {
          this.setActivatingStatus(CHECK_ACTIVATION);
          return;
        }
        appDomain.app.getTracker()?.setIsActivated(true);
        this.onDeviceActivated();
      })
      .fail((...failure) => this.repeat(failure, 'SERVER_ERROR_FULL_INFO'));
  }

  /** Nobody has refused what a renewed sign-in has cut off. */
  private repeat(failure: RequestFailure, errorId: string): void {
    this.setActivatingStatus(this.m_activatingStatus, isCancelled(failure) ? undefined : errorId);
  }

  /** The new account tells of the tracker as activated. Who has no connection to load it repeats the last step. */
  private onDeviceActivated(): void {
    const lastStep = this.m_activatingStatus;
    const repeat = () => {
      this.setActivatingStatus(lastStep);
      this.m_activationTask.start(true);
    };
    this.setActivatingStatus(ACTIVATED);
    this.whenHere(this.stop()).always(() =>
      tellUser('STATUS_DEVICE_ACTIVATION_SUCCESS').done(() =>
        this.whenHere(appDomain.app.getUIManager().reEnterUser()).fail(repeat),
      ),
    );
  }

  private explainFailure(status: CONNECTING_STATUSES, failure?: LinkFailure): string | undefined {
    if (status === BLUETOOTH_CHECK)
      return this.getIsBluetoothOn() ? undefined : 'BLUETOOTH_ON_REQUIRED_FULL_INFO';
    if (!failure) return undefined;
    return status === CONNECTING ? explainError(failure) : 'PHONE_INTERNAL_ERROR';
  }

  private show(markId: string, isDone: boolean, isBusy = false): void {
    showMark(this.jq(markId), { tone: isDone ? 'good' : 'bad', isBusy });
  }

  private tellStep(status: string, errorId?: string): void {
    this.tell(Strings.get(errorId ?? status), Boolean(errorId));
  }
}
