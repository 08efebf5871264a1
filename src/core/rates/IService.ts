import type { IServiceDescriptor } from './IServiceDescriptor';
import type { ServiceStatuses } from './ServiceStatuses';

/** One service that a tariff includes. */
export interface IService {
  /** The code name, by which a feature asks for its service. */
  getId(): string;
  /** An empty one when the catalogue lacks the service. */
  getDescriptor(): IServiceDescriptor;
  setDescriptor(descriptor: IServiceDescriptor | undefined): void;
  getStatus(): ServiceStatuses;
  /** The largest use in one period; 0 for no limit. */
  getPeriodLimit(): number;

  // Only the full tariff data carry these.
  getReason(): string | undefined;
  getCost(): string | undefined;
  getCostCurrency(): string | undefined;
  getCostCor(): string | undefined;
  getLimit(): string | undefined;
  getCounter(): string | undefined;
  getCounterStr(): string | undefined;
}
