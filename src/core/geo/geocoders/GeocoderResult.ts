import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import type { IGeocoderResult } from './IGeocoderResult';

interface Position {
  lat: string | number;
  lng: string | number;
}

/** Where an address lies, in the answers of all geocoders. */
export interface Geometry {
  location?: Position;
  viewport?: { southwest?: Position; northeast?: Position };
}

const toPoint = (position?: Position): GeoPoint | undefined =>
  position && new GeoPoint(Number(position.lng), Number(position.lat));

/** One address, as far as the service knows it. */
export class GeocoderResult implements IGeocoderResult {
  static {
    Classes.createClass(GeocoderResult, 'core.geo.geocoders.GeocoderResult');
  }

  private m_geoPos?: GeoPoint;
  private m_viewportSouthwestPoint?: GeoPoint;
  private m_viewportNortheastPoint?: GeoPoint;
  private m_fullAddress?: string;
  private m_country?: string;
  private m_state?: string;
  private m_city?: string;
  private m_district?: string;
  private m_street?: string;
  private m_houseNumber?: string;
  private m_postalCode?: string;

  getGeoPos(): GeoPoint | undefined {
    return this.m_geoPos;
  }

  setGeoPos(pos: GeoPoint | undefined): void {
    this.m_geoPos = pos;
  }

  getViewportSouthwestPoint(): GeoPoint | undefined {
    return this.m_viewportSouthwestPoint;
  }

  setViewportSouthwestPoint(point: GeoPoint | undefined): void {
    this.m_viewportSouthwestPoint = point;
  }

  getViewportNortheastPoint(): GeoPoint | undefined {
    return this.m_viewportNortheastPoint;
  }

  setViewportNortheastPoint(point: GeoPoint | undefined): void {
    this.m_viewportNortheastPoint = point;
  }

  getFullAddress(): string | undefined {
    return this.m_fullAddress;
  }

  setFullAddress(address: string | undefined): void {
    this.m_fullAddress = address;
  }

  getCountry(): string | undefined {
    return this.m_country;
  }

  setCountry(country: string | undefined): void {
    this.m_country = country;
  }

  getState(): string | undefined {
    return this.m_state;
  }

  setState(state: string | undefined): void {
    this.m_state = state;
  }

  getCity(): string | undefined {
    return this.m_city;
  }

  setCity(city: string | undefined): void {
    this.m_city = city;
  }

  getDistrict(): string | undefined {
    return this.m_district;
  }

  setDistrict(district: string | undefined): void {
    this.m_district = district;
  }

  getStreet(): string | undefined {
    return this.m_street;
  }

  setStreet(street: string | undefined): void {
    this.m_street = street;
  }

  getHouseNumber(): string | undefined {
    return this.m_houseNumber;
  }

  setHouseNumber(number: string | undefined): void {
    this.m_houseNumber = number;
  }

  getPostalCode(): string | undefined {
    return this.m_postalCode;
  }

  setPostalCode(code: string | undefined): void {
    this.m_postalCode = code;
  }

  getShortAddress(): string {
    // A town that is a district of its own is named once.
    const isSame = this.m_city?.toLowerCase() === this.m_district?.toLowerCase();
    const parts = [this.m_street, this.m_houseNumber, this.m_city, isSame ? '' : this.m_district];
    return parts.filter(Boolean).join(', ');
  }

  protected loadGeometry({ location, viewport }: Geometry = {}): void {
    this.setGeoPos(toPoint(location));
    this.setViewportSouthwestPoint(toPoint(viewport?.southwest));
    this.setViewportNortheastPoint(toPoint(viewport?.northeast));
  }
}
