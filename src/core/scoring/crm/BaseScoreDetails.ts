import { type Outcome, resolved } from '#core/base/Deferred';
import { shareAnswer } from '#core/base/shareAnswer';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { findAddress } from '#core/geo/geocoders/findAddress';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { StaticMapMarker } from '#core/geo/maps/StaticMapMarker';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Images } from '#core/resources/Images';
import type { IRouteLoader } from '#core/routes/IRouteLoader';
import type { TripPositionEntry } from '#core/routes/IRoutePoint';
import type { BaseTripEvent, TripEventEntry } from '#core/scoring/BaseTripEvent';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { type Listed, toList } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';
import { isExcepted } from './countEvents';
import { readTrip, type TripEntry } from './readTrip';
import { unreadable } from './unreadable';

export interface TripReport {
  trip?: {
    route?: { positions?: Listed<TripPositionEntry> };
    positions_dbes?: Listed<TripEventEntry>;
  };
}

/** What each getter answers, by the names in which a trip is read. */
const GETTERS = {
  getId: 'id',
  getTripId: 'trip_id',
  getTrackerName: 'tracker_name',
  getTrackerId: 'tracker_id',
  getImei: 'imei',
  getContractId: 'contract_id',
  getDriverId: 'driverid',
  getCarType: 'cartype',
  getComment: 'comment',
  getTimeStart: 'timeStart',
  getTimeEnd: 'timeEnd',
  getDateOfTrip: 'dateOfTrip',
  getDuration: 'duration',
  getIdlingSec: 'idling_sec',
  getMileage: 'kilometres',
  getMaxSpeed: 'max_speed',
  getOdometerStart: 'odometer_start',
  getOdometerEnd: 'odometer_end',
  getAdjScore: 'adj_score',
  getTripType: 'type',
  getEditable: 'editable',
  getStartPoint: 'startPoint',
  getStartBuilding: 'start_building',
  getStartCity: 'start_city',
  getStartCountry: 'start_country',
  getStartFullAddress: 'start_fulladdress',
  getStartStreet: 'start_street',
  getEndPoint: 'endPoint',
  getEndBuilding: 'end_building',
  getEndCity: 'end_city',
  getEndCountry: 'end_country',
  getEndFullAddress: 'end_fulladdress',
  getEndStreet: 'end_street',
  getAccScoreCount: 'accCount',
  getAccScoreMaxLevel: 'accLevel',
  getDrgScoreCount: 'drgCount',
  getDrgScoreMaxLevel: 'drgLevel',
  getSideScoreCount: 'sideCount',
  getSideScoreMaxLevel: 'sideLevel',
  getSpeedScoreCount: 'speedCount',
  getSpeedScoreMaxLevel: 'speedLevel',
  getMileageScoreCount: 'mileageCount',
  getMileageScoreMaxLevel: 'mileageLevel',
  getIdleScoreCount: 'idleCount',
  getIdleMaxLevel: 'idleLevel',
  getOverSpeedScoreCount: 'overSpeedCount',
  getOverSpeedLevel: 'overSpeedLevel',
  getSpeedFleetScoreCount: 'speedFleetCount',
  getSpeedFleetScoreLevel: 'speedFleetLevel',
  getMaxSpeedScoreCount: 'maxSpeedCount',
} as const;

const UNLOADED = readTrip({
  id: '',
  trip_id: '',
  time_start: 0,
  time_end: 0,
  position_start: {},
  position_end: {},
});

/** A trip, whichever service tells of it: what can be read of it and shown on a map. */
export abstract class BaseScoreDetails<Event extends BaseTripEvent> extends withGetters(UNLOADED, GETTERS) {
  static readonly MARKERS_OPTIONS = {
    start: { color: '0xff3b30', label: () => 'A' },
    end: { color: '0xff3b30', label: () => 'B' },
  };
  static readonly DATE_FLAG_UNKNOWN_IN_DAY = 0x01;
  static readonly DATE_FLAG_FIRST_IN_DAY = 0x02;
  static readonly DATE_FLAG_LAST_IN_DAY = 0x04;
  static readonly DATE_FLAG_FIRST_IN_MONTH = 0x08;
  static readonly DATE_FLAG_LAST_IN_MONTH = 0x10;
  static readonly DATE_FLAG_UNKNOWN_IN_MONTH = 0x20;

