import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { sum } from '../sum';
import { isWeekend } from '../world/driving';
import { PERIODS, splitByPeriod } from '../world/periods';
import { isDaytime, isWorktime, rateAll, type Trip, tripsOf } from '../world/trips';
import { lookUp, type Vehicle } from '../world/World';
import type { Data } from '../xml';

/** The trips that are also summed on their own. */
const PARTS: Record<string, (trip: Trip) => boolean> = {
  business: ({ isBusiness }) => isBusiness,
  private: ({ isBusiness }) => !isBusiness,
  daytime: ({ start }) => isDaytime(start),
  nighttime: ({ start }) => !isDaytime(start),
  worktime: ({ start }) => isWorktime(start),
  nonworktime: ({ start }) => !isWorktime(start),
  weekdays: ({ start }) => !isWeekend(start),
  weekend: ({ start }) => isWeekend(start),
};

const countSpeeding = ({ incidents }: Trip, from: number) =>
  incidents.filter(({ kind, level }) => kind === 'speed' && level >= from).length;

/** What is summed. */
const FIGURES = {
  trips: () => 1,
  mileage: ({ metres }: Trip) => metres,
  duration: ({ start, end }: Trip) => end - start,
  speed_limit_violation: (trip: Trip) => countSpeeding(trip, 1),
  speed_fleet_limit_violation_yellow: (trip: Trip) => countSpeeding(trip, 2),
};

export const pages: Pages = {
  'GET accounts/v1_5/af/ContractStatistics.aspx': (context) => {
    const vehicle = context.contract();
    const id = vehicle.profileId;
    return { contractStatistics: { id, contractid: id, ...total(findTrips([vehicle], context)) } };
  },

  'GET accounts/v1_5/af/DriverStatistics.aspx': (context) => {
    const { id, accountId } = context.account();
    const trips = findTrips(context.vehiclesOf(), context);
    return { driverStatistics: { id, driverid: id, accountid: accountId, ...total(trips) } };
  },

  /** The newest period comes first, the last is that of the first trip. */
  'GET accounts/v1_5/af/ContractStatPeriods.aspx': (context) => {
    const driverid = context.account().id;
    const vehicles = context.has('contractid') ? [context.contract()] : context.vehiclesOf();
    const period_type = context.has('periodtype') ? context.text('periodtype') : 'MonthCalendar';
    const begin = lookUp(PERIODS, period_type) ?? reject('an unknown periodtype');
    const limit = context.wholeNumber('limit', 0) || Number.POSITIVE_INFINITY;
    const periods = splitByPeriod(findTrips(vehicles, context), begin, context.now)
      .slice(0, limit)
      .map(({ start, trips }) => ({ id: start, driverid, period_type, time_start: start, ...total(trips) }));
    return { periods };
  },
};

const findTrips = (vehicles: Vehicle[], context: Context): Trip[] =>
  vehicles.flatMap((vehicle) => tripsOf(vehicle, context.seconds));

const findMaximum = (trips: Trip[]): number =>
  trips.reduce((maximum, { maxSpeed }) => Math.max(maximum, maxSpeed), 0);

/** The figures of some trips. */
function total(trips: Trip[]): Data {
  const metres = sum(trips, FIGURES.mileage);
  const idling = sum(trips, (trip) => trip.idling);
  const data: Data = {
    score: rateAll(trips),
    idling,
    idling_percentage: metres && Math.round((100 * idling) / sum(trips, FIGURES.duration)),
    max_speed: findMaximum(trips),
    max_speed_day: findMaximum(trips.filter(PARTS.daytime)),
    max_speed_night: findMaximum(trips.filter(PARTS.nighttime)),
    trips_over120: trips.filter(({ maxSpeed }) => maxSpeed > 120).length,
    trips_over_limit_max_speed: trips.filter((trip) => countSpeeding(trip, 1)).length,
  };
  for (const [name, figure] of Object.entries(FIGURES)) {
    data[name] = sum(trips, figure);
    for (const [part, isPart] of Object.entries(PARTS)) {
      data[nameOf(name, part)] = sum(trips.filter(isPart), figure);
    }
  }
  return data;
}

/** One of the names is spelled unlike the others. */
const nameOf = (figure: string, part: string): string =>
  figure === 'duration' && part === 'nonworktime' ? 'duration_nonWorktime' : `${figure}_${part}`;
