import type { Outcome } from '#core/base/Deferred';
import { GeoObject, type GeoOptions } from '#core/geo/GeoObject';
import { readPlace } from '#core/geo/readPlace';
import type { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { ColorUtils } from '#core/utils/ColorUtils';
import { toList } from '#core/utils/toList';
import type { IZone, ZoneEntry } from './IZone';
import type { IZoneEditor } from './IZoneEditor';
import { ZonePolygonUtils } from './ZonePolygonUtils';

export interface ZoneOptions extends GeoOptions {
  id?: string;
  name?: string;
  color?: string;
  type?: string;
  /** Whose zone it is. */
  user?: IUser;
}

/** A zone of any shape. It stands in the middle of its corners. */
export abstract class BaseZone extends GeoObject implements IZone {
  static {
    Classes.createClass(BaseZone, 'core.zones.BaseZone');
  }

  protected m_id = '';
  protected m_name = '';
  protected m_color = '';
  protected m_type = '';
  protected m_user!: IUser;
  private m_points: GeoPoint[] = [];

  override construct(options?: ZoneOptions): void {
    super.construct();
    Classes.addMembers(this, options);
  }

  abstract createEditor(): IZoneEditor;

  getId(): string {
    return this.m_id;
  }

  getPoints(): GeoPoint[] {
    return this.m_points;
  }

  getType(): string {
    return this.m_type;
  }

  getName(): string {
    return this.m_name;
  }

  getColor(): string {
    return this.m_color;
  }

  isTemporary(): boolean {
    return Number(this.m_id) < 0;
  }

  /** Gives the zone another colour on the server, too. */
  setColor(color: string): Outcome {
    const editor = this.createEditor();
    editor.setColor(color);
    return editor.commit();
  }

  getData(): this {
    return this;
  }

  __setId(id: string): void {
    this.m_id = id;
  }

  __setName(name: string): void {
    this.m_name = name;
  }

  __setColor(color: string): void {
    this.m_color = color;
  }

  __setPoints(points: GeoPoint[]): void {
    this.m_points = points;
    this.updatePos();
  }

  loadFromData({ id, name, color, point }: ZoneEntry): void {
    this.m_id = id;
    this.__setColor(ColorUtils.intToHexStr(Number.parseInt(color, 10) || 0));
    this.__setName(String(name ?? ''));
    this.m_points = toList(point).flatMap(({ lat, lng }) => readPlace(lng, lat) ?? []);
    this.updatePos();
  }

  updatePos(): void {
    this.setPos(ZonePolygonUtils.getCenterGeoPos(this.m_points));
  }
}
