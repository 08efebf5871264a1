import type { IHashTable } from '#core/system/IHashTable';
import type { Listed } from '#core/utils/toList';
import type { IRateDescriptor } from './IRateDescriptor';
import type { IService } from './IService';
import type { RateStatuses } from './RateStatuses';

/** A service in a tariff of a server's reply; the replies in JSON lack what only the full data carry. */
export interface ServiceEntry {
  codename: string;
  status: string | number;
  limit?: string | number;
  cost?: string;
  currencyname?: string;
  costcor?: string;
  servicecounterlimit?: string;
  servicecounter?: string;
  counter?: string;
  reason?: string;
}

/** A tariff in a server's reply. */
export interface RateEntry {
  id: string;
  name?: string;
  status: string | number;
  nextperiodstart?: string;
  cost?: string;
  currencyname?: string;
  reason?: string;
  service?: Listed<ServiceEntry>;
}

/** A tariff of the customer or of one of his trackers. */
export interface IRate {
  getId(): string;
  getStatus(): RateStatuses;
  setStatus(status: RateStatuses): void;
  /** An empty one when the catalogue lacks the tariff. */
  getDescriptor(): IRateDescriptor;
  setDescriptor(descriptor: IRateDescriptor | undefined): void;
  getCost(): string | undefined;
  getCostCurrency(): string | undefined;
  /** Why the tariff has its status, in the server's words. */
  getReason(): string | undefined;
  getSubscribeService(): IService | undefined;
  /** One of its services by the code name. */
  getService(serviceId: string): IService | undefined;
  /** By their code names. */
  getServices(): IHashTable<IService>;
  getName(): string | undefined;
  getNextPeriodStart(): string | undefined;
  /** A compact entry, which comes with the account, leaves costs and reasons as they were. */
  loadFromData(entry: RateEntry, isCompact: boolean): void;
}
