import { HVMath } from '#core/math/HVMath';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { withGetters } from '#core/utils/withGetters';

/** The distances are in metres. */
interface WeekEntry {
  business_mileage?: number;
  private_mileage?: number;
  holiday_mileage?: number;
  idling?: number;
}

export interface WeeksReply {
  current_week?: WeekEntry;
  previous_week?: WeekEntry;
}

const GETTERS = {
  getCurBusinessMileage: 'curBusiness',
  getCurHolidayMileage: 'curHoliday',
  getCurPrivateMileage: 'curPrivate',
  getCurIdling: 'curIdling',
  getPrevBusinessMileage: 'prevBusiness',
  getPrevHolidayMileage: 'prevHoliday',
  getPrevPrivateMileage: 'prevPrivate',
  getPrevIdling: 'prevIdling',
} as const;

/** The present week of a vehicle beside the one before: rounded, with distances in kilometres. */
export class ScoreStatReport extends withGetters(readWeeks({}), GETTERS) {
  static {
    Classes.createClass(ScoreStatReport, 'core.scoring.report.ScoreStatReport');
  }

  constructor(private readonly m_tracker: ITracker) {
    super();
  }

  getImei(): string {
    return this.m_tracker.getImei();
  }

  loadFromData(reply: WeeksReply): void {
    this.m_entry = readWeeks(reply);
  }
}

function readWeeks({ current_week = {}, previous_week = {} }: WeeksReply) {
  const toKilometres = (metres = 0): number => HVMath.iround(metres / 1000);
  return {
    curBusiness: toKilometres(current_week.business_mileage),
    curPrivate: toKilometres(current_week.private_mileage),
    curHoliday: toKilometres(current_week.holiday_mileage),
    curIdling: HVMath.iround(current_week.idling ?? 0),
    prevBusiness: toKilometres(previous_week.business_mileage),
    prevPrivate: toKilometres(previous_week.private_mileage),
    prevHoliday: toKilometres(previous_week.holiday_mileage),
    prevIdling: HVMath.iround(previous_week.idling ?? 0),
  };
}

export type IScoreStatReport = ScoreStatReport;
