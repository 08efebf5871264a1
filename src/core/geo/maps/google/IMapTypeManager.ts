import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IMapType } from './IMapType';

/** The types that a user can choose for one map. */
export interface IMapTypeManager {
  getMapTypes(): IHashTableCollection<IMapType>;
  getSelected(): IMapType | undefined;
  /** Changes the map to a registered type; an id that isn't registered selects none. */
  setSelected(id?: string | null): void;
  register(id: string): void;
}
