import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { whileSelected } from '#core/trackers/whileSelected';
import { beginOfDay, beginOfMonth, getTimeZone } from '#core/utils/calendar';
import { toSeconds } from '#core/utils/toSeconds';
import type { MileageDesc } from './MileageDesc';

interface MileageReply<Mileage> {
  info: { mileage: Mileage };
}

/** By day ("5.3.2016") or month ("3.2016"). */
type Grouped = Record<string, number>;

/** Asks how far the selected vehicle went: in some time, or day by day and month by month. */
export class MileageManager {
  static {
    Classes.createClass(MileageManager, 'core.scoring.MileageManager');
  }

  loadMileage(from: Date, to: Date): Outcome<[MileageDesc], RequestFailure> {
    const data = { time_start: toSeconds(from), time_end: toSeconds(to) };
    return request<number>(urls.SCORING_MILEAGE_URL, data).then(({ info: { mileage } }) => ({
      mileage,
      from,
      to,
    }));
  }

  loadMileagePerDay(day: Date): Outcome<[MileageDesc], RequestFailure> {
    const from = beginOfDay(day);
    const date = [day.getDate(), day.getMonth() + 1, day.getFullYear()].join('.');
    const data = { timezone_offset: getTimeZone(day), date };
    return request<number>(urls.SCORING_MILEAGE_PER_DAY_URL, data).then(({ info: { mileage } }) => ({
      mileage,
      from,
      to: from,
    }));
  }

  /** One entry for each day from the first to the last, the oldest first. */
  loadMileageGroupedByDay(from: Date, to: Date): Outcome<[MileageDesc[]], RequestFailure> {
    return this.loadGrouped('day', beginOfDay(from), beginOfDay(to));
  }

  loadMileageGroupedByMonth(from: Date, to: Date): Outcome<[MileageDesc[]], RequestFailure> {
    return this.loadGrouped('month', beginOfMonth(from), beginOfMonth(to));
  }

  private loadGrouped(
    group_by: 'day' | 'month',
    from: Date,
    to: Date,
  ): Outcome<[MileageDesc[]], RequestFailure> {
    const data = {
      time_start: toSeconds(from),
      time_end: toSeconds(to),
      timezone_offset: getTimeZone(to),
      group_by,
    };
    const findNext = group_by === 'day' ? beginOfDay : beginOfMonth;
    return request<Grouped>(urls.SCORING_MILEAGE_GROUPED_URL, data).then(({ info: { mileage } }) => {
      const found = new Map<number, number>();
      // The service leaves out when the vehicle stood.
      for (let date = from; date <= to; date = findNext(date, 1)) found.set(date.getTime(), 0);
      for (const [key, kilometres] of Object.entries(mileage)) found.set(readTime(key), kilometres);
      return [...found]
        .sort(([a], [b]) => a - b)
        .map(([time, kilometres]) => ({ mileage: kilometres, from: new Date(time), to: new Date(time) }));
    });
  }
}

function request<Mileage>(url: string, fields: RequestData) {
  const data = { ext_crm_id: appDomain.app.getTracker()?.getProfileId(), ...fields, units: 'km' };
  return whileSelected(askInSession<MileageReply<Mileage>>(url, data, { dataType: 'json' }));
}

function readTime(key: string): number {
  const [year, month, day = 1] = key.split('.').map(Number).reverse();
  return new Date(year, month - 1, day).getTime();
}

export type IMileageManager = MileageManager;
