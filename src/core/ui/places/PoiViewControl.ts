import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IPoi } from '#core/pois/IPoi';
import type { IPoiEditor } from '#core/pois/IPoiEditor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { NamedViewControl } from './NamedViewControl';

/** Tells which place it is, and edits its name while it is moved on the map. */
export class PoiViewControl extends NamedViewControl<IPoi, IPoiEditor> {
  static {
    Classes.createClass(PoiViewControl, 'core.ui.PoiViewControl');
  }

  protected getTextId(): string {
    return 'POI';
  }

  protected deleteRecord(poi: IPoi): Outcome<[], RequestFailure> {
    return appDomain.app.getPoiManager!().deletePoi(poi);
  }
}

export type IPoiViewControl = PoiViewControl;
