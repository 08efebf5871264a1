import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IMeasurement } from './IMeasurement';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Not there before the application is created. */
    getMeasurementManager?(): IMeasurementManager | undefined;
  }
}

/** The systems of units that the user can choose from, and his choice. */
export interface IMeasurementManager {
  getItems(): IHashTableCollection<IMeasurement>;
  getSelected(): IMeasurement | undefined;
  /** Selects a registered system, or none, and remembers it on this phone. */
  setSelected(id?: string | null): void;
  register(id: string): void;
  /** Selects what was remembered. */
  load(): IMeasurement | undefined;
}
