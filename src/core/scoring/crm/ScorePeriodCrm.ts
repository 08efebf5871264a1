import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

const GETTERS = {
  getPeriodId: 'id',
  getDriverId: 'driverid',
  getDuration: 'duration',
  getIdling: 'idling',
  getIdlingPercentage: 'idling_percentage',
  getMaxSpeed: 'max_speed',
  getMileage: 'mileage',
  getMileageDayTime: 'mileage_daytime',
  getMileageNightTime: 'mileage_nighttime',
  getMileageNotWorkTime: 'mileage_nonworktime',
  getMileageWorkTime: 'mileage_worktime',
  getMileageWeekdays: 'mileage_weekdays',
  getMileageWeekend: 'mileage_weekend',
  getPeriodType: 'period_type',
  getScore: 'score',
  getTrips: 'trips',
  getTripsDayTime: 'trips_daytime',
  getTripsNightTime: 'trips_nighttime',
  getTripsNotWorkTime: 'trips_nonworktime',
  getTripsOver120: 'trips_over120',
  getTripsWeekDays: 'trips_weekdays',
  getTripsWeekEnd: 'trips_weekend',
  getTripsWorkTime: 'trips_worktime',
} as const;

type Figure = Exclude<(typeof GETTERS)[keyof typeof GETTERS], 'id' | 'period_type'>;

/** A calendar month or week in a reply, with distances in metres. */
export interface PeriodEntry extends Partial<Record<Figure, number>> {
  id: number | string;
  period_type?: string;
  /** In seconds since 1970. */
  time_start: number;
}

const UNLOADED: PeriodEntry = { id: '', time_start: 0 };

/** What the trips of a calendar month or week come to, as the server tells it. */
export class ScorePeriodCrm extends withGetters(UNLOADED, GETTERS) {
  static {
    Classes.createClass(ScorePeriodCrm, 'core.scoring.crm.ScorePeriodCrm');
  }

  getTimeStart(): Date {
    return new Date(this.m_entry.time_start * 1000);
  }

  loadFromData(entry: PeriodEntry): void {
    this.m_entry = entry;
  }
}

export type IScorePeriodCrm = ScorePeriodCrm;
