import { type Outcome, resolved } from '#core/base/Deferred';
import { Geographic } from '#core/geo/GeoObject';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { readNewId } from '#core/net/readNewId';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { BaseEditor } from '#core/utils/BaseEditor';
import type { XmlContentRecord } from '#core/utils/json2xml';
import { WithFields } from '#core/utils/WithFields';
import type { IPoi } from './IPoi';
import type { IPoiEditor, PoiFields } from './IPoiEditor';

/** A single point, in the words of the server, which keeps zones and places in one table. */
const POINT = { shape: 1, color: 0, type: 1 };

const readFields = (poi?: IPoi): PoiFields => ({
  id: poi?.getId() ?? '',
  type: poi?.getType(),
  name: poi?.getName() ?? '',
  iconId: poi?.getIconId(),
});

/** Holds what the user changes of a place until the server has taken it. */
export class PoiEditor
  extends WithFields(Geographic(BaseEditor<void>), readFields(), 'set')
  implements IPoiEditor
{
  static {
    Classes.createClass(PoiEditor, 'core.pois.PoiEditor');
  }

  private readonly m_poi: IPoi;
  private readonly m_user: IUser;

  constructor({ poi, user }: { poi: IPoi; user: IUser }) {
    super();
    this.m_poi = poi;
    this.m_user = user;
    this.m_fields = readFields(poi);
    this.m_pos = poi.getPos()?.clone() ?? null;
  }

  getPoi(): IPoi {
    return this.m_poi;
  }

  save(): Outcome<[], RequestFailure> {
    const request = hvTrans<{ geozone?: { id?: string } }>(
      urls.POIS_URL,
      'gz_poi_set',
      this.m_user.getSessionId(),
      { geozone: this.fillParams() },
    );
    return request.then(({ geozone }): Outcome<[], RequestFailure> => {
      if (this.m_fields.id) return resolved();
      return readNewId(geozone).then((id) => this.setId(id));
    });
  }

  protected doCommit(): Outcome<[void]> {
    return this.save().then(() => undefined);
  }

  protected override onCommitted(): void {
    const { id, type, name, iconId } = this.m_fields;
    this.m_poi.__setId(id);
    this.m_poi.__setType(type);
    this.m_poi.__setName(name);
    this.m_poi.setPos(this.m_pos?.clone() ?? null);
    this.m_poi.__setIconId(iconId);
  }

  private fillParams(): XmlContentRecord {
    const { id, type, name, iconId } = this.m_fields;
    const { lng, lat } = this.m_pos ?? {};
    return {
      id: id || '0',
      POItype: type,
      name,
      icon_id: iconId,
      ...POINT,
      coordinates: { point: { number: 1, longitude: lng, latitude: lat } },
    };
  }
}
