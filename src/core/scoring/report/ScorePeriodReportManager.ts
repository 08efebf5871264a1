import { type Outcome, resolved } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { OwnedManager } from '#core/user/OwnedManager';
import { ScorePeriodReport, type VehiclePeriodsReply } from './ScorePeriodReport';

/** Loads how a vehicle was driven in each period of its contract. */
export class ScorePeriodReportManager extends OwnedManager {
  static {
    Classes.createClass(ScorePeriodReportManager, 'core.scoring.report.ScorePeriodReportManager');
  }

  private readonly m_scorePeriodReport = new HashTable<ScorePeriodReport>();

  getScorePeriodReport(imei: string): ScorePeriodReport | undefined {
    return this.m_scorePeriodReport.getItem(imei);
  }

  /** Loads the newest `limit` periods, or all. With `loadIfNotExists` a report that is there will do. */
  load(
    tracker: ITracker,
    loadIfNotExists = false,
    limit?: number,
  ): Outcome<[ScorePeriodReport], RequestFailure> {
    const imei = tracker.getImei();
    const known = this.getScorePeriodReport(imei);
    if (known && loadIfNotExists) return resolved(known);
    const fields = {
      ext_crm_id: tracker.getProfileId(),
      ...(consts.TRIPS_PERCENT && { sections: 'trips_percent' }),
      ...(limit && { limit }),
    };
    const request = this.askService<VehiclePeriodsReply>(urls.SCORING_VEHICLE_PERIODS_URL, fields, {
      dataType: 'json',
    });
    return whileSelected(request).then((reply) => {
      const report = this.getScorePeriodReport(imei) ?? new ScorePeriodReport(tracker);
      report.loadFromData(reply);
      this.m_scorePeriodReport.addItem(imei, report);
      return report;
    });
  }
}

export type IScorePeriodReportManager = ScorePeriodReportManager;
