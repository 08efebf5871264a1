import type { Outcome } from '#core/base/Deferred';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import * as ServiceIds from '#core/rates/ServiceIds';
import { Classes } from '#core/system/Classes';
import { RecordManager } from '#core/user/RecordManager';
import { type Listed, toList } from '#core/utils/toList';
import type { IPoi, PoiEntry } from './IPoi';
import type { IPoiEditor } from './IPoiEditor';
import type { IPoiManager } from './IPoiManager';
import type { PoiOptions } from './Poi';
import { PoiFactory } from './PoiFactory';
import { PoiNameGenerator } from './PoiNameGenerator';

export class PoiManager extends RecordManager<IPoi, PoiEntry> implements IPoiManager {
  static {
    Classes.createClass(PoiManager, 'core.pois.PoiManager');
  }

  private static readonly s_factory = new PoiFactory();

  protected override readonly m_serviceId = ServiceIds.USER_GEO_ZONES_COUNT;

  createPoi(options?: PoiOptions): IPoi {
    const name = options?.name || PoiNameGenerator.getName(this.m_records.toArray());
    const poi = PoiManager.s_factory.createInstance({ ...options, name, user: this.m_user });
    this.followSaves('getIconId', poi);
    return poi;
  }

  addPoi(poi: IPoi | IPoiEditor): Outcome<[IPoi], unknown[]> {
    const editor = 'getPoi' in poi ? poi : poi.createEditor();
    // A place that is saved finds its way into the collection.
    return editor.commit().then(() => editor.getPoi());
  }

  deletePoi(poi: IPoi): Outcome<[], RequestFailure> {
    const params = { geozone: { id: poi.getId() } };
    const request = hvTrans(urls.POIS_URL, 'gz_poi_remove', this.m_user.getSessionId(), params);
    return this.whileDeleting(request, poi.getId());
  }

  protected requestEntries(): Outcome<[PoiEntry[]], RequestFailure> {
    const session = this.m_user.getSessionId();
    const request = hvTrans<{ poi?: Listed<PoiEntry> }>(urls.POIS_URL, 'gz_poi_get', session);
    return request.then(({ poi }) => toList(poi));
  }

  protected createFromEntry({ name }: PoiEntry): IPoi {
    return this.createPoi({ name: name ?? '' });
  }
}
