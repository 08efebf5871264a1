import { Deferred, type Outcome, rejected } from '#core/base/Deferred';
import { shareAnswer } from '#core/base/shareAnswer';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { IHashTable } from '#core/system/IHashTable';
import { ITracker } from '#core/trackers/ITracker';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { AwaitedManager } from '#core/user/AwaitedManager';
import { type AccountUpdate, UserEvent } from '#core/user/events/UserEvent';
import { IUser } from '#core/user/IUser';
import { type Listed, toList } from '#core/utils/toList';
import { RateEvent } from './events/RateEvent';
import type { IRate, RateEntry } from './IRate';
import type { IRateDescriptor, RateDescriptorEntry } from './IRateDescriptor';
import type { IRateManager, RateOwner } from './IRateManager';
import type { IService } from './IService';
import type { IServiceDescriptor, ServiceDescriptorEntry } from './IServiceDescriptor';
import { Rate } from './Rate';
import { RateDescriptor } from './RateDescriptor';
import { RateStatuses } from './RateStatuses';
import { ServiceDescriptor } from './ServiceDescriptor';
import { ServiceStatuses } from './ServiceStatuses';

interface TrackerRateEntry {
  imei: string;
  rate?: RateEntry | '';
}

/** The tariffs in the account's data or, with all that there is to tell, in a reply of their own. */
interface RatesReply {
  user?: { rate?: RateEntry | '' };
  trackers?: Listed<TrackerRateEntry>;
}

interface CatalogueReply {
  rate?: Listed<RateDescriptorEntry>;
  service?: Listed<ServiceDescriptorEntry>;
}

/** A change at the server may be refused with its reason, or not be possible at all. */
type Change = Outcome<[], RequestFailure | []>;

const BLOCKING = ['getBlockedStatus'] as const;

/**
 * The tariffs of the customer and his trackers. Each account load brings what the gates of the features
 * ask for; prices and counters are loaded when a screen wants them.
 */
export class RateManager extends AwaitedManager implements IRateManager {
  static {
    Classes.createClass(RateManager, 'core.rates.RateManager');
  }

  private m_user?: IUser;
  private m_trackerManager?: ITrackerManager;
  private readonly m_rateDescriptors = new HashTable<IRateDescriptor>();
  private readonly m_serviceDescriptors = new HashTable<IServiceDescriptor>();
  private m_userRate?: IRate;
  /** By IMEI, then by the tariffs' ids. */
  private readonly m_trackerRates = new HashTable<HashTable<IRate>>();

  private m_dfdFullLoaded = new Deferred<[], []>();
  private m_isFullLoading = false;
  /** The full data have to be loaded before the next use. */
  private m_isStale = true;
  /** The full data that are on their way are too old already. */
  private m_isOvertaken = false;

  private readonly m_shareDescriptors = shareAnswer(() => this.loadDescriptors());
  private readonly m_onTrackersChanged = () => this.setInvalidate();
  private readonly m_onTrackersBlocked = () => this.setInvalidate(true);
  private readonly m_onUserUpdated = (_event: unknown, { data }: AccountUpdate) => {
    this.loadFromData(data, true);
    this.setInvalidate();
  };

  override setParams({
    user = this.m_user,
    trackerManager = this.m_trackerManager,
  }: Parameters<IRateManager['setParams']>[0]): void {
    this.m_user = user;
    this.m_trackerManager = trackerManager;
    if (user && trackerManager && this.m_dfdCreated.state() === 'pending') {
      this.onCreated(user, trackerManager);
    }
  }

  override release(): void {
    super.release();
    this.m_user?.off(UserEvent.UPDATED, this.m_onUserUpdated);
    const trackers = this.m_trackerManager?.getTrackers();
    trackers?.offCBChange(this.m_onTrackersChanged);
    trackers?.removeItemsWatch(BLOCKING, this.m_onTrackersBlocked);
    this.m_dfdFullLoaded.reject();
  }

  checkFullLoaded(): Outcome<[], []> {
    return this.m_dfdFullLoaded.promise();
  }

  getRateDescriptors(): IHashTable<IRateDescriptor> {
    return this.m_rateDescriptors;
  }

  getServiceDescriptors(): IHashTable<IServiceDescriptor> {
    return this.m_serviceDescriptors;
  }

  getRates(owner: RateOwner): readonly IRate[] | undefined {
    if (Classes.is(owner, ITracker)) return this.m_trackerRates.getItem(owner.getImei())?.toArray();
    return Classes.is(owner, IUser) && this.m_userRate ? [this.m_userRate] : undefined;
  }

  getEnabledRate(owner: RateOwner): IRate | undefined {
    return this.getRates(owner)?.find((rate) => rate.getStatus() === RateStatuses.STATUS_ENABLED);
  }

  getProcessingRate(owner: RateOwner): IRate | undefined {
    return this.getRates(owner)?.find((rate) => rate.getStatus() === RateStatuses.STATUS_PROCESSING);
  }

  getService(owner: RateOwner, serviceId: string): IService | undefined {
    return this.getEnabledRate(owner)?.getService(serviceId);
  }

  getEnabledService(owner: RateOwner, serviceId: string): IService | undefined {
    const service = this.getService(owner, serviceId);
    return service && isEnabled(service) ? service : undefined;
  }

  getEnabledServices(owner: RateOwner): IService[] | undefined {
    const services = this.getEnabledRate(owner)?.getServices().toArray().filter(isEnabled);
    return services?.length ? services : undefined;
  }

