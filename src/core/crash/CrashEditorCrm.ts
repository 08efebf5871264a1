import { Classes } from '#core/system/Classes';
import { CrashEditor } from './CrashEditor';

/** What the driver writes about a crash of any of his vehicles. */
export class CrashEditorCrm extends CrashEditor {
  static {
    Classes.createClass(CrashEditorCrm, 'core.crash.CrashEditorCrm');
  }

  private m_trackerName?: string;
  private m_contractId?: string | number;
  private m_isNew = false;

  getTrackerName(): string | undefined {
    return this.m_trackerName;
  }

  setTrackerName(name: string | undefined): void {
    this.m_trackerName = name;
  }

  getContractId(): string | number | undefined {
    return this.m_contractId;
  }

  setContractId(contractId: string | number): void {
    this.m_contractId = contractId;
  }

  getIsNew(): boolean {
    return this.m_isNew;
  }

  setIsNew(isNew: boolean): void {
    this.m_isNew = isNew;
  }

  protected override findContractId(): string | number | undefined {
    return this.m_contractId ?? super.findContractId();
  }
}

export type ICrashEditorCrm = CrashEditorCrm;
