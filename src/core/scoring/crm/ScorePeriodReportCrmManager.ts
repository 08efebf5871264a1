import { ApplicationEvent } from '#core/application/IApplication';
import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import { whileSelected } from '#core/trackers/whileSelected';
import { type PeriodsReply, ScorePeriodReportCrm } from './ScorePeriodReportCrm';

/** Loads how the present month or week compares with the one before. */
export class ScorePeriodReportCrmManager {
  static {
    Classes.createClass(ScorePeriodReportCrmManager, 'core.scoring.crm.ScorePeriodReportCrmManager');
  }

  private readonly m_scorePeriodReport = new HashTable<ScorePeriodReportCrm>();

  constructor() {
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => this.m_scorePeriodReport.removeAllItems());
  }

  /** The report that was loaded last for a type of period, or without one under "Driver". */
  getScorePeriodReport(key: string): ScorePeriodReportCrm | undefined {
    return this.m_scorePeriodReport.getItem(key);
  }

  /** Loads the newest periods of a type, one of `consts.PERIOD_TYPES`. */
  load(limit?: number, periodType?: string): Outcome<[ScorePeriodReportCrm], RequestFailure> {
    const tracker = appDomain.app.getTracker();
    const fields = {
      // The service knows it right after the session. `dataType` alone puts it last.
      o: 'json',
      ...(tracker && { contractid: tracker.getProfileId() }),
      ...(periodType && { periodtype: periodType }),
      ...(limit !== undefined && { limit }),
    };
    return whileSelected(
      askInSession<PeriodsReply>(urls.SCORING_PERIODS_REPORT_URL, fields, { dataType: 'json' }),
    ).then((reply) => {
      const report = new ScorePeriodReportCrm();
      report.loadFromData(reply);
      this.m_scorePeriodReport.addItem(periodType || 'Driver', report);
      return report;
    });
  }
}

export type IScorePeriodReportCrmManager = ScorePeriodReportCrmManager;
