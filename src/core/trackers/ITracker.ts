import type { IGeoObject } from '#core/geo/IGeoObject';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { RateEntry } from '#core/rates/IRate';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { Classes } from '#core/system/Classes';
import type { ITrackerEditor } from './ITrackerEditor';
import type { TrackerDataStatus } from './TrackerDataStatus';
import type { TrackerMovementStatus } from './TrackerMovementStatus';
import type { TrackerStatus } from './TrackerStatus';

/** A tracker in the account's data. */
export interface TrackerEntry {
  imei: string;
  icon?: string | number;
  color?: string;
  name?: string;
  blocktypecodename?: string;
  authkey?: string;
  regcode?: string;
  comment?: string;
  blockedstatus?: number;
  blockedstatusReason?: string;
  trackerprofileid?: string | number;
  cartype?: string | number;
  isactivated?: string | boolean;
  Autorenewal?: string | boolean;
  serviceenddate?: string;
  policyaccepted?: string | boolean;
  rate?: RateEntry;
}

/** One telematics unit of the customer, as a rule the one in a vehicle of his. */
export interface ITracker extends IGeoObject {
  getImei(): string;
  getIconId(): string | number | undefined;
  getIconColor(): string | undefined;
  /** The IMEI when the tracker has no name. */
  getName(): string;
  getRegCode(): string | undefined;
  getComment(): string | undefined;
  /** The contract, by which the account services know the tracker. */
  getProfileId(): string | number | undefined;
  getCarType(): string | number | undefined;
  setCarType(carType: string | number | undefined): void;
  getBlockTypeCodeName(): string | undefined;
  /** The key that opens the unit over Bluetooth: never to be shown or logged. */
  getAuthKey(): string | undefined;
  /** Bits of `TrackerBlockedStatus`. */
  getBlockedStatus(): number;
  getBlockedStatusReason(): string | undefined;
  getIsActivated(): boolean;
  setIsActivated(isActivated: boolean): void;
  getPolicyAccepted(): boolean;
  setPolicyAccepted(policyAccepted: boolean): void;
  getAutorenewal(): string | boolean | undefined;
  getServiceEndDate(): string | undefined;

  /** The newest point of the live route; none while no screen watches the tracker. */
  getRoutePoint(): IRoutePoint | undefined;
  setRoutePoint(point: IRoutePoint | undefined): void;
  getLastRoutePoint(): IRoutePoint | undefined;
  setLastRoutePoint(point: IRoutePoint | undefined): void;
  getGeoPos(): GeoPoint | undefined;
  getAzimuth(): number | undefined;
  setAzimuth(azimuth: number | undefined): void;

  getStatus(): TrackerStatus;
  getDataStatus(): TrackerDataStatus;
  getMovementStatus(): TrackerMovementStatus;
  updateStatus(): void;

  /** Whether a screen watches the tracker. Each says `true` when it starts and `false` when it ends. */
  getMonitoringEnabled(): boolean;
  setMonitoringEnabled(enabled: boolean): void;
  /** Whether the tariff forbids to watch it. */
  getMonitoringBlocked(): boolean;
  setMonitoringBlocked(blocked: boolean): void;
  getRouteEnabled(): boolean;
  setRouteEnabled(enabled: boolean): void;
  /** Whether the user follows its live route on the map. */
  getWatch(): boolean;
  setWatch(watch: boolean): void;
  isWatchAvailable(): boolean;

  loadFromData(entry: TrackerEntry): void;
  createEditor(): ITrackerEditor;

  // Called by the tracker's editor alone; whoever wants to hear of an edit watches the getter.
  __setIconId(iconId: string | number | undefined): void;
  __setName(name: string): void;
  __setComment(comment: string | undefined): void;
  __setBlockedStatus(status: number): void;
}

export const ITracker = Classes.createInterface<ITracker>([], 'core.trackers.ITracker');
