import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import { WithFields } from '#core/utils/WithFields';
import type { AddressFields, IGeocoderResult } from './IGeocoderResult';

interface Position {
  lat: string | number;
  lng: string | number;
}

/** Where an address lies, in the answers of all geocoders. */
export interface Geometry {
  location?: Position;
  viewport?: { southwest?: Position; northeast?: Position };
}

const UNKNOWN: AddressFields = {
  geoPos: undefined,
  viewportSouthwestPoint: undefined,
  viewportNortheastPoint: undefined,
  fullAddress: undefined,
  country: undefined,
  state: undefined,
  city: undefined,
  district: undefined,
  street: undefined,
  houseNumber: undefined,
  postalCode: undefined,
};

const toPoint = (position?: Position): GeoPoint | undefined =>
  position && new GeoPoint(Number(position.lng), Number(position.lat));

/** One address, as far as the service knows it. */
export class GeocoderResult extends WithFields(class {}, UNKNOWN, 'set') implements IGeocoderResult {
  static {
    Classes.createClass(GeocoderResult, 'core.geo.geocoders.GeocoderResult');
  }

  getShortAddress(): string {
    const { street, houseNumber, city, district } = this.m_fields;
    // A town that is a district of its own is named once.
    const isSame = city?.toLowerCase() === district?.toLowerCase();
    return [street, houseNumber, city, isSame ? '' : district].filter(Boolean).join(', ');
  }

  protected loadGeometry({ location, viewport }: Geometry = {}): void {
    this.setFields({
      geoPos: toPoint(location),
      viewportSouthwestPoint: toPoint(viewport?.southwest),
      viewportNortheastPoint: toPoint(viewport?.northeast),
    });
  }
}
