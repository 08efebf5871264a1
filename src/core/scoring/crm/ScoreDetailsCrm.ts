import { type Outcome, rejected, resolved } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { findAddress } from '#core/geo/geocoders/findAddress';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { StaticMapMarker } from '#core/geo/maps/StaticMapMarker';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Images } from '#core/resources/Images';
import { RouteCrm } from '#core/routes/crm/RouteCrm';
import type { IRouteLoader } from '#core/routes/IRouteLoader';
import type { TripPositionEntry } from '#core/routes/IRoutePoint';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';
import { sendTripType } from '#core/scoring/tripUpdates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { shareAnswer } from '#core/utils/shareAnswer';
import { type Listed, toList } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';
import { withoutNulls } from '#core/utils/withoutNulls';
import { countEvents, isExcepted, isListed } from './countEvents';
import { readTrip, type TripEntry } from './readTrip';
import type { ScoreCrm } from './ScoreCrm';
import { TripEventCrm } from './TripEventCrm';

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

/** How a request ends whose answer lacks what was asked for. */
const unreadable = () => rejected(undefined, 'exception', 'Error', 'The answer tells nothing of the trip');

/** One trip with its score and what happened on it. */
export class ScoreDetailsCrm extends withGetters(UNLOADED, GETTERS) {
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
    Classes.createClass(ScoreDetailsCrm, 'core.scoring.crm.ScoreDetailsCrm');
    Consts.copyTo(ScoreDetailsCrm);
  }

  private m_dateFlags?: number;
  private readonly m_tripEvents = new HashTableCollection<TripEventCrm>();
  private readonly m_routeCl = new RouteCrm();
  private readonly m_shareReport = shareAnswer(() => this.requestReport());
  private readonly m_shareHistoryRoute = shareAnswer(() => this.requestHistoryRoute());
  private readonly m_shareEventsDetails = shareAnswer(() => this.requestEventsDetails());

  constructor(private readonly m_score?: ScoreCrm) {
    super();
  }

  /** The driver's score to which the trip belongs. */
  getScore(): ScoreCrm | undefined {
    return this.m_score;
  }

  setComment(comment: string): void {
    this.m_entry = { ...this.m_entry, comment };
  }

  setCarType(cartype: string | number): void {
    this.m_entry = { ...this.m_entry, cartype };
  }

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
    const { start, end } = ScoreDetailsCrm.MARKERS_OPTIONS;
    return [
      { pos: this.getStartPoint(), ...start },
      { pos: this.getEndPoint(), ...end },
    ];
  }

  /** The events in the order of time. */
  getTripEvents(): HashTableCollection<TripEventCrm> {
    return this.m_tripEvents;
  }

  /** Its way, as soon as the trip's report is loaded. */
  getRoute(): RouteCrm {
    return this.m_routeCl;
  }

  /** An address that this entry lacks stays as it was. */
  loadFromData(entry: TripEntry): void {
    const { position_start, position_end } = this.m_entry;
    this.m_entry = readTrip({
      ...withoutNulls(entry),
      position_start: { ...position_start, ...withoutNulls(entry.position_start) },
      position_end: { ...position_end, ...withoutNulls(entry.position_end) },
    });
    this.setEvents(toList(entry.trip_events));
  }

  /** Loads the trip's way. */
  getTripReport(): Outcome<[TripReport], RequestFailure> {
    return this.m_shareReport();
  }

  /** Orders the way that the selected vehicle drove during the trip, with its stops, from the routes service. */
  loadRoute(): Outcome<[IRouteLoader], [IRouteLoader]> {
    return this.m_shareHistoryRoute();
  }

  /** Takes the events of a report in place of those that are known. */
  getTripEventsCrm({ trip }: TripReport): void {
    const entries = toList(trip?.positions_dbes);
    this.m_entry = { ...this.m_entry, ...countEvents(entries) };
    this.setEvents(entries);
  }

  /** Loads the addresses of the events. */
  loadTripEventsDetails(): Outcome<[], RequestFailure> {
    return this.m_shareEventsDetails();
  }

  findTripEvents(lat: number, lng: number): TripEventCrm[] {
    return this.m_tripEvents.toArray().filter((event) => {
      const place = event.getGeoPos();
      return place?.lat === Number(lat) && place.lng === Number(lng);
    });
  }

  /** Makes the trip a business trip (1) or a private one (0). */
  updateTripType(type: number): Outcome<[], RequestFailure> {
    return sendTripType(this, Boolean(type)).then(() => this.setTripType(type));
  }

  private setEvents(entries: TripEventEntry[]): void {
    const shifts = new Map<number, number>();
    changeAtOnce(this.m_tripEvents, () => {
      this.m_tripEvents.removeAllItems();
      for (const event of entries.filter(isListed).map(makeEvent).sort(byTime)) {
        if (isExcepted(event.getTypeKey())) continue;
        const shift = shifts.get(event.getTime()) ?? 0;
        event.setShift(shift);
        shifts.set(event.getTime(), shift + 1);
        this.m_tripEvents.addItem(event.getId(), event);
      }
    });
  }

  private requestReport(): Outcome<[TripReport], RequestFailure> {
    const data = {
      sessionid: appDomain.app.getUser().getSessionId(),
      trip_id: this.getTripId(),
      contractid: this.getContractId(),
      trip_data_flags: 'TripRoute',
    };
    return hvAjax<TripReport>(urls.TRIP_REPORT_URL, { data, dataType: 'json' }).then((report) => {
      const positions = report.trip?.route?.positions;
      if (!positions) return unreadable();
      this.m_routeCl.loadFromDataCrm(toList(positions));
      return resolved(report);
    });
  }

  private requestHistoryRoute(): Outcome<[IRouteLoader], [IRouteLoader]> {
    const { app } = appDomain;
    const manager = app.getHistoryRouteManager();
    const route = manager.createRoute(app.getTracker()!);
    route.shrinkInterval(this.getTimeStart().getTime(), this.getTimeEnd().getTime());
    return manager.loadRoute(route);
  }

  private requestEventsDetails(): Outcome<[], RequestFailure> {
    const { TRIP_SCORING_EVENTS_MODEL: model } = consts;
    const data = {
      sessionid: appDomain.app.getUser().getSessionId(),
      ext_crm_id: appDomain.app.getTracker()?.getProfileId(),
      trip_id: this.getTripId(),
      geocoded: appDomain.app.getLocale(),
      ...(model && { events_model: model }),
    };
    return hvAjax<TripReport>(urls.SCORING_TRIP_DETAILS_URL, { data, dataType: 'json' }).then(({ trip }) => {
      if (!trip) return unreadable();
      for (const { lat, lon, address } of toList(trip.positions_dbes)) {
        for (const event of this.findTripEvents(lat, lon)) event.setDetailedAddress(address);
      }
      return resolved();
    });
  }
}

function makeEvent(entry: TripEventEntry): TripEventCrm {
  const event = create(TripEventCrm);
  event.loadFromData(entry);
  event.setTypeIcons(Images.get(`TripEvent${event.getTypeKey()}`, 'TripEventDefault'));
  return event;
}

const byTime = (a: TripEventCrm, b: TripEventCrm): number => a.getTime() - b.getTime();

export type IScoreDetailsCrm = ScoreDetailsCrm;
