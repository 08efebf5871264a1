import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Classes } from '#core/system/Classes';
import type { XmlValue } from '#core/utils/xml2json';
import { SensorCrm } from './SensorCrm';

interface PositionEntry {
  lng?: string;
  lat?: string;
  address?: string;
  gpsTime?: string;
  speed?: string;
}

export interface PositionReply {
  position?: PositionEntry | '';
  sensors?: Record<string, string> | '';
  movingtype?: XmlValue;
  anomalies?: XmlValue;
  dtcerrors?: XmlValue;
  modes?: XmlValue;
}

/** The last that the account service has told of where a vehicle is, and of its sensors, as it wrote it. */
export class TrackerPositionCrm {
  static {
    Classes.createClass(TrackerPositionCrm, 'core.routes.crm.TrackerPositionCrm');
  }

  private m_reply: PositionReply = {};
  /** What an empty value left standing. */
  private m_position: PositionEntry = {};
  private readonly m_sensors = new HashTableCollection<SensorCrm>();

  getLng(): string | undefined {
    return this.m_position.lng;
  }

  getLat(): string | undefined {
    return this.m_position.lat;
  }

  getPosition(): { lng?: string; lat?: string } {
    return { lng: this.getLng(), lat: this.getLat() };
  }

  /** All that the last reply said about the position. */
  getTrackerPosition(): PositionReply['position'] {
    return this.m_reply.position;
  }

  getSpeed(): string | undefined {
    return this.m_position.speed;
  }

  getAddress(): string | undefined {
    return this.m_position.address;
  }

  getGpsTime(): string | undefined {
    return this.m_position.gpsTime;
  }

  getSensors(): HashTableCollection<SensorCrm> {
    return this.m_sensors;
  }

  getMovingType(): XmlValue | undefined {
    return this.m_reply.movingtype;
  }

  getAnomalies(): XmlValue | undefined {
    return this.m_reply.anomalies;
  }

  getDtcErrors(): XmlValue | undefined {
    return this.m_reply.dtcerrors;
  }

  getModes(): XmlValue | undefined {
    return this.m_reply.modes;
  }

  /** What a reply does not hold stays as it was. */
  loadFromData(reply: PositionReply): void {
    this.m_reply = { ...this.m_reply, ...reply };
    const values = Object.entries(reply.position || {}).filter(([, value]) => value);
    this.m_position = { ...this.m_position, ...Object.fromEntries(values) };
    if (reply.sensors === undefined) return;
    updateRecords(this.m_sensors, Object.entries(reply.sensors), {
      getKey: ([name]) => name,
      make: () => new SensorCrm(),
    });
  }

  /** The next reply is about another vehicle. */
  clear(): void {
    this.m_reply = {};
    this.m_position = {};
    this.m_sensors.removeAllItems();
  }
}

export type ITrackerPositionCrm = TrackerPositionCrm;
