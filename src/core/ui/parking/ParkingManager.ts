import { ApplicationEvent } from '#core/application/IApplication';
import { type Outcome, resolved } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import type { ModesReply } from '#core/modes/Mode';
import { askInSession } from '#core/net/askInSession';
import type { Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Task } from '#core/utils/Task';
import { toList } from '#core/utils/toList';
import { now } from '#platform/clock';

/** Tells that the guard's state was asked for, or has changed. */
export const PARKING_UPDATED = 'PARKING_UPDATED';

const POLL_INTERVAL = 30 * 1000;

/** Whether the selected vehicle is guarded while it is parked. Whoever makes it disposes of it. */
export class ParkingManager extends Observable {
  static {
    Classes.createClass(ParkingManager, 'core.ui.parking.ParkingManager');
  }

  static readonly SECURITY_MODE: string = 'Security';
  static readonly SET_ON: string = 'SetOn';
  static readonly SET_OFF: string = 'SetOff';

  static {
    Consts.copyTo(ParkingManager);
  }

  /** Unknown until the service has told it of the selected vehicle. */
  private m_isParking?: boolean;
  /** Changes with the vehicle and with each switch: a reply to an earlier question is out of date. */
  private m_state = {};
  private readonly m_storage = LocalStorage.createTaggedStorage('ParkingManager');
  private readonly m_task = new Task({ func: () => this.load(), timeout: POLL_INTERVAL });
  private readonly m_onTrackerChanged = () => this.onTrackerChanged();

  constructor() {
    super();
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, this.m_onTrackerChanged);
    this.onTrackerChanged();
  }

  /** Ends the polls. */
  dispose(): void {
    this.m_state = {};
    this.m_task.stop();
    appDomain.app.off(ApplicationEvent.TRACKER_CHANGED, this.m_onTrackerChanged);
  }

  getIsKnown(): boolean {
    return this.m_isParking !== undefined;
  }

  getIsParking(): boolean {
    return this.m_isParking ?? false;
  }

  /** A failure is told even when the guard is followed no more: its user believes in what he has switched. */
  setIsParking(isParking: boolean): Outcome<unknown[], RequestFailure> {
    if (isParking === this.m_isParking) return resolved();
    const state = {};
    this.m_state = state;
    return this.sendIsParking(isParking).done(() => {
      if (state !== this.m_state) return;
      this.m_state = {};
      this.update(isParking);
    });
  }

  sendIsParking(isParking: boolean, withSetOffDate = false): Request<unknown> {
    const fields = {
      contractid: getContractId(),
      mode: ParkingManager.SECURITY_MODE,
      command: isParking ? ParkingManager.SET_ON : ParkingManager.SET_OFF,
      setoffdate: withSetOffDate ? now() / 1000 : '',
    };
    return askInSession(urls.CONTRACT_MODE_SET_URL, fields);
  }

  /** Whether this user has never been told what the guard does. */
  getIsFirstParking(): boolean {
    const key = getFirstParkingKey();
    return Boolean(key) && (this.m_storage.getItem(key!) || 'true') === 'true';
  }

  setIsFirstParking(isFirst: boolean): void {
    const key = getFirstParkingKey();
    if (key) this.m_storage.setItem(key, isFirst);
  }

  /** Asks for the state of the selected vehicle. */
  load(): Outcome<[], RequestFailure> {
    if (!appDomain.app.getTracker()) return resolved();
    const state = this.m_state;
    const request = askInSession<ModesReply>(urls.CONTRACT_MODE_GET_URL, { contractid: getContractId() });
    return whileWanted(request, () => state === this.m_state)
      .then(({ modes }) => {
        const entries = toList(modes ? modes.mode : undefined);
        const guard = entries.find(({ codename }) => codename === ParkingManager.SECURITY_MODE);
        if (guard) this.m_isParking = guard.active === 'True';
      })
      .always(() => this.trigger(PARKING_UPDATED));
  }

  private onTrackerChanged(): void {
    const state = {};
    this.m_state = state;
    this.update(undefined);
    if (!appDomain.app.getTracker()) return;
    appDomain.app
      .getTrackerManager()
      .checkLoaded()
      .done(() => {
        if (state !== this.m_state) return;
        this.m_task.start();
        this.m_task.callAnew();
      });
  }

  private update(isParking: boolean | undefined): void {
    this.m_isParking = isParking;
    this.trigger(PARKING_UPDATED);
  }
}

const getContractId = () => appDomain.app.getTracker()?.getProfileId();

function getFirstParkingKey(): string | undefined {
  const login = appDomain.app.getUser()?.getLogin();
  return login && `isFirstParking_${login}`;
}

export type IParkingManager = ParkingManager;
