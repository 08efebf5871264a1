import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { withGetters } from '#core/utils/withGetters';
import { DRIVING_GETTERS, type DrivingEntry, readDriving } from './readDriving';

interface MainMessage {
  label: string;
  units: string;
  value: string | number;
}

interface VehicleReportEntry
  extends Pick<DrivingEntry, 'scoring_events' | 'mileage_percents' | 'trips_percent'> {
  score_report?: DrivingEntry['score_report'] & { version?: string | number; main_message?: MainMessage };
  drive_report?: Pick<DrivingEntry, 'trips' | 'duration' | 'mileage'> & {
    avg_speed?: number;
    avg_trip_km?: number;
    avg_trip_sec?: number;
    utilization?: number;
  };
}

export interface VehicleReportReply {
  vehicle_report?: VehicleReportEntry;
}

const GETTERS = {
  ...DRIVING_GETTERS,
  getScoreVersion: 'version',
  getMainMessageScore: 'mainMessage',
  getAvgSpeed: 'avg_speed',
  getAvgTripKm: 'avg_trip_km',
  getAvgTripSec: 'avg_trip_sec',
  getUtilization: 'utilization',
} as const;

/** How a vehicle was driven in some time: its score, or a message in the place of one, and advice. */
export class ScoreReport extends withGetters(readReport({}), GETTERS) {
  static {
    Classes.createClass(ScoreReport, 'core.scoring.report.ScoreReport');
  }

  constructor(private readonly m_tracker: ITracker) {
    super();
  }

  getImei(): string {
    return this.m_tracker.getImei();
  }

  getMainMessageLabel(): string | undefined {
    return this.m_entry.mainMessage?.label;
  }

  getMainMessageUnits(): string | undefined {
    return this.m_entry.mainMessage?.units;
  }

  getMainMessageValue(): string | number | undefined {
    return this.m_entry.mainMessage?.value;
  }

  loadFromData({ vehicle_report = {} }: VehicleReportReply): void {
    this.m_entry = readReport(vehicle_report);
  }
}

function readReport(entry: VehicleReportEntry) {
  const { avg_speed, avg_trip_km, avg_trip_sec, utilization, ...driving } = entry.drive_report ?? {};
  return {
    ...readDriving({ ...entry, ...driving }),
    version: entry.score_report?.version,
    mainMessage: entry.score_report?.main_message,
    avg_speed,
    avg_trip_km,
    avg_trip_sec,
    utilization,
  };
}

export type IScoreReport = ScoreReport;
