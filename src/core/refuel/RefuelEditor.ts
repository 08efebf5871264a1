import { type Outcome, rejected } from '#core/base/Deferred';
import { GeoPoint } from '#core/math/GeoPoint';
import { askInSession } from '#core/net/askInSession';
import { CANCELLED } from '#core/net/cancelled';
import type { Request } from '#core/net/hvAjax';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { XmlContentRecord } from '#core/utils/json2xml';
import { toSeconds } from '#core/utils/toSeconds';
import { WithFields } from '#core/utils/WithFields';
import { writeLocalTime } from '#core/utils/writeLocalTime';

interface RefuelFields {
  id?: string | number;
  eventDate?: Date;
  fuelName?: string;
  fuelAmount?: number;
  /** Of one unit. */
  fuelPrice?: number;
  fuelCost?: number;
  fuelDesc?: string;
  lat?: number;
  lng?: number;
  address?: string;
  /** The vehicle that was refuelled. */
  tracker?: ITracker;
  /** Given by the service when it was added. */
  refuelingId?: string;
  trackerName?: string;
  contractId?: string | number;
  isNew?: boolean;
}

const FIELDS: RefuelFields = {
  id: undefined,
  eventDate: undefined,
  fuelName: undefined,
  fuelAmount: undefined,
  fuelPrice: undefined,
  fuelCost: undefined,
  fuelDesc: undefined,
  lat: undefined,
  lng: undefined,
  address: undefined,
  tracker: undefined,
  refuelingId: undefined,
  trackerName: undefined,
  contractId: undefined,
  isNew: undefined,
};

/** What a form holds. What is missing or empty changes nothing. */
export interface RefuelInputValues {
  eventdate?: Date;
  fuelamount?: number;
  fuelprice?: number;
  fuelname?: string;
  fueldescription?: string;
  longitude?: number;
  latitude?: number;
  address?: string;
}

export interface RefuelSummary {
  /** YYYY-MM-DD */
  date: string;
  /** HH:MM */
  time: string;
  fuelAmount?: number;
  fuelCost?: number;
  fuelName?: string;
  fuelDescription?: string;
}

interface PositionReply {
  sample?: { longitude: string | number; latitude: string | number };
}

type Addition = Outcome<[reply: { refuelingid: string }], RequestFailure>;

/** A refuelling that is to be added. */
export class RefuelEditor extends WithFields(class {}, FIELDS, 'set') {
  static {
    Classes.createClass(RefuelEditor, 'core.refuel.RefuelEditor');
  }

  private m_pointByTime?: GeoPoint;
  private m_addition?: Addition;

  constructor(fields: RefuelFields = {}) {
    super();
    this.setFields(fields);
  }

  getFullPos(): GeoPoint {
    return new GeoPoint(this.getLng(), this.getLat());
  }

  getDate(): string {
    return writeLocalTime(this.getEventDate()!).slice(0, 10);
  }

  getTime(): string {
    return writeLocalTime(this.getEventDate()!).slice(11);
  }

  getRefuel(): RefuelSummary | Record<string, never> {
    if (this.getIsNew()) return {};
    return {
      date: this.getDate(),
      time: this.getTime(),
      fuelAmount: this.getFuelAmount(),
      fuelCost: this.getFuelCost(),
      fuelName: this.getFuelName(),
      fuelDescription: this.getFuelDesc(),
    };
  }

  saveInputValues(values: RefuelInputValues): void {
    this.setEventDate(values.eventdate || this.getEventDate());
    this.setFuelAmount(values.fuelamount || this.getFuelAmount());
    this.setFuelPrice(values.fuelprice || this.getFuelPrice());
    this.setFuelName(values.fuelname || this.getFuelName());
    this.setFuelDesc(values.fueldescription || this.getFuelDesc());
    this.setLng(values.longitude || this.getLng());
    this.setLat(values.latitude || this.getLat());
    this.setAddress(values.address || this.getAddress());
  }

  /** Where the vehicle was at that time, as the service knows it. */
  getPointByTime(): GeoPoint | undefined {
    return this.m_pointByTime;
  }

  setPointByTime({ sample }: PositionReply): void {
    if (sample) this.m_pointByTime = new GeoPoint(Number(sample.longitude), Number(sample.latitude));
  }

  getRoutePointByTime(): Request<PositionReply> {
    return this.hvTrans({ uid: this.getTracker()?.getImei(), time: this.getSeconds() });
  }

  hvTrans(params: XmlContentRecord): Request<PositionReply> {
    const sessionId = appDomain.app.getUser().getSessionId();
    return hvTrans<PositionReply>(urls.REPORTS_URL, 'get_tracker_position', sessionId, params);
  }

  /** Adds the refuelling, once however often it is sent. The service lets nobody change one that is there. */
  sendToServer(): Addition {
    if (!this.getIsNew()) return rejected(...CANCELLED);
    if (!this.m_addition || this.m_addition.state() === 'rejected') this.m_addition = this.add();
    return this.m_addition;
  }

  private add(): Addition {
    const fields = {
      eventdate: this.getSeconds(),
      contractid: this.getTracker()?.getProfileId(),
      fuelamount: this.getFuelAmount(),
      fuelprice: this.getFuelPrice(),
      fuelname: this.getFuelName(),
      fueldescription: this.getFuelDesc(),
      latitude: this.getLat(),
      longitude: this.getLng(),
      address: this.getAddress(),
    };
    return askInSession<{ refuelingid: string }>(urls.REFUELING_ADD_URL, fields).then((reply) => {
      this.setRefuelingId(reply.refuelingid);
      return reply;
    });
  }

  private getSeconds(): number {
    return toSeconds(this.getEventDate()!);
  }
}

export type IRefuelEditor = RefuelEditor;
