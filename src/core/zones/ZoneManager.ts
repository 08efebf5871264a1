import { Deferred, type Outcome, resolved } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { CallDesc } from '#core/helpers/CallDesc';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { ServiceIds } from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import type { ZoneOptions } from './BaseZone';
import type { IZone, ZoneEntry } from './IZone';
import type { IZoneManager } from './IZoneManager';
import { ZoneColorGenerator } from './ZoneColorGenerator';
import { ZoneFactory } from './ZoneFactory';
import { ZoneNameGenerator } from './ZoneNameGenerator';

export class ZoneManager extends OwnedManager implements IZoneManager {
  static {
    Classes.createClass(ZoneManager, 'core.zones.ZoneManager');
  }

  private static readonly s_factory = new ZoneFactory();

  protected m_user!: IUser;
  protected m_autoLoad = true;
  private readonly m_zones = new HashTableCollection<IZone>();
  private readonly m_created = new Deferred<[]>();
  private readonly m_loaded = new Deferred<[]>();
  private m_loading?: Outcome<[], RequestFailure>;
  private m_lastTemporaryId = -1;
  /** How often a zone was saved or deleted. */
  private m_changes = 0;
  private readonly m_onSaved = ({ target }: CallDesc) => this.onSaved(target as IZone);

  getCollection(): HashTableCollection<IZone> {
    return this.m_zones;
  }

  setParams(params: { user: IUser; autoLoad?: boolean }): void {
    Classes.addMembers(this, params);
    if (this.m_created.state() === 'resolved') return;
    this.m_created.resolve();
    if (this.m_autoLoad) this.m_user.checkLoaded().done(() => this.load());
  }

  getAutoLoad(): boolean {
    return this.m_autoLoad;
  }

  setAutoLoad(autoLoad: boolean): void {
    this.m_autoLoad = autoLoad;
  }

  checkCreated(): Outcome<[]> {
    return this.m_created.promise();
  }

  checkLoaded(): Outcome<[]> {
    return this.m_loaded.promise();
  }

  createZone(options: ZoneOptions, temporary = false): IZone | null {
    const zone = ZoneManager.s_factory.createInstance({
      ...options,
      id: temporary ? String(--this.m_lastTemporaryId) : options.id,
      user: options.user ?? this.m_user,
      name: options.name || ZoneNameGenerator.getName(this.m_zones.toArray()),
      color: options.color || ZoneColorGenerator.getColor(),
    });
    // Only an editor whose zone the server has taken sets these.
    WatchHelper.addWatch('getPoints', zone, this.m_onSaved);
    return zone;
  }

  addZone(zone: IZone): Outcome<[], unknown[]> {
    const added = zone.isTemporary() ? resolved() : zone.createEditor().commit();
    return added.then(() => this.m_zones.addItem(zone.getId(), zone));
  }

  deleteZone(zone: IZone): Outcome<[], RequestFailure> {
    const id = zone.getId();
    if (zone.isTemporary()) {
      this.m_zones.removeItem(id);
      return resolved();
    }
    const params = { geozone: { id } };
    const request = hvTrans(urls.ZONES_URL, 'gz_geozone_remove', this.m_user.getSessionId(), params);
    return this.whileInUse(request).then(() => {
      this.m_changes++;
      this.m_zones.removeItem(id);
    });
  }

  /** Joins a load that is under way. */
  load(): Outcome<[], RequestFailure> {
    if (this.m_loading?.state() !== 'pending') this.m_loading = this.doLoad();
    return this.m_loading;
  }

  private doLoad(): Outcome<[], RequestFailure> {
    const { app } = appDomain;
    if (!app.getRateManager().getEnabledService(app.getUser(), ServiceIds.USER_GEO_ZONES_COUNT)) {
      this.m_loaded.resolve();
      return resolved();
    }
    const changes = this.m_changes;
    const session = this.m_user.getSessionId();
    const request = hvTrans<{ zone?: Listed<ZoneEntry> }>(urls.ZONES_URL, 'gz_geozone_get', session);
    return this.whileInUse(request).then(({ zone }): Outcome<[], RequestFailure> => {
      // It would undo what was saved or deleted since it was asked for.
      if (changes !== this.m_changes) return this.doLoad();
      this.update(toList(zone));
      return resolved();
    });
  }

  private update(entries: readonly ZoneEntry[]): void {
    changeAtOnce(this.m_zones, () => {
      for (const entry of entries) {
        const known = this.m_zones.getItem(entry.id);
        const zone = known ?? this.createZone({ type: entry.shape });
        zone?.loadFromData(entry);
        if (zone && !known) this.m_zones.addItem(entry.id, zone);
      }
      const ids = new Set(entries.map(({ id }) => String(id)));
      // The server doesn't know yet what is being drawn.
      this.m_zones.filterItems((zone, id) => ids.has(id) || zone.isTemporary());
      this.m_loaded.resolve();
    });
  }

  /** A new zone has got its id from the server. */
  private onSaved(zone: IZone): void {
    this.m_changes++;
    if (this.m_zones.getItem(zone.getId()) === zone) return;
    changeAtOnce(this.m_zones, () => {
      this.m_zones.filterItems((other) => other !== zone);
      this.m_zones.addItem(zone.getId(), zone);
    });
  }
}
