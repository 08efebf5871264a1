import type { Outcome } from '#core/base/Deferred';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { isTrue } from '#core/utils/isTrue';
import { withGetters } from '#core/utils/withGetters';
import { CrashEditor } from './CrashEditor';

export interface CrashEntry {
  crashlogid?: string | number;
  address?: string;
  /** Unix time, in seconds. */
  time?: string | number;
  maxaccelerationx?: string | number;
  maxaccelerationy?: string | number;
  maxaccelerationz?: string | number;
  /** In km/h. */
  speed?: string | number;
  confirmedcrash?: string | boolean;
  description?: string;
  longitude: string | number;
  latitude: string | number;
  // Only in the list of all vehicles
  contractid?: string | number;
  trackername?: string;
  isuserdefinedcrash?: string | boolean;
}

const EMPTY: CrashEntry = { longitude: 0, latitude: 0 };

const GETTERS = {
  getId: 'crashlogid',
  getAddress: 'address',
  getLng: 'longitude',
  getLat: 'latitude',
} as const;

/** A crash that the service suspects; the driver knows whether it was one. */
export class Crash extends withGetters(EMPTY, GETTERS) {
  static {
    Classes.createClass(Crash, 'core.crash.Crash');
  }

  private m_isConfirmed = false;
  private m_description?: string;

  loadFromData(entry: CrashEntry): void {
    this.m_entry = entry;
    this.m_isConfirmed = isTrue(entry.confirmedcrash);
    this.m_description = entry.description;
  }

  getRaw(): CrashEntry {
    return this.m_entry;
  }

  /** Unix time, in whole seconds; 0 where the service doesn't know it. */
  getTime(): number {
    return Number.parseInt(String(this.m_entry.time), 10) || 0;
  }

  getDate(): Date | undefined {
    const time = this.getTime();
    return time ? new Date(time * 1000) : undefined;
  }

  getMaxAccel(): { x: number; y: number; z: number } {
    const { maxaccelerationx: x, maxaccelerationy: y, maxaccelerationz: z } = this.m_entry;
    return { x: Number(x), y: Number(y), z: Number(z) };
  }

  getSpeed(): number {
    return Number(this.m_entry.speed) || 0;
  }

  getIsConfirmed(): boolean {
    return this.m_isConfirmed;
  }

  setIsConfirmed(isConfirmed: boolean): void {
    this.m_isConfirmed = isConfirmed;
  }

  getCrashDesc(): string | undefined {
    return this.m_description;
  }

  setCrashDesc(description: string): void {
    this.m_description = description;
  }

  /** The address of a report about the crash, for the system's browser. */
  getReportUrl(): string {
    const query = new URLSearchParams({
      sessionid: appDomain.app.getUser().getSessionId() ?? '',
      locale: appDomain.app.getLocale(),
      CrashLogId: String(this.getId()),
      TrackerProfileId: this.getReportContractId(),
    });
    return `${urls.TRACKER_CRASH_REPORT_URL}?${query}`;
  }

  setIsConfirmedCrash(crashId = this.getId()): Outcome<[], RequestFailure> {
    return this.answer(urls.TRACKER_CRASH_CONFIRM_URL, crashId, true);
  }

  setIsFalseCrash(crashId = this.getId()): Outcome<[], RequestFailure> {
    return this.answer(urls.TRACKER_CRASH_MARK_FALSE_URL, crashId, false);
  }

  createEditor(): CrashEditor {
    return new CrashEditor({ tracker: appDomain.app.getTracker() });
  }

  protected getReportContractId(): string {
    return String(appDomain.app.getTracker()?.getProfileId());
  }

  private answer(
    url: string,
    crashlogid: string | number | undefined,
    isCrash: boolean,
  ): Outcome<[], RequestFailure> {
    const data = { sessionId: appDomain.app.getUser().getSessionId(), crashlogid };
    return hvAjax(url, { data }).then(() => this.setIsConfirmed(isCrash));
  }
}

export type ICrash = Crash;
