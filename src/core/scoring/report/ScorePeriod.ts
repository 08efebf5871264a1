import { Classes } from '#core/system/Classes';
import { BaseScorePeriod, readPeriod, type ScorePeriodEntry } from './BaseScorePeriod';

/** One period of a vehicle's contract: how it was driven, and how far it might have been. */
export class ScorePeriod extends BaseScorePeriod {
  static {
    Classes.createClass(ScorePeriod, 'core.scoring.report.ScorePeriod');
  }

  getId(): number | undefined {
    return this.m_entry.id;
  }

  /** 0 for January. */
  getStartMonthPeriod(): number {
    return this.getStartPeriod().getMonth();
  }

  getPeriodRate(): string | undefined {
    return this.m_entry.rate;
  }

  getHomeRegion(): string | undefined {
    return this.m_entry.homeRegion;
  }

  loadFromData(entry: ScorePeriodEntry): void {
    this.m_entry = readPeriod(entry);
  }
}

export type IScorePeriod = ScorePeriod;
