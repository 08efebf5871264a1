import { Classes } from '#core/system/Classes';
import { isTrue } from '#core/utils/isTrue';
import { Crash } from './Crash';

/** A crash in the list of all vehicles, which tells whose it is. */
export class CrashCrm extends Crash {
  static {
    Classes.createClass(CrashCrm, 'core.crash.CrashCrm');
  }

  getContractId(): string | number {
    return this.m_entry.contractid ?? 0;
  }

  getTrackerName(): string | undefined {
    return this.m_entry.trackername;
  }

  /** Whether somebody has reported it, and not the tracker. */
  getCreatedByUser(): boolean {
    return isTrue(this.m_entry.isuserdefinedcrash);
  }

  protected override getReportContractId(): string {
    return String(this.getContractId());
  }
}

export type ICrashCrm = CrashCrm;