  static {
    Classes.createClass(BaseScoreDetails, 'core.scoring.crm.BaseScoreDetails');
    Consts.copyTo(BaseScoreDetails);
  }

  private m_dateFlags?: number;
  private readonly m_tripEvents = new HashTableCollection<Event>();
  private readonly m_shareHistoryRoute = shareAnswer(() => this.requestHistoryRoute());
  private readonly m_shareEventsDetails = shareAnswer(() => this.requestEventsDetails());

  /** 1 for a business trip, 0 for a private one. */
  setTripType(type: number): void {
    this.m_entry = { ...this.m_entry, type };
  }

  /** Whether it is the first or last trip of its day and month, once the driver's score has told. */
  getDateFlags(): number | undefined {
    return this.m_dateFlags;
  }

  setDateFlags(flags: number): void {
    this.m_dateFlags = flags;
  }

  getStartAddress(): Outcome<[IGeocoderResult]> {
    return findAddress(this.getStartPoint());
  }

  getEndAddress(): Outcome<[IGeocoderResult]> {
    return findAddress(this.getEndPoint());
  }

  /** Where the trip began and ended, for a small map. */
  getMarkers(): StaticMapMarker[] {
    const { start, end } = BaseScoreDetails.MARKERS_OPTIONS;
    return [
      { pos: this.getStartPoint(), ...start },
      { pos: this.getEndPoint(), ...end },
    ];
  }

  /** The events in the order of time. */
  getTripEvents(): HashTableCollection<Event> {
    return this.m_tripEvents;
  }

  /** An address that this entry lacks stays as it was. */
  loadFromData(entry: TripEntry): void {
    const { position_start, position_end } = this.m_entry;
    this.m_entry = readTrip({
      ...entry,
      position_start: { ...position_start, ...entry.position_start },
      position_end: { ...position_end, ...entry.position_end },
    });
  }

  /** Orders the way that the selected vehicle drove during the trip, with its stops, from the routes service. */
  loadRoute(): Outcome<[IRouteLoader], [IRouteLoader]> {
    return this.m_shareHistoryRoute();
  }

  /** Loads the addresses of the events. */
  loadTripEventsDetails(): Outcome<[], RequestFailure> {
    return this.m_shareEventsDetails();
  }

  findTripEvents(lat: number, lng: number): Event[] {
    return this.m_tripEvents.toArray().filter((event) => {
      const place = event.getGeoPos();
      return place?.lat === Number(lat) && place.lng === Number(lng);
    });
  }

  /** The vehicle that made the trip. */
  protected getTracker(): ITracker | null {
    return appDomain.app.getTracker();
  }

  protected setEvents(events: Event[]): void {
    const shifts = new Map<number, number>();
    changeAtOnce(this.m_tripEvents, () => {
      this.m_tripEvents.removeAllItems();
      for (const event of events.sort((a, b) => a.getTime() - b.getTime())) {
        if (!event.getType() || isExcepted(event.getTypeKey())) continue;
        const shift = shifts.get(event.getTime()) ?? 0;
        event.setShift(shift);
        event.setTypeIcons(Images.get(`TripEvent${event.getTypeKey()}`, 'TripEventDefault'));
        shifts.set(event.getTime(), shift + 1);
        this.m_tripEvents.addItem(event.getId(), event);
      }
    });
  }

  private requestHistoryRoute(): Outcome<[IRouteLoader], [IRouteLoader]> {
    const manager = appDomain.app.getHistoryRouteManager();
    const route = manager.createRoute(this.getTracker()!);
    route.shrinkInterval(this.getTimeStart().getTime(), this.getTimeEnd().getTime());
    return manager.loadRoute(route);
  }

  private requestEventsDetails(): Outcome<[], RequestFailure> {
    const { TRIP_SCORING_EVENTS_MODEL: model } = consts;
    const fields = {
      ext_crm_id: this.getTracker()?.getProfileId(),
      trip_id: this.getTripId(),
      geocoded: appDomain.app.getLocale(),
      ...(model && { events_model: model }),
    };
    const request = askInSession<TripReport>(urls.SCORING_TRIP_DETAILS_URL, fields, { dataType: 'json' });
    return request.then(({ trip }) => {
      if (!trip) return unreadable();
      for (const { lat, lon, address } of toList(trip.positions_dbes)) {
        for (const event of this.findTripEvents(lat, lon)) event.setDetailedAddress(address);
      }
      return resolved();
    });
  }
}
