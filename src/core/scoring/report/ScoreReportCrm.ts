import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

const GETTERS = {
  getAccountId: 'accountid',
  getDriverId: 'driverid',
  getId: 'id',
  getScore: 'score',
  getMileageScore: 'mileage_score',
  getIdling: 'idling',
  getIdlingPercentage: 'idling_percentage',
  getMaxSpeed: 'max_speed',
  getMaxSpeedDay: 'max_speed_day',
  getMaxSpeedNight: 'max_speed_night',
  getTripsOver120: 'trips_over120',
  getTripsOverLimitMaxSpeed: 'trips_over_limit_max_speed',
  getDuration: 'duration',
  getDurationBusiness: 'duration_business',
  getDurationDaytime: 'duration_daytime',
  getDurationNighttime: 'duration_nighttime',
  getDurationNonWorktime: 'duration_nonWorktime',
  getDurationPrivate: 'duration_private',
  getDurationWeekdays: 'duration_weekdays',
  getDurationWeekend: 'duration_weekend',
  getDurationWorktime: 'duration_worktime',
  getMileage: 'mileage',
  getMileageBusiness: 'mileage_business',
  getMileageDaytime: 'mileage_daytime',
  getMileageNighttime: 'mileage_nighttime',
  getMileageNonworktime: 'mileage_nonworktime',
  getMileagePrivate: 'mileage_private',
  getMileageWeekdays: 'mileage_weekdays',
  getMileageWeekend: 'mileage_weekend',
  getMileageWorktime: 'mileage_worktime',
  getTrips: 'trips',
  getTripsBusiness: 'trips_business',
  getTripsDaytime: 'trips_daytime',
  getTripsNighttime: 'trips_nighttime',
  getTripsNonworktime: 'trips_nonworktime',
  getTripsPrivate: 'trips_private',
  getTripsWeekdays: 'trips_weekdays',
  getTripsWeekend: 'trips_weekend',
  getTripsWorktime: 'trips_worktime',
  getSpeedLimitViolation: 'speed_limit_violation',
  getSpeedLimitViolationBusiness: 'speed_limit_violation_business',
  getSpeedLimitViolationDaytime: 'speed_limit_violation_daytime',
  getSpeedLimitViolationNighttime: 'speed_limit_violation_nighttime',
  getSpeedLimitViolationNonWorktime: 'speed_limit_violation_nonworktime',
  getSpeedLimitViolationPrivate: 'speed_limit_violation_private',
  getSpeedLimitViolationWeekdays: 'speed_limit_violation_weekdays',
  getSpeedLimitViolationWeekend: 'speed_limit_violation_weekend',
  getSpeedLimitViolationWorktime: 'speed_limit_violation_worktime',
  getSpeedFleetLimitViolationYellow: 'speed_fleet_limit_violation_yellow',
  getSpeedFleetLimitViolationYellowBusiness: 'speed_fleet_limit_violation_yellow_business',
  getSpeedFleetLimitViolationYellowDaytime: 'speed_fleet_limit_violation_yellow_daytime',
  getSpeedFleetLimitViolationYellowNighttime: 'speed_fleet_limit_violation_yellow_nighttime',
  getSpeedFleetLimitViolationYellowNonWorkTime: 'speed_fleet_limit_violation_yellow_nonworktime',
  getSpeedFleetLimitViolationYellowPrivate: 'speed_fleet_limit_violation_yellow_private',
  getSpeedFleetLimitViolationYellowWeekDays: 'speed_fleet_limit_violation_yellow_weekdays',
  getSpeedFleetLimitViolationYellowWeekend: 'speed_fleet_limit_violation_yellow_weekend',
  getSpeedFleetLimitViolationYellowWorktime: 'speed_fleet_limit_violation_yellow_worktime',
} as const;

type Figures = Partial<Record<(typeof GETTERS)[keyof typeof GETTERS], number>>;

const NOTHING: Figures = {};

/** What the service tells of all trips together. */
export interface ScoreReportReply {
  driverStatistics?: Figures;
  contractStatistics?: Figures & { contractid?: number };
}

/** All trips of a driver, or of one vehicle's contract, together: distances in metres, times in seconds. */
export class ScoreReportCrm extends withGetters(NOTHING, GETTERS) {
  static {
    Classes.createClass(ScoreReportCrm, 'core.scoring.report.ScoreReportCrm');
  }

  /** Only a contract has a limit of speed. */
  loadFromData({ driverStatistics }: ScoreReportReply): void {
    if (driverStatistics) this.m_entry = { ...driverStatistics, trips_over_limit_max_speed: undefined };
  }

  /** A contract has no driver. */
  contractLoadFromData({ contractStatistics }: ScoreReportReply): void {
    if (!contractStatistics) return;
    const { contractid, ...figures } = contractStatistics;
    this.m_entry = { ...figures, accountid: contractid, driverid: undefined, mileage_score: undefined };
  }
}

export type IScoreReportCrm = ScoreReportCrm;
