import { type Outcome, resolved } from '#core/base/Deferred';
import { Geographic } from '#core/geo/GeoObject';
import type { GeoPoint } from '#core/math/GeoPoint';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { readNewId } from '#core/net/readNewId';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { BaseEditor } from '#core/utils/BaseEditor';
import type { XmlContentRecord } from '#core/utils/json2xml';
import type { IPoi } from './IPoi';
import type { IPoiEditor } from './IPoiEditor';

/** A single point, in the words of the server, which keeps zones and places in one table. */
const POINT = { shape: 1, color: 0, type: 1 };

/** Holds what the user changes of a place until the server has taken it. */
export class PoiEditor extends Geographic(BaseEditor<GeoPoint | null>) implements IPoiEditor {
  static {
    Classes.createClass(PoiEditor, 'core.pois.PoiEditor');
  }

  private readonly m_poi: IPoi;
  private readonly m_user: IUser;
  private m_id: string;
  private m_type?: string;
  private m_name: string;
  private m_iconId?: string;

  constructor({ poi, user }: { poi: IPoi; user: IUser }) {
    super();
    this.m_poi = poi;
    this.m_user = user;
    this.m_id = poi.getId();
    this.m_type = poi.getType();
    this.m_name = poi.getName();
    this.m_iconId = poi.getIconId();
    this.m_pos = poi.getPos()?.clone() ?? null;
  }

  getPoi(): IPoi {
    return this.m_poi;
  }

  getId(): string {
    return this.m_id;
  }

  setId(id: string): void {
    this.m_id = id;
  }

  getIconId(): string | undefined {
    return this.m_iconId;
  }

  setIconId(iconId: string | undefined): void {
    this.m_iconId = iconId;
  }

  getName(): string {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  getType(): string | undefined {
    return this.m_type;
  }

  setType(type: string | undefined): void {
    this.m_type = type;
  }

  save(): Outcome<[], RequestFailure> {
    const request = hvTrans<{ geozone?: { id?: string } }>(
      urls.POIS_URL,
      'gz_poi_set',
      this.m_user.getSessionId(),
      { geozone: this.fillParams() },
    );
    return request.then(({ geozone }): Outcome<[], RequestFailure> => {
      if (this.m_id) return resolved();
      return readNewId(geozone).then((id) => this.setId(id));
    });
  }

  /** Resolves with the position that was sent: the pin can be moved on while the server takes its time. */
  protected doCommit(): Outcome<[GeoPoint | null]> {
    const pos = this.m_pos?.clone() ?? null;
    return this.save().then(() => pos);
  }

  protected override onCommitted(pos: GeoPoint | null): void {
    this.m_poi.__setId(this.m_id);
    this.m_poi.__setType(this.m_type);
    this.m_poi.__setName(this.m_name);
    this.m_poi.setPos(pos);
    this.m_poi.__setIconId(this.m_iconId);
  }

  private fillParams(): XmlContentRecord {
    const { lng, lat } = this.m_pos ?? {};
    return {
      id: this.m_id || '0',
      POItype: this.m_type,
      name: this.m_name,
      icon_id: this.m_iconId,
      ...POINT,
      coordinates: { point: { number: 1, longitude: lng, latitude: lat } },
    };
  }
}
