import { Deferred, type Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { askInSession } from '#core/net/askInSession';
import { isCancelled } from '#core/net/cancelled';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { ActivationStatus } from './ActivationStatus';
import type { IActivationTask } from './IActivationTask';

export interface ContractStatusReply {
  contract?: {
    /** "true" when the unit works. */
    installationstatus?: string;
    statusname?: string;
  };
}

type Check = Deferred<[ActivationStatus], [ActivationStatus]>;

/** Asks the server again and again whether a tracker is activated, until it is, or somebody stops it. */
export class ActivationTask implements IActivationTask {
  static {
    Classes.createClass(ActivationTask, 'core.trackers.profiles.ActivationTask');
  }

  /** Milliseconds before the first question, and from each answer to the next. */
  static readonly CHECK_TIMEOUT: number = 5000;

  static {
    Consts.copyTo(ActivationTask);
  }

  private m_status: ActivationStatus = ActivationStatus.NONE;
  private m_statusName?: string;
  private m_timer?: Timer;
  private m_check?: Check;

  constructor(private m_imei: string) {}

  getImei(): string {
    return this.m_imei;
  }

  setImei(imei: string): void {
    if (imei === this.m_imei) return;
    this.m_imei = imei;
    this.m_statusName = undefined;
    this.setStatus(ActivationStatus.NONE);
  }

  getStatus(): ActivationStatus {
    return this.m_status;
  }

  getStatusName(): string | undefined {
    return this.m_statusName;
  }

  startCheck(): Outcome<[ActivationStatus], [ActivationStatus]> {
    if (!this.m_check) {
      this.m_check = new Deferred();
      this.askLater(this.m_check);
    }
    if (this.m_status !== ActivationStatus.ACTIVATING) this.setStatus(ActivationStatus.ACTIVATING);
    return this.m_check.promise();
  }

  /** An answer that is still to come changes nothing. */
  stopCheck(): void {
    cancel(this.m_timer);
    if (this.m_status === ActivationStatus.ACTIVATING) this.setStatus(ActivationStatus.NONE);
    this.m_check = undefined;
  }

  private setStatus(status: ActivationStatus): void {
    this.m_status = status;
    this.m_check?.notify(status);
  }

  private askLater(check: Check): void {
    this.m_timer = after(ActivationTask.CHECK_TIMEOUT, () => this.ask(check));
  }

  private ask(check: Check): void {
    const imei = this.m_imei;
    const request = askInSession<ContractStatusReply>(urls.CHECK_ACTIVATION_URL, { imei });
    // What was said of another tracker says nothing of this one.
    whileWanted(request, () => imei === this.m_imei)
      .done(({ contract }) => {
        if (check !== this.m_check) return;
        if (contract) this.m_statusName = contract.statusname;
        if (contract?.installationstatus === 'true') this.end(ActivationStatus.INSTALLED);
        else this.askLater(check);
      })
      .fail((...failure) => {
        if (check !== this.m_check) return;
        // A renewed sign-in took the session from under it, or another tracker is meant by now.
        if (isCancelled(failure)) this.askLater(check);
        else this.end(ActivationStatus.ERROR);
      });
  }

  private end(status: ActivationStatus): void {
    const check = this.m_check!;
    this.setStatus(status);
    this.m_check = undefined;
    if (status === ActivationStatus.ERROR) check.reject(status);
    else check.resolve(status);
  }
}
