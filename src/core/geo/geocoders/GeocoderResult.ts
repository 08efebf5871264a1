import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import { WithFields } from '#core/utils/WithFields';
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

const UNKNOWN = {
  geoPos: undefined as GeoPoint | undefined,
  viewportSouthwestPoint: undefined as GeoPoint | undefined,
  viewportNortheastPoint: undefined as GeoPoint | undefined,
  fullAddress: undefined as string | undefined,
  country: undefined as string | undefined,
  state: undefined as string | undefined,
  city: undefined as string | undefined,
  district: undefined as string | undefined,
  street: undefined as string | undefined,
  houseNumber: undefined as string | undefined,
  postalCode: undefined as string | undefined,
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
