import { Classes } from '#core/system/Classes';
import type { ServiceEntry } from './IRate';
import type { IService } from './IService';
import type { IServiceDescriptor } from './IServiceDescriptor';
import { ServiceDescriptor } from './ServiceDescriptor';
import { ServiceStatuses } from './ServiceStatuses';

/** One service that a tariff includes. */
export class Service implements IService {
  static {
    Classes.createClass(Service, 'core.rates.Service');
  }

  private m_id = '';
  private m_status: ServiceStatuses = ServiceStatuses.BLOCKED;
  private m_periodLimit = 0;
  private m_descriptor?: IServiceDescriptor;
  /** What the server has told of it when it told everything. */
  private m_fullEntry?: ServiceEntry;

  getId(): string {
    return this.m_id;
  }

  getDescriptor(): IServiceDescriptor {
    return this.m_descriptor ?? ServiceDescriptor.getNullDescriptor();
  }

  setDescriptor(descriptor: IServiceDescriptor | undefined): void {
    this.m_descriptor = descriptor;
  }

  getStatus(): ServiceStatuses {
    return this.m_status;
  }

  getPeriodLimit(): number {
    return this.m_periodLimit;
  }

  getReason(): string | undefined {
    return this.m_fullEntry?.reason;
  }

  getCost(): string | undefined {
    return this.m_fullEntry?.cost;
  }

  getCostCurrency(): string | undefined {
    return this.m_fullEntry?.currencyname;
  }

  getCostCor(): string | undefined {
    return this.m_fullEntry?.costcor;
  }

  getLimit(): string | undefined {
    return this.m_fullEntry?.servicecounterlimit;
  }

  getCounter(): string | undefined {
    return this.m_fullEntry?.servicecounter;
  }

  getCounterStr(): string | undefined {
    return this.m_fullEntry?.counter;
  }

  /** A compact entry leaves costs, counters and the reason as they were. */
  loadFromData(entry: ServiceEntry, isCompact: boolean): void {
    this.m_id = entry.codename;
    this.m_status = Number(entry.status) as ServiceStatuses;
    this.m_periodLimit = Number.parseInt(String(entry.limit), 10) || 0;
    if (!isCompact) this.m_fullEntry = entry;
  }
}
