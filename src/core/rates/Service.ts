import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';
import type { ServiceEntry } from './IRate';
import type { IService } from './IService';
import type { IServiceDescriptor } from './IServiceDescriptor';
import { ServiceDescriptor } from './ServiceDescriptor';
import { ServiceStatuses } from './ServiceStatuses';

/** What the server has told of a service when it told everything. */
const NOTHING: Partial<ServiceEntry> = {};
const GETTERS = {
  getReason: 'reason',
  getCost: 'cost',
  getCostCurrency: 'currencyname',
  getCostCor: 'costcor',
  getLimit: 'servicecounterlimit',
  getCounter: 'servicecounter',
  getCounterStr: 'counter',
} as const;

/** One service that a tariff includes. */
export class Service extends withGetters(NOTHING, GETTERS) implements IService {
  static {
    Classes.createClass(Service, 'core.rates.Service');
  }

  private m_id = '';
  private m_status: ServiceStatuses = ServiceStatuses.BLOCKED;
  private m_periodLimit = 0;
  private m_descriptor?: IServiceDescriptor;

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

  /** A compact entry leaves costs, counters and the reason as they were. */
  loadFromData(entry: ServiceEntry, isCompact: boolean): void {
    this.m_id = entry.codename;
    this.m_status = Number(entry.status) as ServiceStatuses;
    this.m_periodLimit = Number.parseInt(String(entry.limit), 10) || 0;
    if (!isCompact) this.m_entry = entry;
  }
}
