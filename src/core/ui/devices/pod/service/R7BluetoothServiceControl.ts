/*
 * Supplies the steps of `R7Panel` by passing them on to the phone's background service. Starting
 * has two stages: the service comes up first, then `linkTracker` selects the tracker, sets up the
 * automatic fetching and sending of the log, and starts the connection. The link's state is read
 * anew from the service whenever it is asked for, and the watches tell when it has changed.
 */
import { type Outcome, when } from '#core/base/Deferred';
import type { ServiceOutcome, ServiceVersionInfo } from '#core/devices/pod/service/IR7BluetoothService';
import type { ServiceError } from '#core/devices/pod/service/ServiceError';
import { selectTracker } from '#core/devices/pod/service/selectTracker';
import { stopService } from '#core/devices/pod/service/stopService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { LinkState } from '#core/ui/devices/pod/explainLink';
import { R7Panel, type Report } from '#core/ui/devices/pod/R7Panel';
import { readServiceLink, watchServiceLink } from './serviceLink';
import { startService } from './startService';

/** The panel for the link that the phone's background service keeps, also when the application is closed. */
export class R7BluetoothServiceControl extends R7Panel {
  static {
    Classes.createClass(R7BluetoothServiceControl, 'core.ui.devices.pod.service.R7BluetoothServiceControl');
  }

  private readonly m_service = appDomain.app.getR7BluetoothService!();

  protected override checkSupport(): ServiceOutcome<[isSupported: boolean]> {
    return this.m_service.checkSupportBLE();
  }

  /** A service that runs may still work with another vehicle's tracker. */
  protected override begin(): void {
    super.begin();
    if (this.getIsRunning()) this.start();
  }

  protected override getIsRunning(): boolean {
    return this.m_service.get_service_isRunning();
  }

  protected override readLink(): LinkState {
    return readServiceLink(this.m_service);
  }

  protected override watch(change: typeof WatchHelper.addWatch): void {
    // Whether the service runs is no part of the link state, so it needs a watch of its own, and
    // it refreshes the switch.
    change('get_service_isRunning', this.m_service, this.refreshSwitch);
    watchServiceLink(this.m_service, change, this.refreshLater);
  }

  protected override startLink(): Outcome {
    // `linkTracker` returns nothing to wait for, so the outcome given back tells of the service's
    // start alone. The user has already heard of a failure from `startService`; here it goes into
    // the log.
    return startService(this.m_service)
      .done(() => this.linkTracker())
      .fail((error) => this.m_log.error(`cannot start the service: ${error.message}`));
  }

  protected override stopLink(): Outcome {
    return stopService(this.m_service);
  }

  protected override readReport(): Outcome<[Report], [error: ServiceError]> {
    return this.m_service.service_logText().then((text) => ({ subject: 'r7 android logs', text }));
  }

  protected override eraseLog(): void {
    // A success becomes the text `OK`, whatever the service answers.
    this.tellResult(this.m_service.r7c_eraseLog().then(() => 'OK'));
  }

  protected override readVersion(): Outcome<[ServiceVersionInfo], [error: ServiceError]> {
    return this.m_service.r7c_receiveVersion();
  }

  protected override sendFrame(frame: string): ServiceOutcome {
    return this.m_service.r7c_sendFrame(frame);
  }

  private linkTracker(): void {
    const service = this.m_service;
    // Each step waits for the one before: the connection starts after the tracker is selected and
    // both settings, which are sent together, have been accepted. A failure at any step skips the
    // rest and ends in the single `fail` below.
    selectTracker(service)
      .then(() =>
        when(
          service.r7c_setAutoDownloadLogInterval(R7Panel.DOWNLOAD_LOG_INTERVAL),
          service.ls_setAutoSend(true),
        ),
      )
      .then(() => service.r7c_start())
      .done(() => this.m_log.trace('onStarted'))
      .fail((error) => this.m_log.error(`onStartFailed error: ${error}`));
  }
}

export type IR7BluetoothServiceControl = R7BluetoothServiceControl;
