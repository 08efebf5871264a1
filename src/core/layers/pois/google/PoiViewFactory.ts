import type { RecordViewOptions } from '#core/layers/google/RecordLayer';
import type { IPoi } from '#core/pois/IPoi';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { PoiView } from './PoiView';

/** Makes the views of places. */
export class PoiViewFactory {
  static {
    Classes.createClass(PoiViewFactory, 'core.layers.pois.google.PoiViewFactory');
  }

  static createInstance(options: RecordViewOptions<IPoi>): PoiView {
    return create(PoiView, { ...options });
  }
}
