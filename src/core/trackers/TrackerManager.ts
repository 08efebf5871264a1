import { Deferred, follow, type Outcome } from '#core/base/Deferred';
import type { IUpdatable } from '#core/base/IUpdatable';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { ItemCall } from '#core/collections/IWatchableCollectionView';
import { updateRecords } from '#core/collections/updateRecords';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { IManager } from '#core/managers/IManager';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import { makeCheckSum } from '#core/net/makeCheckSum';
import type { RequestFailure } from '#core/net/RequestFailure';
import { RateEvent } from '#core/rates/events/RateEvent';
import type { IRateManager } from '#core/rates/IRateManager';
import * as ServiceIds from '#core/rates/ServiceIds';
import type { ICurrentRouteManager } from '#core/routes/ICurrentRouteManager';
import type { IRoute } from '#core/routes/IRoute';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { System } from '#core/system/System';
import type { AccountInfoReply } from '#core/user/AccountInfoReply';
import { AwaitedManager } from '#core/user/AwaitedManager';
import { type AccountUpdate, UserEvent } from '#core/user/events/UserEvent';
import type { IUser } from '#core/user/IUser';
import { TelephoneNumber } from '#core/utils/TelephoneNumber';
import { toList } from '#core/utils/toList';
import type { ITracker } from './ITracker';
import type { ITrackerManager, TrackerActivation } from './ITrackerManager';
import { Tracker } from './Tracker';

type Answer = Outcome<unknown[], RequestFailure>;

const ROUTE_CHANGES = ['setPoints', 'addPoints'] as const;

/**
 * The trackers of the signed-in user. Each account load brings them up to date; the tariffs say what may
 * be seen of them, and the live routes where they are.
 */
export class TrackerManager extends AwaitedManager implements ITrackerManager, IUpdatable {
  static {
    Classes.createClass(TrackerManager, 'core.trackers.TrackerManager');
    Classes.inherit(TrackerManager, IManager);
  }

  /** Positions grow old, so the statuses are derived anew after this time. */
  static readonly TRACKER_UPDATE_STATUS_TIMEOUT: number = 10_000;

  static {
    Consts.copyTo(TrackerManager);
  }

  private readonly m_trackers = new HashTableCollection<ITracker>();
  private m_user?: IUser;
  private m_rateManager?: IRateManager;
  private m_currentRouteManager?: ICurrentRouteManager;
  /** The time until the statuses are derived again. */
  private m_timer = 1;

  private readonly m_onUserUpdated = (_event: unknown, { data }: AccountUpdate) => this.onUserUpdated(data);
  private readonly m_onRatesUpdated = () => this.updateTrackers();
  private readonly m_onRoutesUpdated = (calls: ItemCall<IRoute>[]) => this.followRoutes(calls);

  override setParams({ user, currentRouteManager }: Parameters<ITrackerManager['setParams']>[0]): void {
    if (user && !this.m_user) this.onCreated(user);
    if (!currentRouteManager) return;
    this.m_currentRouteManager = currentRouteManager;
    currentRouteManager.getRoutes().addItemsWatch(ROUTE_CHANGES, this.m_onRoutesUpdated);
  }

  override release(): void {
    super.release();
    System.unRegister(this);
    this.m_rateManager?.off(RateEvent.RATES_UPDATED, this.m_onRatesUpdated);
    this.m_user?.off(UserEvent.UPDATED, this.m_onUserUpdated);
    this.m_currentRouteManager?.getRoutes().removeItemsWatch(ROUTE_CHANGES, this.m_onRoutesUpdated);
  }

  getCollection(): IHashTableCollection<ITracker> {
    return this.m_trackers;
  }

  getTrackers(): IHashTableCollection<ITracker> {
    return this.m_trackers;
  }

  getRateManager(): IRateManager {
    return this.m_rateManager!;
  }

  getTrackerByProfileId(profileId: string | number): ITracker | undefined {
    const id = String(profileId);
    return this.m_trackers.toArray().findLast((tracker) => String(tracker.getProfileId()) === id);
  }

  update(milliseconds: number): void {
    this.m_timer -= milliseconds;
    if (this.m_timer > 0) return;
    this.m_timer = TrackerManager.TRACKER_UPDATE_STATUS_TIMEOUT;
    this.m_trackers.forEach((tracker) => {
      tracker.updateStatus();
    });
  }

