import type { Outcome } from '#core/base/Deferred';
import { GeoPoint } from '#core/math/GeoPoint';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IPoi } from '#core/pois/IPoi';
import type { IPoiEditor } from '#core/pois/IPoiEditor';
import type { IPoiManager } from '#core/pois/IPoiManager';
import { Classes } from '#core/system/Classes';
import { NamedViewListControl } from './NamedViewListControl';

/** The places on the map. When the user has set a new one, in the middle of the map, it tells of "poiAdded". */
export class PoiViewListControl extends NamedViewListControl<IPoi, IPoiEditor, IPoiManager> {
  static {
    Classes.createClass(PoiViewListControl, 'core.ui.PoiViewListControl');
  }

  protected override readonly m_editButtonId = 'editPoiButton';

  protected getTextId(): string {
    return 'POI';
  }

  protected createRecord(manager: IPoiManager): Outcome<[IPoi], unknown[]> {
    const poi = manager.createPoi();
    poi.setPos(GeoPoint.fromJSON(this.m_layer!.getMap()!.getCenter()));
    return manager.addPoi(poi);
  }

  protected deleteRecord(poi: IPoi, manager: IPoiManager): Outcome<[], RequestFailure> {
    return manager.deletePoi(poi);
  }

  protected onAdded(): void {
    this.trigger('poiAdded');
  }
}

export type IPoiViewListControl = PoiViewListControl;
