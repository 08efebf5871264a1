import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { OwnedManager } from '#core/user/OwnedManager';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { ScoreReport, type VehicleReportReply } from './ScoreReport';

/** Loads how a vehicle was driven, over all its time or lately. */
export class ScoreReportManager extends OwnedManager {
  static {
    Classes.createClass(ScoreReportManager, 'core.scoring.report.ScoreReportManager');
  }

  static readonly REPORT_SECTIONS = 'drive_report,scoring_events,mileage_percent,score_report,trips_percent';

  private readonly m_scoreReport = new HashTable<ScoreReport>();

  /** What was loaded last for a vehicle, whatever its time span. */
  getScoreReport(imei: string): ScoreReport | undefined {
    return this.m_scoreReport.getItem(imei);
  }

  /** Loads the last `timeSpan` seconds, or all; with `sections` also what the shares and events come to. */
  load(tracker: ITracker, timeSpan?: number, sections = false): Outcome<[], RequestFailure> {
    const fields = {
      ext_crm_id: tracker.getProfileId(),
      ...(timeSpan && writeSpan(timeSpan)),
      ...(sections && { sections: ScoreReportManager.REPORT_SECTIONS }),
    };
    const request = this.askService<VehicleReportReply>(urls.SCORING_VEHICLE_REPORT_URL, fields, {
      dataType: 'json',
    });
    return whileSelected(request).then((reply) => {
      const report = this.getScoreReport(tracker.getImei()) ?? new ScoreReport(tracker);
      report.loadFromData(reply);
      this.m_scoreReport.addItem(tracker.getImei(), report);
    });
  }
}

function writeSpan(seconds: number) {
  const end = toSeconds(now());
  const write = (time: number): string => new Date(1000 * time).toISOString();
  return { time_since: write(end - seconds), time_till: write(end) };
}

export type IScoreReportManager = ScoreReportManager;
