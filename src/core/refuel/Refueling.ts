import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

/** A refuelling as the service tells it. */
export interface RefuelingEntry {
  RefuelingId: string;
  RefuelingDate?: string;
  ExternalRefuelingId?: string;
  /** Unix time, in seconds. */
  time: string | number;
  FuelName?: string;
  FuelAmount?: string;
  /** Of one unit. */
  FuelPrice?: string;
  FuelCost?: string;
  Mileage?: string;
  IsCounted?: string;
  TrackerName?: string;
  address?: string;
  longitude?: string;
  latitude?: string;
}

const EMPTY: RefuelingEntry = { RefuelingId: '', time: 0 };

const GETTERS = {
  getRefuelingDate: 'RefuelingDate',
  getExternalRefuelingId: 'ExternalRefuelingId',
  getFuelName: 'FuelName',
  getLongitude: 'longitude',
  getLatitude: 'latitude',
  getAddress: 'address',
  getFuelAmount: 'FuelAmount',
  getFuelPrice: 'FuelPrice',
  getFuelCost: 'FuelCost',
  getMileage: 'Mileage',
  getIsCounted: 'IsCounted',
  getRefuelingId: 'RefuelingId',
  getTrackerName: 'TrackerName',
} as const;

export class Refueling extends withGetters(EMPTY, GETTERS) {
  static {
    Classes.createClass(Refueling, 'core.refuel.Refueling');
  }

  loadFromData(entry: RefuelingEntry): void {
    this.m_entry = entry;
  }

  getTime(): Date {
    return readTime(this.m_entry);
  }
}

export const readTime = ({ time }: RefuelingEntry): Date =>
  new Date(Number.parseInt(String(time), 10) * 1000);

export type IRefueling = Refueling;
