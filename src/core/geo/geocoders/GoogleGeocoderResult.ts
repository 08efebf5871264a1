import { Classes } from '#core/system/Classes';
import { type Listed, toList } from '#core/utils/toList';
import { GeocoderResult, type Geometry } from './GeocoderResult';
import type { IGoogleGeocoderResult } from './IGoogleGeocoderResult';

interface AddressComponent {
  types?: Listed<string>;
  short_name?: string;
  long_name?: string;
}

/** One address in an answer in Google's format. */
export interface PlaceEntry {
  formatted_address?: string;
  address_components?: Listed<AddressComponent>;
  geometry?: Geometry;
}

/** An address that was found by its text, or in Google's format for a position. */
export class GoogleGeocoderResult extends GeocoderResult implements IGoogleGeocoderResult {
  static {
    Classes.createClass(GoogleGeocoderResult, 'core.geo.geocoders.GoogleGeocoderResult');
  }

  loadFromData({ formatted_address, address_components, geometry }: PlaceEntry): void {
    for (const component of toList(address_components)) {
      for (const type of toList(component.types)) this.loadComponent(type, component);
    }
    this.setFullAddress(formatted_address);
    this.loadGeometry(geometry);
  }

  private loadComponent(type: string, { short_name, long_name }: AddressComponent): void {
    if (type === 'street_number') this.setHouseNumber(short_name);
    else if (type === 'route') this.setStreet(short_name);
    else if (type === 'administrative_area_level_3') this.setCity(short_name);
    else if (type === 'administrative_area_level_2') this.setState(short_name);
    else if (type === 'administrative_area_level_1') this.setDistrict(short_name);
    else if (type === 'country') this.setCountry(long_name);
    else if (type === 'postal_code') this.setPostalCode(long_name);
  }
}
