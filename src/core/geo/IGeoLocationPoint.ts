import type { IJsonSerializable } from '#core/collections/IJsonSerializable';

/** One fix of the phone's own position. */
export interface GeoFix {
  /** Degrees as texts with five decimals, as logs and servers take them. */
  lat?: string;
  lng?: string;
  /** The radius in metres within which the phone is. */
  accuracy?: number;
  /** Milliseconds since 1970. */
  timestamp?: number;
  speed?: number | null;
}

export interface IGeoLocationPoint extends GeoFix, IJsonSerializable<GeoFix> {}
