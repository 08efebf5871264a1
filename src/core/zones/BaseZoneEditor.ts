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
import { ColorUtils } from '#core/utils/ColorUtils';
import type { XmlContentRecord } from '#core/utils/json2xml';
import type { IZone } from './IZone';
import type { IZoneEditor } from './IZoneEditor';
import { ZonePolygonUtils } from './ZonePolygonUtils';

interface ZoneEditorOptions {
  zone: IZone;
  user: IUser;
}

/** What a zone is sent as. */
export interface ZoneParams extends XmlContentRecord {
  geozone: XmlContentRecord;
}

const copy = (points: readonly GeoPoint[]): GeoPoint[] => points.map((point) => point.clone());

/** Holds what the user changes of a zone until the server has taken it. */
export abstract class BaseZoneEditor extends Geographic(BaseEditor<void>) implements IZoneEditor {
  static {
    Classes.createClass(BaseZoneEditor, 'core.zones.BaseZoneEditor');
  }

  protected readonly m_zone: IZone;
  protected readonly m_user: IUser;
  private m_id: string;
  private m_name: string;
  private m_color: string;
  private m_points: GeoPoint[] = [];

  constructor({ zone, user }: ZoneEditorOptions) {
    super();
    this.m_zone = zone;
    this.m_user = user;
    this.m_id = zone.getId();
    this.m_name = zone.getName();
    this.m_color = zone.getColor();
    this.setPoints(copy(zone.getPoints()));
  }

  getId(): string {
    return this.m_id;
  }

  setId(id: string): void {
    this.m_id = id;
  }

  getType(): string {
    return this.m_zone.getType();
  }

  getName(): string {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  getColor(): string {
    return this.m_color;
  }

  setColor(color: string): void {
    this.m_color = color;
  }

  getPoints(): GeoPoint[] {
    return this.m_points;
  }

  setPoints(points: GeoPoint[]): void {
    this.m_points = points;
    this.setPos(ZonePolygonUtils.getCenterGeoPos(points), true);
  }

  save(): Outcome<[], RequestFailure> {
    const params: ZoneParams = { geozone: {} };
    this.fillParams(params);
    const request = hvTrans<{ geozone?: { id?: string } }>(
      urls.ZONES_URL,
      'gz_geozone_set',
      this.m_user.getSessionId(),
      params,
    );
    return request.then(({ geozone }): Outcome<[], RequestFailure> => {
      if (!this.m_zone.isTemporary()) return resolved();
      return readNewId(geozone).then((id) => this.setId(id));
    });
  }

  protected fillParams(params: ZoneParams): void {
    Object.assign(params.geozone, {
      id: this.m_zone.isTemporary() ? '0' : this.m_id,
      name: this.m_name,
      shape: this.getType()[0],
      color: ColorUtils.hexStrToInt(this.m_color),
      type: 0,
      coordinates: {
        point: this.m_points.map(({ lat, lng }, index) => ({
          number: index + 1,
          latitude: lat,
          longitude: lng,
        })),
      },
    });
  }

  protected doCommit(): Outcome<[void]> {
    return this.save().then(() => undefined);
  }

  protected override onCommitted(): void {
    if (this.m_id !== this.m_zone.getId()) this.m_zone.__setId(this.m_id);
    this.m_zone.__setName(this.m_name);
    this.m_zone.__setColor(this.m_color);
    this.m_zone.__setPoints(copy(this.m_points));
  }

  /** Whoever moves the zone moves its corners; `isMeasured` says that they are there already. */
  protected override onSetPos(pos: GeoPoint | null, isMeasured?: boolean): void {
    if (!isMeasured && pos && this.m_prevPos)
      ZonePolygonUtils.setCenterGeoPos(this.m_points, pos, this.m_prevPos);
  }
}
