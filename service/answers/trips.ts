import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { fixes, type Incident } from '../world/driving';
import { addressAt, nearestHouse, type Place, TOWN } from '../world/town';
import { type Trip, tripsOf } from '../world/trips';
import type { Vehicle } from '../world/World';
import { writePlace } from '../writePlace';
import type { Data } from '../xml';
import { codeOf } from './vehicleScores';

/** The service's names of what can happen on a trip. */
const EVENTS: Record<Incident['kind'], string> = {
  acceleration: 'Acceleration',
  braking: 'Deceleration',
  corner: 'Side',
  speed: 'Speed',
};

const BUSINESS = '0';
const PRIVATE = '1';

export const pages: Pages = {
  /** Those of a contract, or of all that the driver has. */
  'GET accounts/v1_5/af/contracttrips.aspx': (context) => {
    const vehicles = context.has('contractid') ? [context.contract()] : context.vehiclesOf();
    const [from, to] = context.has('time_start') ? ['time_start', 'time_end'] : ['datestart', 'dateend'];
    const first = context.wholeNumber(from, 0);
    const last = context.wholeNumber(to, context.seconds);
    const offset = context.wholeNumber('offset');
    const limit = context.wholeNumber('limit') || Number.POSITIVE_INFINITY;
    return {
      trips: vehicles
        .flatMap((vehicle) => tripsOf(vehicle, context.seconds).map((trip) => ({ trip, vehicle })))
        .filter(({ trip: { start } }) => start >= first && start <= last)
        .sort((a, b) => b.trip.start - a.trip.start)
        .slice(offset, offset + limit)
        .map(({ trip, vehicle }) => describe(trip, vehicle, context)),
    };
  },

  /** The way of a trip where a client asks for it, else what happened on it. */
  'GET accounts/v1_5/af/TripReport.aspx': (context) => {
    const vehicle = context.contract();
    const { start, end, incidents } = findTrip(context, vehicle);
    if (!context.has('trip_data_flags')) {
      const rows = incidents.map((incident) => {
        const code = codeOf(incident);
        return { ...writeIncident(incident), dbe: code, event: code };
      });
      return { trip: { positions_dbes: rows } };
    }
    if (context.text('trip_data_flags') !== 'TripRoute') reject('unknown trip_data_flags');
    const positions = fixes(vehicle.motion, start, end).map(
      ({ time, lat, lng, speed, angle, satellites }) => ({
        gps_time: time,
        ...writePlace({ lat, lng }),
        speed,
        angle,
        altitude: 12,
        sat: satellites,
      }),
    );
    return { trip: { route: { positions } } };
  },

  /** What happened on a trip, with the addresses. */
  'GET accounts/v1_5/af/TripDetails.aspx': (context) => {
    const { incidents } = findTrip(context, context.contract('ext_crm_id'));
    context.text('geocoded');
    const rows = incidents.map((incident) => ({
      ...writeIncident(incident),
      address: findAddress(incident).fulladdress,
    }));
    return { trip: { positions_dbes: rows } };
  },

  /** Clients of different ages name its fields differently. */
  'GET accounts/v1_5/af/TripUpdate.aspx': (context) => {
    const pick = (...names: string[]) => names.find((name) => context.has(name));
    const session = context.session(pick('sessionId'));
    const vehicle = context.contract(pick('contractId', 'ext_crm_id'), session);
    const { id } = findTrip(context, vehicle);
    const notes = { ...vehicle.tripNotes?.[id] };
    const name = pick('comment', 'name');
    if (name) notes.comment = context.text(name);
    if (context.has('trip_type')) notes.isBusiness = readType(context.text('trip_type'));
    if (context.has('user_state')) {
      notes.isHidden = context.text('user_state') === 'private' || reject('an unknown user_state');
    }
    vehicle.tripNotes = { ...vehicle.tripNotes, [id]: notes };
    return {};
  },
};

function findTrip(context: Context, vehicle: Vehicle): Trip {
  const id = context.wholeNumber('trip_id');
  return tripsOf(vehicle, context.seconds).find((trip) => trip.id === id) ?? reject('an unknown trip_id');
}

const readType = (type: string): boolean =>
  type === BUSINESS || (type !== PRIVATE && reject('an unknown trip_type'));

function findAddress(place: Place) {
  const { street, house } = nearestHouse(place);
  return {
    building: String(house),
    street,
    city: TOWN,
    country: 'Germany',
    fulladdress: addressAt(place),
  };
}

const writeIncident = (incident: Incident): Data => ({
  trip_event: EVENTS[incident.kind],
  level: incident.level,
  time: incident.time,
  speed: incident.speed,
  speed_limit: incident.limit,
  ...writePlace(incident),
});

function describe(trip: Trip, vehicle: Vehicle, context: Context): Data {
  return {
    id: trip.start,
    trip_id: trip.id,
    contract_id: vehicle.profileId,
    driverid: context.account().id,
    tracker_id: vehicle.profileId,
    tracker_name: vehicle.name,
    imei: vehicle.imei,
    cartype: vehicle.carType,
    time_start: trip.start,
    time_end: trip.end,
    position_start: { ...writePlace(trip.from), address: findAddress(trip.from) },
    position_end: { ...writePlace(trip.to), address: findAddress(trip.to) },
    duration: trip.end - trip.start,
    mileage: trip.metres,
    odometer_start: trip.odometer,
    odometer_end: trip.odometer + trip.metres,
    max_speed: trip.maxSpeed,
    idling_sec: trip.idling,
    adj_score: trip.score,
    comment: trip.comment,
    trip_type: trip.isBusiness ? BUSINESS : PRIVATE,
    editable: true,
    trip_events: trip.incidents.map(writeIncident),
  };
}
