import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IUser } from '#core/user/IUser';
import type { ITrackerProfile } from './ITrackerProfile';

/** An entry of a list to choose from, with whatever else the server says of it. */
export interface ReferenceItem {
  id: string;
  name?: string;
  [more: string]: unknown;
}

export interface Vendor extends ReferenceItem {
  model: ReferenceItem[];
}

export interface Country extends ReferenceItem {
  city?: ReferenceItem[];
}

export interface Operator extends ReferenceItem {
  language?: ReferenceItem[];
  agent?: ReferenceItem[];
  insurance?: ReferenceItem[];
  country?: Country[];
}

export interface Product extends ReferenceItem {
  rate?: ReferenceItem[];
  account?: ReferenceItem[];
}

type Items<T = ReferenceItem> = IHashTableCollection<T>;

/** The profiles of the customer's vehicles, and the lists from which their fields are chosen. */
export interface ITrackerProfileManager {
  setParams(params: { user?: IUser }): void;
  getProfiles(): Items<ITrackerProfile>;
  getAutoServices(): Items;
  getQuestions(): Items;
  getCarTypes(): Items;
  getCarColors(): Items;
  getOperators(): Items<Operator>;

  // None before they are loaded.
  getInsurances(operatorId: string): ReferenceItem[] | undefined;
  getAgents(operatorId: string): ReferenceItem[] | undefined;
  getLanguages(operatorId: string): ReferenceItem[] | undefined;
  getCountries(operatorId: string): Country[] | undefined;
  getCities(operatorId: string, countryId: string): ReferenceItem[] | undefined;
  getModels(carTypeId?: string): Items<Vendor> | undefined;
  getProducts(operatorId: string, agentId: string, imei: string): Items<Product> | undefined;
  getRates(product: Product): ReferenceItem[] | undefined;
  getAccounts(product: Product): ReferenceItem[] | undefined;
  findVendorAndModel(
    carTypeId: string,
    carModelId: string,
  ): { vendor: Vendor; model: ReferenceItem } | undefined;
  findVendorById(carTypeId: string, vendorId: string): Vendor | undefined;

  checkCreated(): Outcome<[]>;
  checkFullLoaded(): Outcome<[], []>;
  loadFull(): Outcome<[], []>;
  loadProfiles(): Outcome<[], []>;
  loadAutoServices(): Outcome<[], []>;
  loadQuestions(): Outcome<[], []>;
  loadCarTypes(): Outcome<[], []>;
  loadCarColors(): Outcome<[], []>;
  loadModels(carTypeId?: string): Outcome<[], []>;
  loadOperators(): Outcome<[], []>;
  loadProducts(operatorId: string, agentId: string, imei: string): Outcome<[], []>;
}
