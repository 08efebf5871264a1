/*
 * Reports how a vehicle was driven, for a span of time or by calendar month. Both pages take the
 * trips from tripsOf, narrow or split them, and pass the lists to the same helpers: score for
 * points, listEvents for counts and share for percentages. Nothing is stored here, so the figures
 * are worked out anew for each request. Times are in seconds and distances in metres until they
 * are written. Trips have to come newest first, because the utilization reads its span from the
 * two ends of the list.
 */
import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { DAY, HOUR } from '../seconds';
import { sum } from '../sum';
import { type Incident, isWeekend } from '../world/driving';
import { PERIODS, splitByPeriod } from '../world/periods';
import { limitOf } from '../world/town';
import { isDaytime, isWorktime, rate, rateAll, type Trip, tripsOf } from '../world/trips';
import type { Data } from '../xml';
import { CODES, countEvents } from './vehicleScores';

/** What is judged, in words. */
const KINDS: { kind: Incident['kind']; name: string; comment: string }[] = [
  { kind: 'acceleration', name: 'Acceleration', comment: 'Pull away gently: it saves fuel and tyres.' },
  { kind: 'braking', name: 'Braking', comment: 'Keep more distance, and you will brake less hard.' },
  { kind: 'corner', name: 'Cornering', comment: 'Slow down before the corner rather than in it.' },
  { kind: 'speed', name: 'Speed', comment: 'Watch the limit on main roads.' },
];

/**
 * Only the start of a trip counts, on working days. The hour keeps its fraction, and the upper
 * bound is excluded: for 7 to 9, a start at 8:59 counts and one at 9:00 does not.
 */
const isDriveAt = (from: number, to: number) => (trip: Trip) => {
  const hour = (trip.start % DAY) / HOUR;
  return !isWeekend(trip.start) && hour >= from && hour < to;
};

/**
 * A trip can fall into several categories, such as a working day, daylight and a jam, so the
 * percentages made from them need not add up to 100.
 */
const CATEGORIES: Record<string, (trip: Trip) => boolean> = {
  business_day: ({ start }) => !isWeekend(start),
  holiday: ({ start }) => isWeekend(start),
  business_hours: ({ start }) => isWorktime(start),
  off_business_hours: ({ start }) => !isWorktime(start),
  daylight: ({ start }) => isDaytime(start),
  night: ({ start }) => !isDaytime(start),
  overspeed: ({ incidents }) => incidents.some(({ kind }) => kind === 'speed'),
  morning_jam: isDriveAt(7, 9),
  evening_jam: isDriveAt(16, 19),
};

/** Metres that have to be driven before there is a score. */
const ENOUGH = 20_000;

const SECTIONS: Record<string, (trips: Trip[]) => Data> = {
  drive_report: (trips) => {
    // Metres a second times 3.6 are km/h: 18,000 m in 1,200 s make 54. The utilization sets the
    // seconds driven against the span from the start of the oldest trip to the end of the newest.
    const [metres, seconds] = [
      sum(trips, ({ metres }) => metres),
      sum(trips, ({ start, end }) => end - start),
    ];
    // The average for one trip: 5,000 m and 8,000 m give 6,500, written as 6.5 km. Without trips
    // it is 0, and so are speed and utilization, where && stops before the division and before
    // trips[0] is read.
    const share = (total: number) => (trips.length ? Math.round(total / trips.length) : 0);
    return {
      drive_report: {
        trips: trips.length,
        duration: seconds,
        mileage: metres,
        avg_speed: seconds && Math.round((3.6 * metres) / seconds),
        avg_trip_km: share(metres) / 1000,
        avg_trip_sec: share(seconds),
        utilization: trips.length && Math.round((100 * seconds) / (trips[0].end - trips.at(-1)!.start)),
      },
    };
  },
  score_report: (trips) => ({ score_report: score(trips) }),
  scoring_events: (trips) => ({ scoring_events: listEvents(trips) }),
  mileage_percent: (trips) => ({ mileage_percents: share(trips, ({ metres }) => metres) }),
  trips_percent: (trips) => ({ trips_percent: share(trips, () => 1) }),
};

