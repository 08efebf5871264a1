import type { Outcome } from '#core/base/Deferred';
import { GeoObject } from '#core/geo/GeoObject';
import { findAddress } from '#core/geo/geocoders/findAddress';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import { readPlace } from '#core/geo/readPlace';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { IImageTileset } from '#core/resources/IImageTileset';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';

/** Something that happened on a trip, as the server tells it. */
export interface TripEventEntry {
  trip_event?: string;
  level?: number | string;
  speed?: number;
  speed_limit?: number;
  lon: number;
  lat: number;
  /** In seconds since 1970, or a date and time in words. */
  time: number | string;
  address?: string;
}

/** Something that happened on a trip and counts for its score, such as hard braking. */
export abstract class BaseTripEvent extends GeoObject {
  static {
    Classes.createClass(BaseTripEvent, 'core.scoring.BaseTripEvent');
  }

  protected m_entry?: TripEventEntry;
  private m_geoPos?: GeoPoint;
  private m_icon: IImageTileset | null = null;
  private m_shift = 0;
  private m_detailedAddress?: string;

  static calcId(typeKey: string, time: number | string): string {
    return `${typeKey}_${time}`;
  }

  /** In seconds since 1970. */
  static parseTime(time: number | string): number {
    const seconds = Number(time);
    return Number.isNaN(seconds) ? Date.parse(String(time)) / 1000 : seconds;
  }

  getId(): string {
    const { level, time = '' } = this.m_entry ?? {};
    return BaseTripEvent.calcId(`${this.getType()}${level || ''}`, time);
  }

  getType(): string {
    return this.m_entry?.trip_event ?? '';
  }

  /** The type with its level, such as "Speed2": by it the event's name and pictures are found. 0 is no level. */
  getTypeKey(): string {
    return `${this.getType()}${Number(this.m_entry?.level) || ''}`;
  }

  /** A level above those that have names is no less than the highest of them. */
  getName(): string {
    const type = this.getType();
    return Strings.getWord(this.getTypeKey()) || Strings.getWord(`${type}3`) || type;
  }

  /** In seconds since 1970. */
  getTime(): number {
    return BaseTripEvent.parseTime(this.m_entry?.time ?? '');
  }

  getSpeed(): number | undefined {
    return this.m_entry?.speed;
  }

  getLng(): number | undefined {
    return this.m_entry?.lon;
  }

  getLat(): number | undefined {
    return this.m_entry?.lat;
  }

  getGeoPos(): GeoPoint | undefined {
    return this.m_geoPos;
  }

  /** Rejected for an event that was never loaded; after a failure the next call asks again. */
  getAddress(): Outcome<[IGeocoderResult]> {
    return findAddress(this.m_geoPos);
  }

  getDetailedAddress(): string | undefined {
    return this.m_detailedAddress;
  }

  setDetailedAddress(address: string | undefined): void {
    this.m_detailedAddress = address;
  }

  getTypeIcons(): IImageTileset | null {
    return this.m_icon;
  }

  setTypeIcons(icons: IImageTileset | null): void {
    this.m_icon = icons;
  }

  /** The place among the events of the same moment, which stand side by side on the map. */
  getShift(): number {
    return this.m_shift;
  }

  setShift(shift: number): void {
    this.m_shift = shift;
  }

  protected setEntry(entry: TripEventEntry): void {
    this.m_entry = entry;
    this.m_geoPos = readPlace(entry.lon, entry.lat);
  }
}
