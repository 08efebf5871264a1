import { hvAjax, type RequestData } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { writeTripType } from './tripTypes';

/**
 * What a user can change of a trip. The service knows the same fields by different names, which depend on what
 * is changed.
 */

interface Changed {
  getTripId(): string | number;
}

export interface TripChange {
  name: string;
  isBusiness: boolean;
  sessionId: string | undefined;
}

const getSessionId = () => appDomain.app.getUser().getSessionId();

const getContractId = () => appDomain.app.getTracker()?.getProfileId();

const send = (data: RequestData) => hvAjax<object>(urls.TRIP_UPDATE_URL, { data, dataType: 'json' });

/** Takes a trip of the vehicle out of the user's sight. */
export const hideTrip = (trip: Changed, userState: string, tracker = appDomain.app.getTracker()) =>
  send({
    sessionid: getSessionId(),
    ext_crm_id: tracker?.getProfileId(),
    trip_id: trip.getTripId(),
    user_state: userState,
  });

/** Without its name a trip would lose it. */
export const sendTripType = (
  trip: Changed & { getContractId(): string | number | undefined; getComment(): string | undefined },
  isBusiness: boolean,
) =>
  send({
    sessionId: getSessionId(),
    contractId: trip.getContractId(),
    trip_id: trip.getTripId(),
    name: trip.getComment(),
    trip_type: writeTripType(isBusiness),
  });

export const updateTrip = (trip: Changed, { name, isBusiness, sessionId }: TripChange) =>
  send({
    sessionid: sessionId,
    contractid: getContractId(),
    trip_id: trip.getTripId(),
    trip_type: writeTripType(isBusiness),
    comment: name,
  });

export const saveTrip = (trip: Changed, { name, isBusiness, sessionId }: TripChange) =>
  send({
    sessionid: sessionId,
    ext_crm_id: getContractId(),
    name,
    trip_id: trip.getTripId(),
    trip_type: writeTripType(isBusiness),
  });
