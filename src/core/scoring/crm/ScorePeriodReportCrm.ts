import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { HVMath } from '#core/math/HVMath';
import { Classes } from '#core/system/Classes';
import { type Listed, toList } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';
import { type PeriodEntry, ScorePeriodCrm } from './ScorePeriodCrm';

/** The figures of the current period and of the previous one, by the names that a period's entry has for them. */
const GETTERS = {
  getCurId: 'cur_id',
  getCurTimeStart: 'cur_time_start',
  getCurScore: 'cur_score',
  getTotalScore: 'cur_score',
  getCurMileage: 'cur_mileage',
  getCurBusinessMileage: 'cur_mileage_business',
  getCurPrivateMileage: 'cur_mileage_private',
  getCurHolidayMileage: 'cur_mileage_weekend',
  getCurIdling: 'cur_idling',
  getCurTrips: 'cur_trips',
  getCurTripsDayTime: 'cur_trips_daytime',
  getTripsNight: 'cur_trips_nighttime',
  getTripsOffBusinessHours: 'cur_trips_nonworktime',
  getCurTripsBusinessHours: 'cur_trips_worktime',
  getCurTripsWeekdays: 'cur_trips_weekdays',
  getTripsHolidays: 'cur_trips_weekend',
  getTripsOverspeed: 'cur_trips_over120',
  getCurSpeedFleetLimitViolationYellow: 'cur_speed_fleet_limit_violation_yellow',
  getCurSpeedFleetLimitViolationYellowBusiness: 'cur_speed_fleet_limit_violation_yellow_business',
  getCurSpeedFleetLimitViolationYellowDaytime: 'cur_speed_fleet_limit_violation_yellow_daytime',
  getCurSpeedFleetLimitViolationYellowNighttime: 'cur_speed_fleet_limit_violation_yellow_nighttime',
  getCurSpeedFleetLimitViolationYellowNonWorkTime: 'cur_speed_fleet_limit_violation_yellow_nonworktime',
  getCurSpeedFleetLimitViolationYellowPrivate: 'cur_speed_fleet_limit_violation_yellow_private',
  getCurSpeedFleetLimitViolationYellowWeekDays: 'cur_speed_fleet_limit_violation_yellow_weekdays',
  getCurSpeedFleetLimitViolationYellowWeekend: 'cur_speed_fleet_limit_violation_yellow_weekend',
  getCurSpeedFleetLimitViolationYellowWorktime: 'cur_speed_fleet_limit_violation_yellow_worktime',
  getPrevId: 'prev_id',
  getPrevTimeStart: 'prev_time_start',
  getPrevScore: 'prev_score',
  getTripsPrevScore: 'prev_score',
  getPrevMileage: 'prev_mileage',
  getPrevBusinessMileage: 'prev_mileage_business',
  getPrevPrivateMileage: 'prev_mileage_private',
  getPrevHolidayMileage: 'prev_mileage_weekend',
  getPrevIdling: 'prev_idling',
  getPrevTrips: 'prev_trips',
  getPrevTripsDayTime: 'prev_trips_daytime',
  getPrevTripsNightTime: 'prev_trips_nighttime',
  getPrevTripsNotWorkType: 'prev_trips_nonworktime',
  getPrevTripsBusinessHours: 'prev_trips_worktime',
  getPrevTripsWeekDays: 'prev_trips_weekdays',
  getPrevTripsWeekEnd: 'prev_trips_weekend',
  getPrevTripsOver120: 'prev_trips_over120',
  getPrevSpeedFleetLimitViolationYellow: 'prev_speed_fleet_limit_violation_yellow',
  getPrevSpeedFleetLimitViolationYellowBusiness: 'prev_speed_fleet_limit_violation_yellow_business',
  getPrevSpeedFleetLimitViolationYellowDaytime: 'prev_speed_fleet_limit_violation_yellow_daytime',
  getPrevSpeedFleetLimitViolationYellowNighttime: 'prev_speed_fleet_limit_violation_yellow_nighttime',
  getPrevSpeedFleetLimitViolationYellowNonWorkTime: 'prev_speed_fleet_limit_violation_yellow_nonworktime',
  getPrevSpeedFleetLimitViolationYellowPrivate: 'prev_speed_fleet_limit_violation_yellow_private',
  getPrevSpeedFleetLimitViolationYellowWeekDays: 'prev_speed_fleet_limit_violation_yellow_weekdays',
  getPrevSpeedFleetLimitViolationYellowWeekend: 'prev_speed_fleet_limit_violation_yellow_weekend',
  getPrevSpeedFleetLimitViolationYellowWorktime: 'prev_speed_fleet_limit_violation_yellow_worktime',
} as const;

type Figures = Partial<Record<(typeof GETTERS)[keyof typeof GETTERS], number>>;

/** The newest period comes first. */
export interface PeriodsReply {
  periods?: Listed<PeriodEntry>;
}

/** The present calendar month or week beside the one before: rounded, with distances in kilometres. */
export class ScorePeriodReportCrm extends withGetters(compare([]), GETTERS) {
  static {
    Classes.createClass(ScorePeriodReportCrm, 'core.scoring.crm.ScorePeriodReportCrm');
  }

  private readonly m_periods = new HashTableCollection<ScorePeriodCrm>();
  private m_minScore?: number;
  private m_maxScore?: number;

  getPeriods(): HashTableCollection<ScorePeriodCrm> {
    return this.m_periods;
  }

  /** The lowest score of all periods. */
  getMinScore(): number | undefined {
    return this.m_minScore;
  }

  /** The highest score; none when no period has any. */
  getMaxScore(): number | undefined {
    return this.m_maxScore;
  }

  loadFromData({ periods }: PeriodsReply): void {
    const entries = toList(periods);
    if (!entries.length) return;
    updateRecords(this.m_periods, entries, {
      getKey: ({ id }) => id,
      make: () => new ScorePeriodCrm(),
      append: true,
    });
    const scores = entries.map(({ score }) => Number(score)).filter((score) => score >= 0);
    scores.sort((a, b) => a - b);
    this.m_minScore = scores[0];
    this.m_maxScore = scores.at(-1) || undefined;
    this.m_entry = compare(entries);
  }
}

function compare([current, previous]: PeriodEntry[]): Figures {
  const figures: Figures = {};
  for (const name of Object.values(GETTERS)) {
    const [, period, field] = /^(cur|prev)_(.*)$/.exec(name)!;
    figures[name] = readFigure(period === 'cur' ? current : previous, field);
  }
  return figures;
}

/** A sum that isn't told, or whose period isn't there, is 0; a score then is none. */
function readFigure(entry: PeriodEntry | undefined, field: string): number | undefined {
  const value = Number(entry && Reflect.get(entry, field));
  if (Number.isNaN(value)) return /^(score|speed)/.test(field) ? undefined : 0;
  if (field === 'id') return value;
  return HVMath.iround(/^(mileage|idling)/.test(field) ? value / 1000 : value);
}

export type IScorePeriodReportCrm = ScorePeriodReportCrm;
