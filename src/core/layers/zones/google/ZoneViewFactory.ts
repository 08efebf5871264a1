import type { RecordViewOptions } from '#core/layers/google/RecordLayer';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { IZone } from '#core/zones/IZone';
import { ZoneTypes } from '#core/zones/ZoneTypes';
import { ZonePolygonEditableView } from './ZonePolygonEditableView';

/** Makes the views of zones. There is none for a shape that can't be drawn. */
export class ZoneViewFactory {
  static {
    Classes.createClass(ZoneViewFactory, 'core.layers.zones.google.ZoneViewFactory');
  }

  static createInstance(options: RecordViewOptions<IZone>): ZonePolygonEditableView | null {
    const isPolygon = options.dataModel.getType() === ZoneTypes.POLYGON;
    return isPolygon ? create(ZonePolygonEditableView, { ...options }) : null;
  }
}
