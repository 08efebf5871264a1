import type { Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { hvAjax, type Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from '#core/user/OwnedManager';
import { Task } from '#core/utils/Task';
import { type PositionReply, TrackerPositionCrm } from './TrackerPositionCrm';

/** Asks the account service again and again where the selected vehicle is, and what its sensors say. */
export class TrackerPositionManager extends OwnedManager {
  static {
    Classes.createClass(TrackerPositionManager, 'core.routes.crm.TrackerPositionManager');
  }

  static readonly POSITION_GET_INTERVAL: number = 5000;

  static {
    Consts.copyTo(TrackerPositionManager);
  }

  private readonly m_position = new TrackerPositionCrm();
  /** Whose values the record holds. */
  private m_imei?: string;
  private readonly m_task = new Task({
    func: () => this.crmPositionGet(),
    timeout: TrackerPositionManager.POSITION_GET_INTERVAL,
  });

  override release(): void {
    super.release();
    this.stopGettingPosition();
  }

  /** The same record for all replies. */
  getTpmCrmManager(): TrackerPositionCrm {
    return this.m_position;
  }

  getTrackerPosition(): TrackerPositionCrm {
    return this.m_position;
  }

  /** Asks at once, and from then on again and again. Answers how the first request ends. */
  startGettingPosition(): Outcome<[], RequestFailure> {
    this.m_task.start();
    return this.crmPositionGet();
  }

  stopGettingPosition(): void {
    this.m_task.stop();
  }

  /** Without a selected tracker the one of the last visit counts, then one that somebody watches. */
  getActiveTrackerImei(): string | undefined {
    const { app } = appDomain;
    const selected = app.getTracker()?.getImei() ?? app.getLocalStorage().getItem('selectedTrackerImei');
    if (selected) return selected;
    const trackers = app.getTrackerManager().getTrackers().toArray();
    return (trackers.findLast((tracker) => tracker.isWatchAvailable()) ?? trackers[0])?.getImei();
  }

  getPosition(imei: string | undefined): Request<PositionReply> {
    // The service knows the session as the last field. `askInSession` puts it first.
    const data = { imei, needsensors: true, sessionid: appDomain.app.getUser().getSessionId() };
    return hvAjax(urls.GET_POSITION_CRM_URL, { type: 'POST', keepClear: true, data });
  }

  crmPositionGet(): Outcome<[], RequestFailure> {
    const imei = this.getActiveTrackerImei();
    if (imei !== this.m_imei) this.m_position.clear();
    this.m_imei = imei;
    const isSame = () => imei === this.getActiveTrackerImei();
    return whileWanted(this.whileInUse(this.getPosition(imei)), isSame).then((reply) => {
      if (reply.position) this.m_position.loadFromData(reply);
    });
  }
}
