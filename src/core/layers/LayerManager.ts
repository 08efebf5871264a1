import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { ILayer } from './ILayer';
import type { ILayerManager } from './ILayerManager';

export class LayerManager implements ILayerManager {
  static {
    Classes.createClass(LayerManager, 'core.layers.LayerManager');
  }

  private readonly m_layers = new HashTableCollection<ILayer>();

  getCollection(): HashTableCollection<ILayer> {
    return this.m_layers;
  }

  addLayer(layer: ILayer): void {
    this.m_layers.addItem(layer.getId(), layer);
  }

  removeLayer(layer: ILayer): void {
    this.m_layers.removeItem(layer.getId());
  }
}
