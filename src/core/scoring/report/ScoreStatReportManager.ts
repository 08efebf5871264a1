import { type Outcome, resolved } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import { OwnedManager } from '#core/user/OwnedManager';
import { ScoreStatReport, type WeeksReply } from './ScoreStatReport';

/** Loads how far a vehicle went this week and last week, and for what. */
export class ScoreStatReportManager extends OwnedManager {
  static {
    Classes.createClass(ScoreStatReportManager, 'core.scoring.report.ScoreStatReportManager');
  }

  private readonly m_scoreStatReport = new HashTable<ScoreStatReport>();

  getScoreStatReport(imei: string): ScoreStatReport | undefined {
    return this.m_scoreStatReport.getItem(imei);
  }

  /** With `loadIfNotExists` a report that is there will do. */
  load(
    tracker: ITracker,
    loadIfNotExists = false,
    limit?: number,
    offset?: number,
  ): Outcome<[ScoreStatReport], RequestFailure> {
    const imei = tracker.getImei();
    const known = this.getScoreStatReport(imei);
    if (known && loadIfNotExists) return resolved(known);
    const fields = {
      ext_crm_id: tracker.getProfileId(),
      limit: limit ?? '',
      offset: offset ?? '',
      imei,
    };
    const request = this.askService<WeeksReply>(urls.SCORING_STAT_REPORT_URL, fields, { dataType: 'json' });
    return whileSelected(request).then((reply) => {
      const report = this.getScoreStatReport(imei) ?? new ScoreStatReport(tracker);
      report.loadFromData(reply);
      this.m_scoreStatReport.addItem(imei, report);
      return report;
    });
  }
}

export type IScoreStatReportManager = ScoreStatReportManager;
