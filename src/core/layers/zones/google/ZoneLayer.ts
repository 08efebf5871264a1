import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { RecordLayer, type RecordViewOptions } from '#core/layers/google/RecordLayer';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { IZone } from '#core/zones/IZone';
import type { IZoneManager } from '#core/zones/IZoneManager';
import type { ZonePolygonEditableView } from './ZonePolygonEditableView';
import { ZoneViewFactory } from './ZoneViewFactory';

/** The user's zones on the map. */
export class ZoneLayer extends RecordLayer<IZone, ZonePolygonEditableView, IZoneManager> {
  static {
    Classes.createClass(ZoneLayer, 'core.layers.zones.google.ZoneLayer');
  }

  getName(): string {
    return Strings.get('ZONES');
  }

  protected getRecords(manager: IZoneManager): IHashTableCollection<IZone> {
    return manager.getCollection();
  }

  protected getRecordId(zone: IZone): string {
    return zone.getId();
  }

  protected createView(options: RecordViewOptions<IZone>): ZonePolygonEditableView | null {
    return ZoneViewFactory.createInstance(options);
  }
}

export type IZoneLayer = ZoneLayer;
