import type { IJsonSerializable } from '#core/collections/IJsonSerializable';

/** One fix of the phone's own position. */
export interface GeoFix {
  lat?: number;
  lng?: number;
  /** The radius in metres within which the phone is. */
  accuracy?: number;
  /** Milliseconds since 1970. */
  timestamp?: number;
  speed?: number | null;
}

export interface IGeoLocationPoint extends GeoFix, IJsonSerializable<GeoFix> {}
