import { readPlace } from '#core/geo/readPlace';
import { GeoPoint } from '#core/math/GeoPoint';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';
import { readTripType } from '#core/scoring/tripTypes';
import { type Flag, isTrue } from '#core/utils/isTrue';
import { type Listed, toList } from '#core/utils/toList';
import { countEvents } from './countEvents';

interface Address {
  building?: string;
  city?: string;
  country?: string;
  fulladdress?: string;
  street?: string;
}

interface Place {
  lon?: number;
  lat?: number;
  address?: Address;
}

/** A trip in the server's list. */
export interface TripEntry {
  id: string | number;
  trip_id: string | number;
  /** In seconds since 1970. */
  time_start: number;
  time_end: number;
  position_start: Place;
  position_end: Place;
  tracker_name?: string;
  tracker_id?: string | number;
  imei?: string;
  contract_id?: string | number;
  driverid?: string | number;
  cartype?: string | number;
  comment?: string;
  odometer_start?: number;
  odometer_end?: number;
  adj_score?: number;
  /** In seconds. */
  duration?: number;
  idling_sec?: number;
  /** In metres. */
  mileage?: number;
  /** In km/h. */
  max_speed?: number;
  /** 0 for a business trip. */
  trip_type?: string | number;
  editable?: Flag;
  trip_events?: Listed<TripEventEntry>;
}

/** All that is known of a trip, in the form in which the application works with it. */
export function readTrip(entry: TripEntry) {
  const { position_start: start, position_end: end, editable = true, mileage = 0 } = entry;
  const timeStart = new Date(entry.time_start * 1000);
  return {
    ...entry,
    ...nameParts('start', start.address),
    ...nameParts('end', end.address),
    ...countEvents(toList(entry.trip_events)),
    timeStart,
    timeEnd: new Date(entry.time_end * 1000),
    dateOfTrip: [timeStart.getFullYear(), timeStart.getMonth() + 1, timeStart.getDate()].join('/'),
    startPoint: readPlace(start.lon, start.lat) ?? new GeoPoint(),
    endPoint: readPlace(end.lon, end.lat) ?? new GeoPoint(),
    kilometres: mileage / 1000,
    type: readTripType(entry.trip_type),
    editable: isTrue(editable),
  };
}

/** The parts of an address by the end of the trip where it is, such as "start_city". */
const nameParts = <End extends 'start' | 'end'>(end: End, address: Address = {}) =>
  Object.fromEntries(Object.entries(address).map(([part, text]) => [`${end}_${part}`, text])) as {
    [Part in keyof Address as `${End}_${Part}`]: string;
  };