  addTracker(tracker: ITracker, extraFields?: Record<string, string | number>): Answer {
    return this.add({ ...describe(tracker), ...extraFields });
  }

  addTrackerByKey(tracker: ITracker, operatorKey: string, rateId: string, userId: string): Answer {
    return makeCheckSum(operatorKey, tracker.getImei(), rateId, userId).then((CheckSum) => {
      const data = { ...describe(tracker), rateid: rateId, userid: userId, CheckSum };
      return hvAjax(accountUrls.TRACKER_ADD_URL, { type: 'POST', data });
    }) as Answer;
  }

  addTrackerWithSim(imei: string): Answer {
    return withSim((uid) => this.add({ imei, iconid: 0, name: imei, comment: '', uid }));
  }

  assignTrackerWithSim({ sessionid, imei }: { sessionid: string; imei: string }): Answer {
    return withSim((uid) =>
      hvAjax(accountUrls.TRACKER_SIM_CARD_ASSIGN_URL, { data: { sessionid, imei, uid } }),
    );
  }

  activateTracker({ sessionId, imei, trackerProfileId, rateid }: TrackerActivation): Answer {
    const data = {
      sessionid: sessionId,
      imei,
      trackerProfileid: trackerProfileId,
      blockserialnumber: imei,
      rateid,
    };
    return hvAjax(accountUrls.TRACKER_ACTIVATION_URL, { data });
  }

  private add(fields: RequestData): Answer {
    const data = { sessionid: this.m_user?.getSessionId(), rateid: consts.TRACKER_ADD_RATE_ID, ...fields };
    return hvAjax(accountUrls.TRACKER_ADD_URL, { type: 'POST', data });
  }

  private onCreated(user: IUser): void {
    this.m_user = user;
    this.m_rateManager = user.getRateManager();
    this.m_rateManager.on(RateEvent.RATES_UPDATED, this.m_onRatesUpdated);
    user.on(UserEvent.UPDATED, this.m_onUserUpdated);
    this.m_trackers.addItemsWatch(['setMonitoringEnabled'], startLiveRoutes);
    this.m_dfdCreated.resolve();
    this.whileInUse(user.checkLoaded()).done(this.m_onUserUpdated);
  }

  private onUserUpdated({ trackers }: AccountInfoReply): void {
    const entries = toList(trackers).filter(({ imei }) => imei);
    changeAtOnce(this.m_trackers, () => {
      updateRecords(this.m_trackers, entries, {
        getKey: ({ imei }) => imei,
        make: () => new Tracker(this.m_user!),
      });
      this.updateTrackers();
    });
    System.register(this);
    this.m_dfdLoaded.resolve();
  }

  private updateTrackers(): void {
    const rates = this.getRateManager();
    this.m_trackers.forEach((tracker) => {
      tracker.setMonitoringBlocked(!rates.getEnabledService(tracker, ServiceIds.TRACKER_MONITORING));
      const isRouteEnabled = Boolean(rates.getEnabledService(tracker, ServiceIds.TRACKER_ROUTE));
      if (isRouteEnabled !== tracker.getRouteEnabled()) tracker.setRouteEnabled(isRouteEnabled);
    });
  }

  private followRoutes(calls: ItemCall<IRoute>[]): void {
    for (const route of new Set(calls.map(({ currentTarget }) => currentTarget))) {
      this.m_trackers.getItem(route.getImei() ?? '')?.setRoutePoint(route.getLastPoint());
    }
  }
}

/** Whoever is watched moves by his live route. The manager of these works from its first call on. */
const startLiveRoutes = (calls: ItemCall<ITracker>[]): void => {
  if (calls.some(({ currentTarget }) => currentTarget.getMonitoringEnabled()))
    appDomain.app.getCurrentRouteManager?.();
};

/** What the server is told of a tracker that it shall add. */
const describe = (tracker: ITracker): RequestData => ({
  imei: tracker.getImei(),
  iconid: tracker.getIconId(),
  name: tracker.getName(),
  comment: tracker.getComment(),
});

/** Sends what needs the serial of the phone's SIM, if the phone tells it. */
function withSim(send: (simSerial: string) => Answer): Answer {
  const result = new Deferred<unknown[], RequestFailure>();
  TelephoneNumber.get()
    .done(({ simSerial }) => follow(send(simSerial), result))
    .fail(() => result.reject(undefined, 'errorGettingPhoneNumber'));
  return result.promise();
}
