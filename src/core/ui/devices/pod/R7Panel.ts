import type { Outcome } from '#core/base/Deferred';
import type { ServiceVersionInfo } from '#core/devices/pod/service/IR7BluetoothService';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Button } from '#core/ui/common/Button';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { setOptions } from '#core/ui/common/optionSets';
import type { TextInput } from '#core/ui/common/TextInput';
import { format } from '#core/utils/format';
import { after } from '#platform/clock';
import { composeMail } from '#platform/mail';
import { settings } from '#platform/settings';
import { BaseR7Control } from './BaseR7Control';
import { chooseTracker } from './chooseTracker';
import {
  explainBluetooth,
  explainServer,
  explainTracker,
  isTapRequired,
  type LinkState,
} from './explainLink';
import { formatLogSize } from './formatLogSize';
import { explainOnTap, showLinkChain, showLinkDetails } from './linkChain';
import { wasStopped } from './wasStopped';

/** Milliseconds after which the switch can be used again. */
const SWITCH_REST = 1000;

const VERSION =
  'product: {product}, transport: {transport}, application: {application}, label: {label}, ver: {ver}, bank: {bank}';

export interface Report {
  subject: string;
  text: string;
}

/** The owner's panel for the link to his R7: one switch, and how phone, tracker and server stand. */
export abstract class R7Panel extends BaseR7Control {
  static {
    Classes.createClass(R7Panel, 'core.ui.devices.pod.R7Panel');
    setOptions(R7Panel, { default: { skin: 'r7Panel' } });
  }

  /** How often the tracker's log comes over, in milliseconds. */
  static readonly DOWNLOAD_LOG_INTERVAL = 10 * 1000;

  override onCreated(): void {
    super.onCreated();
    WatchHelper.addWatch('getSelected', this.getSwitch(), () => {
      if (this.getSwitch().getSelected()) this.start();
      else this.stop();
    });
    explainOnTap(this, {
      bluetoothContainer: () => this.getBluetoothInfo(),
      connectBlockContainer: () => this.getBlockInfo(),
      serverContainer: () => this.getServerInfo(),
    });
    this.onTap('chooseButton', () => chooseTracker().done(() => appDomain.app.getR7Connector().start()));
    this.onTap('detailsButton', () => this.showDetails());
    this.onTap('debugButton', () =>
      this.ui('debugContainer')!.setVisible(this.ui<Button>('debugButton')!.getPressed()),
    );
    this.onTap('sendReportButton', () => this.sendReport());
    this.onTap('eraseLogButton', () => this.eraseLog());
    this.onTap('fwButton', () =>
      this.tellResult(this.readVersion().then((version) => format(VERSION, version))),
    );
    this.onTap('sendFrameButton', () => {
      const frame = this.ui<TextInput>('frameInput')!.getText();
      this.tellResult(this.sendFrame(frame).then(() => 'Frame is sent!'));
    });
  }

  /** Several calls in one go start once. */
  start(): void {
    this.callLater(this.switchOn);
  }

  stop(): void {
    this.m_log.trace('stop');
    this.ui('contentContainer')!.setVisible(false);
    this.restSwitch(this.stopLink().always(() => this.m_log.trace('onStopped')));
  }

  getBluetoothInfo(): string {
    return Strings.get(explainBluetooth(this.readLink()).textId);
  }

  getBlockInfo(): string {
    return Strings.get(explainTracker(this.readLink()).textId);
  }

  getServerInfo(): string {
    return Strings.get(explainServer(this.readLink()).textId);
  }

  protected override begin(): void {
    this.watch(WatchHelper.addWatch);
    this.refreshSwitch();
    this.refresh();
    this.showDetails();
  }

  /** The link goes on without the page. */
  protected override end(): void {
    this.watch(WatchHelper.removeWatch);
  }

  protected abstract readLink(): LinkState;

  protected abstract getIsRunning(): boolean;

  /** Adds or removes what follows the link. */
  protected abstract watch(change: typeof WatchHelper.addWatch): void;

  /** Settled when the switch may be used again. */
  protected abstract startLink(): Outcome;

  protected abstract stopLink(): Outcome;

  protected abstract readReport(): Outcome<[Report], [error: unknown]>;

  protected abstract eraseLog(): void;

  protected abstract readVersion(): Outcome<[ServiceVersionInfo], [error: unknown]>;

  protected abstract sendFrame(frame: string): Outcome<unknown[], [error: unknown]>;

  /** A switch that is moved here does what it does under a finger. */
  protected readonly refreshSwitch = (): void => {
    const isRunning = this.getIsRunning();
    if (this.getSwitch().getSelected() !== isRunning) this.getSwitch().setSelected(isRunning);
    this.ui('contentContainer')!.setVisible(isRunning);
    this.ui('tapLabel')!.setVisible(!isRunning);
  };

  protected readonly refreshLater = (): void => this.callLater(this.refresh);

  /** Tells how something ended that the user asked for, as long as he waits for it. */
  protected tellResult(result: Outcome<[text: string], [error: unknown]>): void {
    const tell = (text: string, titleId: string) =>
      appDomain.app.getUIManager().alert(text, Strings.get(titleId));
    this.whenHere(result)
      .done((text) => tell(text, 'OK'))
      .fail((error) => {
        if (!wasStopped(error)) tell(String(error ?? ''), 'ERROR');
      });
  }

  private switchOn(): void {
    this.m_log.trace('start');
    this.restSwitch(this.startLink());
  }

  private restSwitch(job: Outcome): void {
    const hadFocus = this.getSwitch().get$Dom()[0]!.contains(document.activeElement);
    this.getSwitch().setDisabled(true);
    const wake = () => {
      this.getSwitch().setDisabled(false);
      // What rests loses the keyboard, which nobody else may have taken meanwhile.
      if (hadFocus && document.activeElement === document.body) this.getSwitch().focus();
    };
    job.always(() => after(SWITCH_REST, wake));
  }

  private getSwitch(): Checkbox {
    return this.ui<Checkbox>('startServiceCheckbox')!;
  }

  private refresh(): void {
    const link = this.readLink();
    const problem = showLinkChain(this, link).find(({ isProblem }) => isProblem);
    this.tell(Strings.get(problem?.textId ?? 'OK_PROCESS'), Boolean(problem));
    this.ui('chooseButton')!.setVisible(isTapRequired(link.downloadError));
    showLinkDetails(this, link);
    this.jq('logSizeLabel').text(formatLogSize(link.totalSize));
  }

  private showDetails(): void {
    const button = this.ui<Button>('detailsButton')!;
    const isOpen = button.getPressed();
    this.ui('detailsContainer')!.setVisible(isOpen);
    button.setMarkup(Strings.get(isOpen ? 'DETAILS_CLOSE' : 'DETAILS_OPEN'));
  }

  private sendReport(): void {
    const tell = (text: string) => appDomain.app.getUIManager().alert(text, Strings.get('ERROR'));
    this.readReport()
      .done(({ subject, text }) => {
        composeMail({ recipients: settings.reportRecipients, subject, body: text }).catch((error) =>
          tell(`Fail to send email: ${error}\n${text}`),
        );
      })
      .fail((error) => tell(`Fail to get service_logText: ${error}`));
  }
}
