import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { withGetters } from '#core/utils/withGetters';
import { DRIVING_GETTERS, type DrivingEntry, readDriving } from './readDriving';

/** A period of a vehicle's contract in a reply, with its driving. */
export interface ScorePeriodEntry extends DrivingEntry {
  id: number;
  start_date?: string | number;
  end_date?: string | number;
  /** In kilometres. */
  rules?: { mileage_limit?: number };
  period_attributes?: { rate?: string; zone?: string; type?: string };
}

const MONTH = 'm';

const GETTERS = {
  ...DRIVING_GETTERS,
  getHoliday: 'mileage_holiday',
  getWorstParameter: 'worstParameter',
  getScoringEvents: 'scoring_events',
  getMileagePercents: 'mileage_percents',
  getTripsPercents: 'trips_percent',
  getMileageLimit: 'mileageLimit',
  getPeriodType: 'periodType',
} as const;

/** What is known of one period, for whoever tells of it. */
export abstract class BaseScorePeriod extends withGetters(readPeriod(), GETTERS) {
  static {
    Classes.createClass(BaseScorePeriod, 'core.scoring.report.BaseScorePeriod');
  }

  constructor(protected readonly m_tracker: ITracker) {
    super();
  }

  getImei(): string {
    return this.m_tracker.getImei();
  }

  getStartPeriod(): Date {
    return new Date(this.m_entry.start);
  }

  getEndPeriod(): Date {
    return new Date(this.m_entry.end);
  }
}

export function readPeriod(entry?: ScorePeriodEntry) {
  const { id, start_date, end_date, rules, period_attributes } = entry ?? {};
  return {
    ...readDriving(entry ?? {}),
    id,
    start: start_date ?? Number.NaN,
    end: end_date ?? Number.NaN,
    scoring_events: entry?.scoring_events,
    mileage_percents: entry?.mileage_percents,
    trips_percent: entry?.trips_percent,
    mileageLimit: rules?.mileage_limit || undefined,
    rate: period_attributes?.rate || undefined,
    homeRegion: period_attributes?.zone || undefined,
    periodType: period_attributes?.type || MONTH,
  };
}
