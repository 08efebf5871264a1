import { Classes } from '#core/system/Classes';
import { GeocoderResult, type Geometry } from './GeocoderResult';
import type { IOstrelGeocoderResult } from './IOstrelGeocoderResult';

/** What the service's own geocoding server answers. */
export interface AddressReply {
  /** Street, house number, city, country and postal code. */
  address?: string;
  geometry?: Geometry;
}

/** The address that the service's own geocoding server has for a position. */
export class OstrelGeocoderResult extends GeocoderResult implements IOstrelGeocoderResult {
  static {
    Classes.createClass(OstrelGeocoderResult, 'core.geo.geocoders.OstrelGeocoderResult');
  }

  loadFromData({ address, geometry }: AddressReply): void {
    const [street, houseNumber, city, country, postalCode] = address?.split(', ') ?? [];
    this.setStreet(street);
    this.setHouseNumber(houseNumber);
    this.setCity(city);
    this.setCountry(country);
    this.setPostalCode(postalCode);
    this.setFullAddress(address);
    this.loadGeometry(geometry);
  }
}
