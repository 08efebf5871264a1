import type { GeoPoint } from '#core/math/GeoPoint';

/** One address that a geocoder found. Parts that the service doesn't know stay unset. */
export interface IGeocoderResult {
  getGeoPos(): GeoPoint | undefined;
  setGeoPos(pos: GeoPoint | undefined): void;
  // The corners of the area that shows the address.
  getViewportSouthwestPoint(): GeoPoint | undefined;
  setViewportSouthwestPoint(point: GeoPoint | undefined): void;
  getViewportNortheastPoint(): GeoPoint | undefined;
  setViewportNortheastPoint(point: GeoPoint | undefined): void;
  getFullAddress(): string | undefined;
  setFullAddress(address: string | undefined): void;
  getCountry(): string | undefined;
  setCountry(country: string | undefined): void;
  getState(): string | undefined;
  setState(state: string | undefined): void;
  getCity(): string | undefined;
  setCity(city: string | undefined): void;
  getDistrict(): string | undefined;
  setDistrict(district: string | undefined): void;
  getStreet(): string | undefined;
  setStreet(street: string | undefined): void;
  getHouseNumber(): string | undefined;
  setHouseNumber(number: string | undefined): void;
  getPostalCode(): string | undefined;
  setPostalCode(code: string | undefined): void;
  /** Street, house number, city and district, as far as they are known. */
  getShortAddress(): string;
}
