import { type Outcome, resolved } from '#core/base/Deferred';
import type { ServiceVersionInfo } from '#core/devices/pod/service/IR7BluetoothService';
import type { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { LinkState } from './explainLink';
import { readOwnLink, watchOwnLink } from './ownLink';
import { R7Panel, type Report } from './R7Panel';

/** The panel for the link that the application keeps itself. */
export class PodControl extends R7Panel {
  static {
    Classes.createClass(PodControl, 'core.ui.devices.pod.PodControl');
  }

  private readonly m_logStorage = appDomain.app.getR7LogStorage();
  private readonly m_connector = appDomain.app.getR7Connector();

  protected override getIsRunning(): boolean {
    return this.m_connector.get_service_isRunning();
  }

  protected override readLink(): LinkState {
    return readOwnLink();
  }

  protected override watch(change: typeof WatchHelper.addWatch): void {
    change('get_service_isRunning', this.m_connector, this.refreshSwitch);
    watchOwnLink(change, this.refreshLater);
  }

  protected override startLink(): Outcome {
    this.m_connector.setAutoDownloadLogInterval(PodControl.DOWNLOAD_LOG_INTERVAL);
    this.m_logStorage.setAutoSend(true);
    return this.m_connector
      .service_start()
      .fail((error) => this.m_log.error(`onStartFailed error: ${error}`));
  }

  protected override stopLink(): Outcome {
    return this.m_connector.service_stop();
  }

  protected override readReport(): Outcome<[Report], never> {
    return resolved({ subject: 'r7 logs', text: this.m_connector.getLogText() });
  }

  protected override eraseLog(): void {
    this.m_connector.eraseLog();
  }

  protected override readVersion(): Outcome<[ServiceVersionInfo], [error: unknown]> {
    return this.m_connector
      .executeCommand('getVersion')
      .then(({ product, protocol, fw }) => ({ product, ...protocol, ...fw }));
  }

  protected override sendFrame(frame: string): Outcome<unknown[], [error: unknown]> {
    return this.m_connector.executeCommand('setFrame', false, frame);
  }
}

export type IPodControl = PodControl;
