import { ApplicationEvent } from '#core/application/IApplication';
import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { whileSelected } from '#core/trackers/whileSelected';
import { ScoreReportCrm, type ScoreReportReply } from './ScoreReportCrm';

type Loading = Outcome<[], RequestFailure>;

/** Loads what all trips come to. */
export class ScoreReportCrmManager {
  static {
    Classes.createClass(ScoreReportCrmManager, 'core.scoring.report.ScoreReportCrmManager');
  }

  private m_scoreReport?: ScoreReportCrm;

  constructor() {
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => {
      this.m_scoreReport = undefined;
    });
  }

  /** The one that was loaded last for the selected vehicle. */
  getScoreReport(): ScoreReportCrm | undefined {
    return this.m_scoreReport;
  }

  /** The trips of the driver, with whatever vehicle. */
  load(): Loading {
    return this.request(urls.VEHICLE_DRIVER_STATISTICS_CRM_URL);
  }

  /** The trips of the selected vehicle. */
  loadContractStatistics(): Loading {
    const contractid = appDomain.app.getTracker()?.getProfileId();
    return this.request(urls.CONTRACT_STATISTICS_CRM_URL, { contractid });
  }

  private request(url: string, fields?: RequestData): Loading {
    const request = askInSession<ScoreReportReply>(url, fields, { dataType: 'json' });
    return whileSelected(request).then((reply) => {
      const report = new ScoreReportCrm();
      report.loadFromData(reply);
      report.contractLoadFromData(reply);
      this.m_scoreReport = report;
    });
  }
}

export type IScoreReportCrmManager = ScoreReportCrmManager;
