import type { Outcome } from '#core/base/Deferred';
import { findAddress } from '#core/geo/geocoders/findAddress';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import { readPlace } from '#core/geo/readPlace';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { IImageTileset } from '#core/resources/IImageTileset';
import { Classes } from '#core/system/Classes';
import type { IEventLog } from './IEventLog';

/** An event in the server's list. Some servers repeat the coordinates. */
export interface EventLogEntry {
  name?: string;
  time?: string | number;
  eventtypeid?: string;
  positionid?: string;
  codename?: string;
  longitude?: string | string[];
  latitude?: string | string[];
}

interface PositionReply {
  position: { point: Pick<EventLogEntry, 'time' | 'longitude' | 'latitude'> };
}

/** Something that happened to a tracker. */
export class EventLog implements IEventLog {
  static {
    Classes.createClass(EventLog, 'core.trackers.log.EventLog');
  }

  private m_entry: EventLogEntry = {};
  private m_geoPos?: GeoPoint;
  private m_typeIcons?: IImageTileset;
  private m_codeNameIcons?: IImageTileset;

  getName(): string {
    return this.m_entry.name ?? '';
  }

  getTime(): number {
    return Number(this.m_entry.time);
  }

  getTypeId(): string {
    return this.m_entry.eventtypeid ?? '';
  }

  getCodeName(): string | undefined {
    return this.m_entry.codename;
  }

  getPositionId(): string | undefined {
    return this.m_entry.positionid;
  }

  /** The server does not tell it. */
  getGeoPosTime(): undefined {}

  getGeoPos(): GeoPoint | undefined {
    return this.m_geoPos;
  }

  getAddress(): Outcome<[IGeocoderResult]> {
    return findAddress(this.m_geoPos);
  }

  getTypeIcons(): IImageTileset | undefined {
    return this.m_typeIcons;
  }

  setTypeIcons(icons: IImageTileset | undefined): void {
    this.m_typeIcons = icons;
  }

  getCodeNameIcons(): IImageTileset | undefined {
    return this.m_codeNameIcons;
  }

  setCodeNameIcons(icons: IImageTileset | undefined): void {
    this.m_codeNameIcons = icons;
  }

  loadFromData(entry: EventLogEntry): void {
    this.m_entry = entry;
    this.m_geoPos = readPlace([entry.longitude].flat()[0], [entry.latitude].flat()[0]);
  }

  /** Takes over when and where it was from the record of a position. */
  loadFromDataPosition({ position: { point } }: PositionReply): void {
    const { time, longitude, latitude } = point;
    this.loadFromData({ ...this.m_entry, time: Math.trunc(Number(time)), longitude, latitude });
  }
}
