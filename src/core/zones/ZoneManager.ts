import { type Outcome, resolved } from '#core/base/Deferred';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import * as ServiceIds from '#core/rates/ServiceIds';
import { Classes } from '#core/system/Classes';
import { RecordManager } from '#core/user/RecordManager';
import { type Listed, toList } from '#core/utils/toList';
import type { ZoneOptions } from './BaseZone';
import type { IZone, ZoneEntry } from './IZone';
import type { IZoneManager } from './IZoneManager';
import { ZoneColorGenerator } from './ZoneColorGenerator';
import { ZoneFactory } from './ZoneFactory';
import { ZoneNameGenerator } from './ZoneNameGenerator';

export class ZoneManager extends RecordManager<IZone, ZoneEntry> implements IZoneManager {
  static {
    Classes.createClass(ZoneManager, 'core.zones.ZoneManager');
  }

  private static readonly s_factory = new ZoneFactory();

  protected override readonly m_serviceId = ServiceIds.USER_GEO_ZONES_COUNT;
  private m_lastTemporaryId = -1;

  createZone(options: ZoneOptions, temporary = false): IZone | null {
    const zone = ZoneManager.s_factory.createInstance({
      ...options,
      id: temporary ? String(--this.m_lastTemporaryId) : options.id,
      user: options.user ?? this.m_user,
      name: options.name || ZoneNameGenerator.getName(this.m_records.toArray()),
      color: options.color || ZoneColorGenerator.getColor(),
    });
    if (zone) this.followSaves('getPoints', zone);
    return zone;
  }

  addZone(zone: IZone): Outcome<[], unknown[]> {
    const added = zone.isTemporary() ? resolved() : zone.createEditor().commit();
    return added.then(() => this.m_records.addItem(zone.getId(), zone));
  }

  deleteZone(zone: IZone): Outcome<[], RequestFailure> {
    const id = zone.getId();
    if (zone.isTemporary()) {
      this.m_records.removeItem(id);
      return resolved();
    }
    const params = { geozone: { id } };
    const request = hvTrans(urls.ZONES_URL, 'gz_geozone_remove', this.m_user.getSessionId(), params);
    return this.whileDeleting(request, id);
  }

  protected requestEntries(): Outcome<[ZoneEntry[]], RequestFailure> {
    const session = this.m_user.getSessionId();
    const request = hvTrans<{ zone?: Listed<ZoneEntry> }>(urls.ZONES_URL, 'gz_geozone_get', session);
    return request.then(({ zone }) => toList(zone));
  }

  protected createFromEntry({ shape }: ZoneEntry): IZone | null {
    return this.createZone({ type: shape });
  }

  /** The service doesn't know yet what is being drawn. */
  protected override isKept(zone: IZone): boolean {
    return zone.isTemporary();
  }
}
