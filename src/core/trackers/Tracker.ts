import { GeoObject } from '#core/geo/GeoObject';
import { GeoPoint } from '#core/math/GeoPoint';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { withGetters } from '#core/utils/withGetters';
import {
  deriveStatuses,
  MONITORING_BLOCKED,
  MONITORING_DISABLED,
  NO_DATA,
  type TrackerStatuses,
} from './deriveStatuses';
import { ITracker, type TrackerEntry } from './ITracker';
import type { ITrackerEditor } from './ITrackerEditor';
import { TrackerBlockedStatus } from './TrackerBlockedStatus';
import { TrackerDataStatus } from './TrackerDataStatus';
import { TrackerEditor } from './TrackerEditor';
import { TrackerMovementStatus } from './TrackerMovementStatus';
import { TrackerStatus } from './TrackerStatus';

/** Unlike other flags these are set only when they are written so. */
const isExactlyTrue = (value: unknown): boolean => value === true || value === 'True';

/** What the account's data say of a tracker, with what the user has edited since. */
const NOTHING: TrackerEntry = { imei: '', comment: '', Autorenewal: false };
const GETTERS = {
  getIconId: 'icon',
  getIconColor: 'color',
  getRegCode: 'regcode',
  getComment: 'comment',
  getProfileId: 'trackerprofileid',
  getCarType: 'cartype',
  getBlockTypeCodeName: 'blocktypecodename',
  getAuthKey: 'authkey',
  getBlockedStatusReason: 'blockedstatusReason',
  getAutorenewal: 'Autorenewal',
  getServiceEndDate: 'serviceenddate',
} as const;

/**
 * One telematics unit of the customer. Its statuses follow from its newest point, from whether a screen
 * watches it and from what its tariff allows. It has no position before its first point.
 */
export class Tracker extends withGetters(NOTHING, GETTERS, GeoObject) implements ITracker {
  static {
    Classes.createClass(Tracker, 'core.trackers.Tracker');
    Classes.inherit(Tracker, ITracker);
  }

  protected m_isActivated = true;
  protected m_policyAccepted = false;

  protected m_routePoint?: IRoutePoint;
  protected m_lastRoutePoint?: IRoutePoint;
  /** How many screens watch the tracker. */
  protected m_monitoringEnabled = 0;
  protected m_monitoringBlocked = false;
  protected m_routeEnabled = false;
  protected m_watch = false;
  protected m_azimuth?: number;
  protected m_status: TrackerStatus = TrackerStatus.NO_DATA;
  protected m_dataStatus: TrackerDataStatus = TrackerDataStatus.NO_DATA;
  protected m_movementStatus: TrackerMovementStatus = TrackerMovementStatus.NO_DATA;

  constructor(protected readonly m_user: IUser) {
    super();
  }

  getImei(): string {
    return this.m_entry.imei;
  }

  getName(): string {
    return String(this.m_entry.name ?? '').trim() || this.m_entry.imei;
  }

  setCarType(carType: TrackerEntry['cartype']): void {
    this.m_entry.cartype = carType;
  }

  getBlockedStatus(): number {
    return this.m_entry.blockedstatus ?? TrackerBlockedStatus.NONE;
  }

  getIsActivated(): boolean {
    return this.m_isActivated;
  }

  setIsActivated(isActivated: boolean): void {
    this.m_isActivated = isActivated;
  }

  getPolicyAccepted(): boolean {
    return this.m_policyAccepted;
  }

  setPolicyAccepted(policyAccepted: boolean): void {
    this.m_policyAccepted = policyAccepted;
  }

  getRoutePoint(): IRoutePoint | undefined {
    return this.getMonitoringEnabled() ? this.m_routePoint : undefined;
  }

  setRoutePoint(point: IRoutePoint | undefined): void {
    this.m_routePoint = point;
    this.onPointSet(point);
  }

  getLastRoutePoint(): IRoutePoint | undefined {
    return this.getMonitoringEnabled() ? this.m_lastRoutePoint : undefined;
  }