  setEnabledService(owner: RateOwner, service: IService, enabled: boolean): Change {
    const fields = { serviceid: service.getId(), enabled };
    return this.change(owner, accountUrls.TRACKER_SERVICE_TURN_URL, fields, RateEvent.SERVICE_TURNED);
  }

  switchEnabledRate(owner: RateOwner, rate: IRate): Change {
    const fields = { rateid: rate.getId() };
    return this.change(owner, accountUrls.TRACKER_SWITCH_RATE_URL, fields, RateEvent.RATE_SWITCHED);
  }

  setInvalidate(noRepeat = false): void {
    this.m_isStale = true;
    if (!noRepeat) this.m_isOvertaken = true;
  }

  loadFull(): Change {
    return this.m_shareDescriptors().then(() => this.loadRates());
  }

  /** A compact reply comes with the account; it tells neither prices nor counters. */
  loadFromData({ user, trackers }: RatesReply, isCompact: boolean): void {
    if (user) this.m_userRate = user.rate ? this.loadRate(this.m_userRate, user.rate, isCompact) : undefined;
    this.loadTrackerRates(toList(trackers), isCompact);
    this.trigger(RateEvent.RATES_UPDATED);
    this.m_dfdLoaded.resolve();
    if (!isCompact) this.m_dfdFullLoaded.resolve();
  }

  private onCreated(user: IUser, trackerManager: ITrackerManager): void {
    const trackers = trackerManager.getTrackers();
    trackers.onCBChange(this.m_onTrackersChanged);
    trackers.addItemsWatch(BLOCKING, this.m_onTrackersBlocked);
    user.on(UserEvent.UPDATED, this.m_onUserUpdated);
    this.m_dfdCreated.resolve();
    this.whileInUse(user.checkLoaded()).done(this.m_onUserUpdated);
  }

  private loadRate(known: IRate | undefined, entry: RateEntry, isCompact: boolean): IRate {
    const rate = known ?? new Rate(this);
    rate.setDescriptor(this.m_rateDescriptors.getItem(entry.id));
    rate.loadFromData(entry, isCompact);
    return rate;
  }

  private loadTrackerRates(entries: TrackerRateEntry[], isCompact: boolean): void {
    const listed: string[] = [];
    for (const { imei, rate: entry } of entries) {
      if (!entry) continue;
      const known = this.m_trackerRates.getItem(imei);
      const rates = known ?? new HashTable<IRate>();
      const rate = this.loadRate(rates.getItem(entry.id), entry, isCompact);
      rates.addItem(entry.id, rate);
      if (!isCompact) rates.leaveItems([entry.id]);
      else if (rate.getStatus() === RateStatuses.STATUS_ENABLED) disableOthers(rates, rate);
      if (!known) this.m_trackerRates.addItem(imei, rates);
      listed.push(imei);
    }
    this.m_trackerRates.leaveItems(listed);
  }

  private loadDescriptors(): Outcome<[], RequestFailure> {
    return this.askService<CatalogueReply>(accountUrls.RATES_DESCS_URL).then(({ rate, service }) => {
      fill(this.m_rateDescriptors, rate, () => new RateDescriptor());
      fill(this.m_serviceDescriptors, service, () => new ServiceDescriptor());
    });
  }

  private loadRates(): Outcome<[], []> {
    if (this.m_isStale && !this.m_isFullLoading && !this.getIsReleased()) {
      // Whoever has waited since before the first load gets that one's result.
      if (this.m_dfdFullLoaded.state() !== 'pending') this.m_dfdFullLoaded = new Deferred();
      this.requestRates();
    }
    return this.m_dfdFullLoaded.promise();
  }

  private requestRates(): void {
    this.m_isFullLoading = true;
    this.m_isStale = false;
    this.m_isOvertaken = false;
    this.askService<RatesReply>(accountUrls.RATES_URL)
      .then((reply) => this.onRatesAnswered(reply))
      .fail(() => {
        if (!this.getIsReleased()) this.onRatesAnswered();
      });
  }

  private onRatesAnswered(reply?: RatesReply): void {
    if (this.m_isOvertaken) {
      this.requestRates();
      return;
    }
    this.m_isFullLoading = false;
    if (reply) {
      this.loadFromData(reply, false);
    } else {
      this.m_isStale = true;
      this.m_dfdFullLoaded.reject();
    }
  }

  private change(owner: RateOwner, url: string, fields: RequestData, event: string): Change {
    if (!Classes.is(owner, ITracker)) return rejected();
    const data = { sessionid: this.m_user?.getSessionId(), imei: owner.getImei(), ...fields };
    const request = hvAjax(url, { data });
    const result = request.then(() => this.setInvalidate());
    // The caller, who waits for the result, hears of the change before the listeners do.
    request.done(() => this.trigger(event));
    return result;
  }
}

const isEnabled = (service: IService): boolean => service.getStatus() === ServiceStatuses.ENABLED;

/** A tracker has one tariff in force: a new one takes the place of the old. */
function disableOthers(rates: HashTable<IRate>, enabled: IRate): void {
  for (const rate of rates.toArray()) {
    const isInForce = rate !== enabled && rate.getStatus() === RateStatuses.STATUS_ENABLED;
    if (isInForce) rate.setStatus(RateStatuses.STATUS_DISABLED);
  }
}

function fill<Entry extends { id?: string }, T extends { loadFromData(entry: Entry): void }>(
  table: HashTable<T>,
  entries: Listed<Entry> | undefined,
  make: () => T,
): void {
  for (const entry of toList(entries)) {
    const descriptor = make();
    descriptor.loadFromData(entry);
    table.addItem(entry.id ?? '', descriptor);
  }
}
