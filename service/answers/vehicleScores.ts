import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { DAY } from '../seconds';
import { sum } from '../sum';
import { type Incident, isWeekend } from '../world/driving';
import { PERIODS, splitByPeriod } from '../world/periods';
import { DEFAULT_SERVICE } from '../world/sensors';
import { rate, rateAll, type Trip, tripsOf } from '../world/trips';
import { writePlace } from '../writePlace';
import type { Data } from '../xml';

const SCORING = 'GET data/scoring/api/eu_api/v2/scoring_eu_api';

/** How many trips come with a vehicle's score. */
const LATEST = 5;

/** What is judged, as the scoring service calls it. */
export const CODES: Record<Incident['kind'], string> = {
  acceleration: 'acc',
  braking: 'drg',
  corner: 'side',
  speed: 'speed',
};

export const pages: Pages = {
  'GET accounts/v1_5/af/drivertrips.aspx': (context) => {
    const vehicle = context.contract('ext_crm_id');
    const trips = tripsOf(vehicle, context.seconds);
    const month = trips.filter(({ start }) => start > context.seconds - 30 * DAY);
    const onMove = sum(trips, ({ start, end, idling }) => end - start - idling);
    const idling = sum(trips, (trip) => trip.idling);
    const since = trips.length ? context.seconds - trips.at(-1)!.start : 0;
    return {
      imei: vehicle.imei,
      mileage: measure(trips),
      total_scoring: rateAll(trips),
      total_color: colorOf(trips),
      dynamics: rateAll(month) - rateAll(trips),
      crashes: 0,
      trips_count: trips.length,
      last_scoring: rateAll(trips.slice(0, 1)),
      last_color: colorOf(trips.slice(0, 1)),
      color_30days: colorOf(month),
      color_20trips: colorOf(trips.slice(0, 20)),
      trips_30days: month.length,
      mileage_30days: measure(month),
      avg_speed: onMove && Math.round((3600 * measure(trips)) / onMove),
      on_move: onMove,
      idling,
      parked: since - onMove - idling,
      trips: trips.slice(0, LATEST).map(describe),
    };
  },

  [`${SCORING}/vehicle_trips.json`]: (context) => {
    const offset = context.wholeNumber('offset', 0);
    const limit = context.wholeNumber('limit');
    const from = context.wholeNumber('time_start', 0);
    const to = context.wholeNumber('time_end', context.seconds);
    const trips = findTrips(context).filter(({ start }) => start >= from && start <= to);
    return { trips: trips.slice(offset, offset + limit).map(describe) };
  },

  [`${SCORING}/maintenance.json`]: (context) => {
    const vehicle = context.contract('ext_crm_id');
    if (context.text('uid') !== vehicle.imei) reject('the uid of another vehicle');
    const [latest] = findTrips(context);
    const driven = latest ? Math.floor((latest.odometer + latest.metres) / 1000) : 0;
    const { interval } = vehicle.service ?? DEFAULT_SERVICE;
    return { info: { m_to_maintenance: `${interval - (driven % interval)} km` } };
  },

  [`${SCORING}/weeks.json`]: (context) => {
    const [current, previous] = splitByPeriod(findTrips(context), PERIODS.WeekCalendar, context.now);
    return { current_week: describeWeek(current?.trips), previous_week: describeWeek(previous?.trips) };
  },

  [`${SCORING}/mileage.json`]: (context) => {
    checkUnits(context);
    const [from, to] = [context.wholeNumber('time_start'), context.wholeNumber('time_end')];
    const trips = findTrips(context).filter(({ start }) => start >= from && start <= to);
    return { info: { mileage: measure(trips) } };
  },

  [`${SCORING}/mileage_per_day.json`]: (context) => {
    checkUnits(context);
    const trips = findTrips(context).filter((trip) => nameDay(trip, context) === context.text('date'));
    return { info: { mileage: measure(trips) } };
  },

  /** The last day, or month, counts as a whole. */
  [`${SCORING}/mileage_grouped.json`]: (context) => {
    checkUnits(context);
    const [from, to] = [context.wholeNumber('time_start'), context.wholeNumber('time_end')];
    const isByDay = context.text('group_by') === 'day';
    const nameGroup = (trip: Pick<Trip, 'start'>) =>
      isByDay ? nameDay(trip, context) : nameDay(trip, context).replace(/^\d+\./, '');
    const mileage: Record<string, number> = {};
    for (const trip of findTrips(context).reverse()) {
      const group = nameGroup(trip);
      const isAsked = trip.start >= from && (trip.start <= to || group === nameGroup({ start: to }));
      if (isAsked) mileage[group] = Math.round(10 * (mileage[group] ?? 0) + trip.metres / 100) / 10;
    }
    return { info: { mileage } };
  },
};

const findTrips = (context: Context): Trip[] => tripsOf(context.contract('ext_crm_id'), context.seconds);

const checkUnits = (context: Context) => context.text('units') === 'km' || reject('unknown units');

/** In kilometres. */
const measure = (trips: Trip[]): number => Math.round(sum(trips, ({ metres }) => metres) / 100) / 10;

/** Where the client is, such as "5.3.2016". */
function nameDay({ start }: Pick<Trip, 'start'>, context: Context): string {
  const offset = Number(context.text('timezone_offset'));
  const date = new Date(1000 * (start + 60 * offset));
  return [date.getUTCDate(), date.getUTCMonth() + 1, date.getUTCFullYear()].join('.');
}

function colorOf(trips: Trip[]): string {
  const score = rateAll(trips);
  if (!trips.length) return 'none';
  return score < 31 ? 'red' : score > 70 ? 'green' : 'yellow';
}

function describeWeek(trips: Trip[] = []): Data {
  const workdays = trips.filter(({ start }) => !isWeekend(start));
  const add = (some: Trip[]) => sum(some, ({ metres }) => metres);
  return {
    business_mileage: add(workdays.filter(({ isBusiness }) => isBusiness)),
    private_mileage: add(workdays.filter(({ isBusiness }) => !isBusiness)),
    holiday_mileage: add(trips.filter(({ start }) => isWeekend(start))),
    idling: sum(trips, ({ idling }) => idling),
  };
}

/** What the scoring service calls an incident, such as "acc2". */
export const codeOf = ({ kind, level }: Incident): string => `${CODES[kind]}${level}`;

/** How many there were of each kind and level. */
export function countEvents(incidents: Incident[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const code of incidents.map(codeOf)) counts[code] = (counts[code] ?? 0) + 1;
  return counts;
}

function describe(trip: Trip): Data {
  const { start, end, metres, incidents, from, to } = trip;
  const scores = Object.entries(CODES).map(([kind, code]) => {
    const some = incidents.filter((incident) => incident.kind === kind);
    return [`${code}_score`, rate(some, metres)];
  });
  return {
    id: trip.id,
    name: trip.comment,
    trip_type: trip.isBusiness ? '0' : '1',
    time_start: start,
    time_end: end,
    max_speed: trip.maxSpeed,
    avg_speed: Math.round((3.6 * metres) / (end - start)),
    mileage: metres / 1000,
    duration: Math.round((end - start) / 60),
    start_point: writePlace(from),
    end_point: writePlace(to),
    scoring: {
      ...Object.fromEntries(scores),
      mileage_score: trip.score,
      scoring_events: countEvents(incidents),
    },
    trip_events: incidents.map((incident) => ({
      event: codeOf(incident),
      time: incident.time,
      speed: incident.speed,
      ...writePlace(incident),
    })),
  };
}
