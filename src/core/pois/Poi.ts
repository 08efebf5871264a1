import { GeoObject, type GeoOptions } from '#core/geo/GeoObject';
import { readPlace } from '#core/geo/readPlace';
import type { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import type { IPoi, PoiEntry } from './IPoi';
import { PoiEditor } from './PoiEditor';

export interface PoiOptions extends GeoOptions {
  id?: string;
  name?: string;
  iconId?: string;
  type?: string;
  rawData?: PoiEntry;
  pos?: GeoPoint;
  /** Whose place it is. */
  user?: IUser;
}

export class Poi extends GeoObject implements IPoi {
  static {
    Classes.createClass(Poi, 'core.pois.Poi');
  }

  protected m_id = '';
  protected m_name = '';
  protected m_iconId?: string;
  protected m_type?: string;
  protected m_rawData?: PoiEntry;
  protected m_user!: IUser;

  override construct(options?: PoiOptions): void {
    super.construct();
    Classes.addMembers(this, options);
  }

  createEditor(): PoiEditor {
    return new PoiEditor({ poi: this, user: this.m_user });
  }

  getId(): string {
    return this.m_id;
  }

  getIconId(): string | undefined {
    return this.m_iconId;
  }

  getName(): string {
    return this.m_name;
  }

  getType(): string | undefined {
    return this.m_type;
  }

  getRawData(): PoiEntry | undefined {
    return this.m_rawData;
  }

  getData(): this {
    return this;
  }

  /** All places have the same. */
  getColor(): number {
    return 255;
  }

  setColor(): void {}

  __setId(id: string): void {
    this.m_id = id;
  }

  __setType(type: string | undefined): void {
    this.m_type = type;
  }

  __setName(name: string): void {
    this.m_name = name;
  }

  __setIconId(iconId: string | undefined): void {
    this.m_iconId = iconId;
  }

  loadFromData(entry: PoiEntry): void {
    this.m_id = entry.id;
    this.m_type = entry.POItype;
    this.m_iconId = entry.icon_id;
    this.m_rawData = entry;
    this.__setName(String(entry.name ?? ''));
    this.setPos(readPlace(entry.point?.lng, entry.point?.lat) ?? null);
  }
}