export const pages: Pages = {
  'GET data/scoring/api/eu_api/v2/scoring_eu_api/vehicle_report.json': (context) => {
    const vehicle = context.contract('ext_crm_id');
    // Without time_since all trips up to now count, and a time_till sent alone is ignored.
    const [from, to] = context.has('time_since')
      ? [readTime(context, 'time_since'), readTime(context, 'time_till')]
      : [0, context.seconds];
    // A trip belongs to the span in which it starts, and then counts whole, even if it ends later.
    const trips = tripsOf(vehicle, context.seconds).filter(({ start }) => start >= from && start <= to);
    const sections = context.has('sections') ? context.text('sections') : 'drive_report,score_report';
    // Names have to match exactly, so a blank after a comma leads to a rejection. Each section
    // returns an object with a key of its own, which lets Object.assign merge them without loss.
    const parts = sections
      .split(',')
      .map((name) => (SECTIONS[name] ?? reject(`an unknown section ${name}`))(trips));
    return { vehicle_report: Object.assign({ vehicle_info: { imei: vehicle.imei } }, ...parts) as Data };
  },

  /** A contract's period is a calendar month; the newest comes first. */
  'GET data/scoring/api/eu_api/v2/scoring_eu_api/vehicle_periods.json': (context) => {
    const vehicle = context.contract('ext_crm_id');
    // With the default of infinity, slice keeps every month.
    const limit = context.wholeNumber('limit', Number.POSITIVE_INFINITY);
    const months = splitByPeriod(tripsOf(vehicle, context.seconds), PERIODS.MonthCalendar, context.now);
    const writeTime = (time: number) => new Date(1000 * time).toISOString();
    // The start of a period serves as its id, and end_date is one second before its end. Unlike
    // the other page, this one gives a total even for a month with few kilometres: it overrides
    // the message from score and adds the result of rateAll.
    const periods = months.slice(0, limit).map(({ start, end, trips }) => ({
      id: start,
      start_date: writeTime(start),
      end_date: writeTime(end - 1),
      mileage: sum(trips, ({ metres }) => metres),
      trips: trips.length,
      duration: sum(trips, ({ start, end }) => end - start),
      rules: { mileage_limit: 1500 },
      period_attributes: { rate: 'Drive well', zone: 'Hamburg', type: 'm' },
      score_report: { ...score(trips), main_message: undefined, total_score: rateAll(trips) },
      scoring_events: listEvents(trips),
      mileage_percents: share(trips, ({ metres }) => metres),
      trips_percent: share(trips, () => 1),
    }));
    return { vehicle_info: { imei: vehicle.imei }, periods };
  },
};

/**
 * Takes only the ISO form in UTC with three decimals, as Date.parse alone would accept looser
 * texts. The result is in milliseconds, hence the division.
 */
function readTime(context: Context, field: string): number {
  const text = context.text(field);
  const isTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/.test(text);
  return isTime ? Date.parse(text) / 1000 : reject(`${field} is no time`);
}

/** Until enough was driven, a message stands in the place of the total. */
function score(trips: Trip[]): Data {
  const metres = sum(trips, (trip) => trip.metres);
  // Rounded up, so that a part of a kilometre still counts as missing: after 12,300 m, 7.7 km are
  // left and 8 are shown. At exactly 20,000 m it is 0, and the total appears.
  const missing = Math.ceil((ENOUGH - metres) / 1000);
  const judged = KINDS.map(({ kind, name, comment }) => {
    const incidents = trips.flatMap((trip) => trip.incidents.filter((incident) => incident.kind === kind));
    // With nothing driven the value is 0 and no rating is made. The impact would then be 100,
    // which is why groups and advice test metres again and stay empty.
    const score_value = metres && rate(incidents, metres);
    return { code: CODES[kind], name, comment, score_value, impact: 100 - score_value };
  });
  return {
    version: '2.1',
    ...(missing > 0
      ? { main_message: { label: 'Until your first score', units: 'km', value: missing } }
      : { total_score: rateAll(trips) }),
    score_groups: metres
      ? judged.map(({ name, score_value, impact }) => ({ name, score_value, impact }))
      : [],
    advises: judged
      .filter(({ impact }) => metres && impact > 0)
      .map(({ code, comment, impact }) => ({ name: `${code}_score`, comment, impact })),
    score_parameters: [
      ...judged.map(({ code, score_value }) => ({ name: `${code}_score`, value: score_value })),
      { name: 'country_road_km', value: measure(trips, ({ isMain, excess }) => isMain && excess >= 0) },
      { name: 'speed3_km', value: measure(trips, ({ excess }) => excess > 10 && excess <= 20) },
      { name: 'speed4_km', value: measure(trips, ({ excess }) => excess > 20) },
    ],
  };
}

/** The kilometres that were driven on main roads, or so many km/h too fast. */
function measure(trips: Trip[], isCounted: (way: { isMain: boolean; excess: number }) => boolean): number {
  const legs = trips.flatMap((trip) => trip.legs);
  // The excess is negative below the limit: 65 km/h where 50 are allowed give 15, which counts
  // towards speed3_km, and 45 give -5.
  const counted = legs.filter(({ speed, block: { street } }) =>
    isCounted({ isMain: street.isMain, excess: speed - limitOf(street) }),
  );
  // km/h times seconds, divided by 3,600, are kilometres. Dividing by 360, rounding and then
  // dividing by 10 keeps one decimal: 50 km/h for 100 s give 13.9, then 14, then 1.4 km.
  return Math.round(sum(counted, ({ speed, seconds }) => (speed * seconds) / 360)) / 10;
}

function listEvents(trips: Trip[]): Data[] {
  const counts = countEvents(trips.flatMap(({ incidents }) => incidents));
  return Object.entries(counts).map(([name, quantity]) => ({ name, quantity }));
}

/**
 * The figure says what is weighed: the metres of a trip, or 1 to count trips. With 30 of 120 km
 * driven at night, night gets 25 percent. Parts of 0 are dropped before the division, so a total
 * of 0 gives an empty list.
 */
function share(trips: Trip[], figure: (trip: Trip) => number): Data[] {
  const total = sum(trips, figure);
  return Object.entries(CATEGORIES)
    .map(([category, isPart]) => [category, sum(trips.filter(isPart), figure)] as const)
    .filter(([, part]) => part)
    .map(([category, part]) => ({ category, percent: Math.round((100 * part) / total) }));
}