  setLastRoutePoint(point: IRoutePoint | undefined): void {
    this.m_lastRoutePoint = point;
    this.onPointSet(point);
  }

  getGeoPos(): GeoPoint | undefined {
    const point = this.getRoutePoint();
    return point && new GeoPoint(point.lng, point.lat);
  }

  getAzimuth(): number | undefined {
    return this.m_azimuth;
  }

  setAzimuth(azimuth: number | undefined): void {
    this.m_azimuth = azimuth;
  }

  getStatus(): TrackerStatus {
    return this.m_status;
  }

  getDataStatus(): TrackerDataStatus {
    return this.m_dataStatus;
  }

  getMovementStatus(): TrackerMovementStatus {
    return this.m_movementStatus;
  }

  getMonitoringEnabled(): boolean {
    return this.m_monitoringEnabled > 0;
  }

  setMonitoringEnabled(enabled: boolean): void {
    if (!enabled && !this.getMonitoringEnabled()) return;
    this.m_monitoringEnabled += enabled ? 1 : -1;
    this.onMonitoringChanged();
  }

  getMonitoringBlocked(): boolean {
    return this.m_monitoringBlocked;
  }

  setMonitoringBlocked(blocked: boolean): void {
    this.m_monitoringBlocked = blocked;
    this.onMonitoringChanged();
  }

  getRouteEnabled(): boolean {
    return this.m_routeEnabled;
  }

  setRouteEnabled(enabled: boolean): void {
    this.m_routeEnabled = enabled;
  }

  getWatch(): boolean {
    return this.m_watch;
  }

  setWatch(watch: boolean): void {
    this.m_watch = watch && this.isWatchAvailable();
  }

  isWatchAvailable(): boolean {
    return this.getMonitoringEnabled() && !this.m_monitoringBlocked;
  }

  /** Takes the account's data over. Watchers hear of edits only, not of this. */
  loadFromData(entry: TrackerEntry): void {
    this.m_entry = { ...entry };
    this.m_isActivated = isExactlyTrue(entry.isactivated);
    this.m_policyAccepted = isExactlyTrue(entry.policyaccepted);
  }

  createEditor(): ITrackerEditor {
    return new TrackerEditor({ tracker: this, user: this.m_user });
  }

  /** To be called when time has passed, too: a position grows old. */
  updateStatus(): void {
    const { status, dataStatus, movementStatus } = this.findStatuses();
    if (status !== this.m_status) this.__setStatus(status);
    if (dataStatus !== this.m_dataStatus) this.__setDataStatus(dataStatus);
    if (movementStatus !== this.m_movementStatus) this.__setMovementStatus(movementStatus);
  }

  __setIconId(iconId: TrackerEntry['icon']): void {
    this.m_entry.icon = iconId;
  }

  __setName(name: string): void {
    this.m_entry.name = name;
  }

  __setComment(comment: string | undefined): void {
    this.m_entry.comment = comment;
  }

  __setBlockedStatus(status: number): void {
    this.m_entry.blockedstatus = status;
  }

  protected __setStatus(status: TrackerStatus): void {
    this.m_status = status;
    this.invalidateWatchAvailable();
  }

  protected __setDataStatus(status: TrackerDataStatus): void {
    this.m_dataStatus = status;
  }

  protected __setMovementStatus(status: TrackerMovementStatus): void {
    this.m_movementStatus = status;
  }

  /** For derived classes: whether the live route can be followed may have changed. */
  protected invalidateWatchAvailable(): void {}

  private findStatuses(): TrackerStatuses {
    if (this.m_monitoringBlocked) return MONITORING_BLOCKED;
    if (!this.getMonitoringEnabled()) return MONITORING_DISABLED;
    return this.m_routePoint ? deriveStatuses(this.m_routePoint) : NO_DATA;
  }

  private onPointSet(point: IRoutePoint | undefined): void {
    this.updateStatus();
    if (point) this.setPos(new GeoPoint(point.lng, point.lat));
  }

  private onMonitoringChanged(): void {
    if (this.m_watch && !this.isWatchAvailable()) this.setWatch(false);
    this.updateStatus();
  }
}
