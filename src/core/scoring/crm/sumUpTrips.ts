import { beginOfDay, beginOfMonth } from '#core/utils/calendar';
import { BaseScoreDetails } from './BaseScoreDetails';

const { DATE_FLAG_FIRST_IN_DAY, DATE_FLAG_LAST_IN_DAY, DATE_FLAG_FIRST_IN_MONTH, DATE_FLAG_LAST_IN_MONTH } =
  BaseScoreDetails;

type Trip = Pick<BaseScoreDetails<never>, 'getTimeStart' | 'getMileage' | 'getDuration' | 'setDateFlags'>;

/** What the trips that began on one day, or in one month, come to. */
export interface TripSum {
  /** When the day or month began. */
  date: Date;
  /** In kilometres. */
  mileage: number;
  /** In seconds. */
  duration: number;
}

/** By when the day or month began, in milliseconds. */
export type TripSums = Map<number, TripSum>;

/** Sums trips up, the newest of which comes first, and tells each whether it begins or ends a day or month. */
export function sumUpTrips(trips: readonly Trip[]): { days: TripSums; months: TripSums } {
  const [days, months]: TripSums[] = [new Map(), new Map()];
  trips.forEach((trip, index) => {
    const isApart = (begin: (date: Date) => Date, other?: Trip) =>
      !other || begin(other.getTimeStart()).getTime() !== begin(trip.getTimeStart()).getTime();
    const [newer, older] = [trips[index - 1], trips[index + 1]];
    trip.setDateFlags(
      (isApart(beginOfDay, older) ? DATE_FLAG_FIRST_IN_DAY : 0) |
        (isApart(beginOfDay, newer) ? DATE_FLAG_LAST_IN_DAY : 0) |
        (isApart(beginOfMonth, older) ? DATE_FLAG_FIRST_IN_MONTH : 0) |
        (isApart(beginOfMonth, newer) ? DATE_FLAG_LAST_IN_MONTH : 0),
    );
    add(days, beginOfDay(trip.getTimeStart()), trip);
    add(months, beginOfMonth(trip.getTimeStart()), trip);
  });
  return { days, months };
}

function add(sums: TripSums, date: Date, trip: Trip): void {
  const { mileage, duration } = sums.get(date.getTime()) ?? { mileage: 0, duration: 0 };
  sums.set(date.getTime(), {
    date,
    mileage: mileage + trip.getMileage(),
    duration: duration + Number(trip.getDuration() ?? 0),
  });
}
