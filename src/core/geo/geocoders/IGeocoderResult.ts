import type { GeoPoint } from '#core/math/GeoPoint';
import type { Fields } from '#core/utils/WithFields';

/** The parts of an address. Those that the service doesn't know are not set. */
export interface AddressFields {
  geoPos: GeoPoint | undefined;
  // The corners of the area that shows the address.
  viewportSouthwestPoint: GeoPoint | undefined;
  viewportNortheastPoint: GeoPoint | undefined;
  fullAddress: string | undefined;
  country: string | undefined;
  state: string | undefined;
  city: string | undefined;
  district: string | undefined;
  street: string | undefined;
  houseNumber: string | undefined;
  postalCode: string | undefined;
}

/** One address that a geocoder found. */
export interface IGeocoderResult extends Fields<AddressFields, 'set'> {
  /** Street, house number, city and district, as far as they are known. */
  getShortAddress(): string;
}
