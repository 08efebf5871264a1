import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { WithFields } from '#core/utils/WithFields';
import type { CrashInfo } from './CrashInfo';

interface CrashFields {
  id?: string | number;
  date?: Date;
  maxAccel?: { x: number; y: number; z: number };
  speed: number;
  raw?: object;
  /** The crash that is described. */
  crashId?: string | number;
  address?: string;
  lat?: string | number;
  lng?: string | number;
  time?: Date;
  crashDesc?: string;
}

const FIELDS: CrashFields = {
  id: undefined,
  date: undefined,
  maxAccel: undefined,
  speed: 0,
  raw: undefined,
  crashId: undefined,
  address: undefined,
  lat: undefined,
  lng: undefined,
  time: undefined,
  crashDesc: undefined,
};

/** What the driver writes about a crash. It only holds the values. */
export class CrashEditor extends WithFields(class {}, FIELDS, 'set') {
  static {
    Classes.createClass(CrashEditor, 'core.crash.CrashEditor');
  }

  private readonly m_tracker: ITracker | null;
  private m_info?: CrashInfo;

  constructor({ tracker = null }: { tracker?: ITracker | null } = {}) {
    super();
    this.m_tracker = tracker;
  }

  /** Puts down what the fields hold now. */
  setCrashInfo(): void {
    const { app } = appDomain;
    this.m_info = {
      sessionId: app.getUser().getSessionId(),
      locale: app.getLocale(),
      contractid: this.findContractId(),
      longitude: this.getLng(),
      latitude: this.getLat(),
      address: this.getAddress(),
      description: this.getCrashDesc(),
    };
  }

  getCrashInfo(): CrashInfo | undefined {
    return this.m_info;
  }

  protected findContractId(): string | number | undefined {
    return this.m_tracker?.getProfileId();
  }
}

export type ICrashEditor = CrashEditor;
