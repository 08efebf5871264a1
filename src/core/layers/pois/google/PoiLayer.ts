import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { RecordLayer, type RecordViewOptions } from '#core/layers/google/RecordLayer';
import type { IPoi } from '#core/pois/IPoi';
import type { IPoiManager } from '#core/pois/IPoiManager';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { PoiView } from './PoiView';
import { PoiViewFactory } from './PoiViewFactory';

/** The user's places on the map. */
export class PoiLayer extends RecordLayer<IPoi, PoiView, IPoiManager> {
  static {
    Classes.createClass(PoiLayer, 'core.layers.pois.google.PoiLayer');
  }

  getName(): string {
    return Strings.get('POIS');
  }

  protected getRecords(manager: IPoiManager): IHashTableCollection<IPoi> {
    return manager.getCollection();
  }

  protected getRecordId(poi: IPoi): string {
    return poi.getId();
  }

  protected createView(options: RecordViewOptions<IPoi>): PoiView {
    return PoiViewFactory.createInstance(options);
  }
}

export type IPoiLayer = PoiLayer;
