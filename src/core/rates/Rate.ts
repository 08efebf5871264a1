import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { IHashTable } from '#core/system/IHashTable';
import { toList } from '#core/utils/toList';
import type { IRate, RateEntry, ServiceEntry } from './IRate';
import type { IRateDescriptor } from './IRateDescriptor';
import type { IRateManager } from './IRateManager';
import type { IService } from './IService';
import { RateDescriptor } from './RateDescriptor';
import { RateStatuses } from './RateStatuses';
import { Service } from './Service';
import { ServiceDescriptorTypes } from './ServiceDescriptorTypes';

const listServices = ({ service }: RateEntry): ServiceEntry[] => toList(service);

/** Of several entries the last one counts, as in the list of all services. */
const findService = (rate: RateEntry, serviceId: string): ServiceEntry | undefined =>
  listServices(rate).findLast(({ codename }) => codename === serviceId);

/**
 * A tariff of the customer or of one of his trackers. A fleet has tens of thousands of services, and
 * hardly one of them is ever looked at: a service is made when it is asked for.
 */
export class Rate implements IRate {
  static {
    Classes.createClass(Rate, 'core.rates.Rate');
  }

  private m_entry: RateEntry = { id: '', status: RateStatuses.STATUS_DISABLED };
  /** The latest entry that told costs and reasons, too. */
  private m_fullEntry?: RateEntry;
  private m_status: RateStatuses = RateStatuses.STATUS_DISABLED;
  private m_descriptor?: IRateDescriptor;
  private m_services?: HashTable<IService>;

  /** The manager knows the catalogue. */
  constructor(private readonly m_manager: Pick<IRateManager, 'getServiceDescriptors'>) {}

  getId(): string {
    return this.m_entry.id;
  }

  getStatus(): RateStatuses {
    return this.m_status;
  }

  setStatus(status: RateStatuses): void {
    this.m_status = status;
  }

  getDescriptor(): IRateDescriptor {
    return this.m_descriptor ?? RateDescriptor.getNullDescriptor();
  }

  setDescriptor(descriptor: IRateDescriptor | undefined): void {
    this.m_descriptor = descriptor;
  }

  getCost(): string | undefined {
    return this.m_fullEntry?.cost;
  }

  getCostCurrency(): string | undefined {
    return this.m_fullEntry?.currencyname;
  }

  getReason(): string | undefined {
    return this.m_fullEntry?.reason;
  }

  getSubscribeService(): IService | undefined {
    const isSubscription = (service: IService) =>
      service.getDescriptor().getType() === ServiceDescriptorTypes.SUBSCRIBE;
    return this.getServices().toArray().find(isSubscription);
  }

  getService(serviceId: string): IService | undefined {
    const entry = findService(this.m_entry, serviceId);
    return entry && this.makeService(entry);
  }

  getServices(): IHashTable<IService> {
    if (!this.m_services) {
      this.m_services = new HashTable();
      for (const entry of listServices(this.m_entry)) {
        this.m_services.addItem(entry.codename, this.makeService(entry));
      }
    }
    return this.m_services;
  }

  getName(): string | undefined {
    return this.m_entry.name || this.getDescriptor().getName();
  }

  getNextPeriodStart(): string | undefined {
    return this.m_entry.nextperiodstart;
  }

  loadFromData(entry: RateEntry, isCompact: boolean): void {
    this.m_entry = entry;
    if (!isCompact) this.m_fullEntry = entry;
    this.m_status = Number(entry.status) as RateStatuses;
    this.m_services = undefined;
  }

  private makeService(entry: ServiceEntry): IService {
    const { codename } = entry;
    const service = new Service();
    service.setDescriptor(this.m_manager.getServiceDescriptors().getItem(codename));
    const fullEntry = this.m_fullEntry && findService(this.m_fullEntry, codename);
    if (fullEntry) service.loadFromData(fullEntry, false);
    service.loadFromData(entry, true);
    return service;
  }
}
