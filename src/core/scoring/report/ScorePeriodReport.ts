import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Classes } from '#core/system/Classes';
import { type Listed, toList } from '#core/utils/toList';
import { BaseScorePeriod, readPeriod, type ScorePeriodEntry } from './BaseScorePeriod';
import { ScorePeriod } from './ScorePeriod';

export interface VehiclePeriodsReply {
  periods?: Listed<ScorePeriodEntry>;
}

/** The latest period of a vehicle's contract, beside all that were ever loaded. */
export class ScorePeriodReport extends BaseScorePeriod {
  static {
    Classes.createClass(ScorePeriodReport, 'core.scoring.report.ScorePeriodReport');
  }

  private readonly m_periods = new HashTableCollection<ScorePeriod>();
  private m_scores: number[] = [];
  private m_avgMileagePeriods?: number;

  getPeriods(): HashTableCollection<ScorePeriod> {
    return this.m_periods;
  }

  getRate(): string | undefined {
    return this.m_entry.rate;
  }

  /** The lowest score of the periods that were loaded last. */
  getMinScore(): number | undefined {
    return this.m_scores[0];
  }

  /** The highest one; none when no period has any. */
  getMaxScore(): number | undefined {
    return this.m_scores.at(-1) || undefined;
  }

  /** In metres. */
  getAvgMileagePeriods(): number | undefined {
    return this.m_avgMileagePeriods;
  }

  loadFromData({ periods }: VehiclePeriodsReply): void {
    const entries = toList(periods);
    const [latest] = [...entries].sort((a, b) => b.id - a.id);
    this.m_entry = readPeriod(latest);
    this.m_scores = entries.flatMap(({ score_report }) => score_report?.total_score ?? []);
    this.m_scores.sort((a, b) => a - b);
    const mileage = entries.reduce((sum, entry) => sum + Number(entry.mileage ?? 0), 0);
    this.m_avgMileagePeriods = entries.length ? mileage / entries.length : undefined;
    updateRecords(this.m_periods, entries, {
      getKey: ({ id }) => id,
      make: () => new ScorePeriod(this.m_tracker),
      append: true,
    });
  }
}

export type IScorePeriodReport = ScorePeriodReport;
