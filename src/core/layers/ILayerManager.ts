import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IManager } from '#core/managers/IManager';
import type { ILayer } from './ILayer';

/** Knows the layers of one map by their ids. */
export interface ILayerManager extends IManager<IHashTableCollection<ILayer>> {
  /** The layer takes the place of one with the same id. */
  addLayer(layer: ILayer): void;
  removeLayer(layer: ILayer): void;
}
