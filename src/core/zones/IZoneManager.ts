import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IGeoObject } from '#core/geo/IGeoObject';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Only where the deployment offers zones. */
    getZoneManager?(): IZoneManager;
  }
}

/** An area that the user has drawn on his map. */
export interface IZone extends IGeoObject {
  getName(): string;
}

export interface IZoneManager {
  getCollection(): IHashTableCollection<IZone>;
}
