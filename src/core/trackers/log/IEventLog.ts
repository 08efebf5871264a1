import type { Outcome } from '#core/base/Deferred';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { IImageTileset } from '#core/resources/IImageTileset';

/** One event of a tracker. */
export interface IEventLog {
  getName(): string;
  /** In whole seconds since 1970. */
  getTime(): number;
  getTypeId(): string;
  getCodeName(): string | undefined;
  getPositionId(): string | undefined;
  getGeoPosTime(): number | undefined;
  getGeoPos(): GeoPoint | undefined;
  /** Rejected when the event has no position; after a failure the next call asks again. */
  getAddress(): Outcome<[IGeocoderResult]>;
  getTypeIcons(): IImageTileset | undefined;
  setTypeIcons(icons: IImageTileset | undefined): void;
  getCodeNameIcons(): IImageTileset | undefined;
  setCodeNameIcons(icons: IImageTileset | undefined): void;
}
