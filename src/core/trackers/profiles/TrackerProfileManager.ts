import { Deferred, type Outcome, when } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import type { Key } from '#core/system/IHashTable';
import type { IUser } from '#core/user/IUser';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import { ReferenceList } from './ReferenceList';
import { type ProfileEntry, TrackerProfile } from './TrackerProfile';

/** An entry of a list to choose from, with whatever else the server says of it. */
interface ReferenceItem {
  id: string;
  name?: string;
  [more: string]: unknown;
}

/** A make, with its models. */
interface Vendor extends ReferenceItem {
  model: ReferenceItem[];
}

export interface Country extends ReferenceItem {
  city?: Listed<ReferenceItem>;
}

interface Operator extends ReferenceItem {
  language?: Listed<ReferenceItem>;
  agent?: Listed<ReferenceItem>;
  insurance?: Listed<ReferenceItem>;
  country?: Listed<Country>;
}

export interface Product extends ReferenceItem {
  rate?: Listed<ReferenceItem>;
  account?: Listed<ReferenceItem>;
}

type Items<T = ReferenceItem> = IHashTableCollection<T>;
type Loading = Outcome<[], RequestFailure>;

const getId = ({ id }: ReferenceItem): string => id;

const findById = <T extends ReferenceItem>(items: readonly T[], id: Key): T | undefined =>
  items.find((item) => item.id === String(id));

/** The contracts of the customer's vehicles, and the lists from which their fields are chosen. */
export class TrackerProfileManager extends OwnedManager {
  static {
    Classes.createClass(TrackerProfileManager, 'core.trackers.profiles.TrackerProfileManager');
  }

  private m_user?: IUser;
  private readonly m_dfdCreated = new Deferred<[]>();
  private readonly m_dfdFullLoaded = new Deferred<[]>();

  private readonly m_profiles = new ReferenceList(
    () => this.requestProfiles(),
    (profile) => profile.getId()!,
  );
  private readonly m_autoServices = new ReferenceList(
    () => this.request(urls.AUTO_SERVICES_URL, 'autoservice'),
    getId,
  );
  private readonly m_questions = new ReferenceList(() => this.request(urls.QUESTIONS_URL, 'question'), getId);
  private readonly m_carTypes = new ReferenceList(() => this.request(urls.CAR_TYPES_URL, 'cartype'), getId);
  private readonly m_carColors = new ReferenceList(
    () => this.request(urls.CAR_COLORS_URL, 'vehiclecolour'),
    getId,
  );
  private readonly m_operators = new ReferenceList(
    () => this.requestOwn<Operator>(urls.OPERATORS_URL, 'operator'),
    getId,
  );
  private readonly m_models = new HashTable<ReferenceList<Vendor>>();
  private readonly m_products = new HashTable<ReferenceList<Product>>();

  override setParams({ user = this.m_user }: { user?: IUser }): void {
    this.m_user = user;
    if (user) this.m_dfdCreated.resolve();
  }

  /** Resolved once the user is known, for whom most lists are. */
  checkCreated(): Outcome<[]> {
    return this.m_dfdCreated.promise();
  }

  getProfiles(): Items<TrackerProfile> {
    return this.m_profiles.items;
  }

  loadProfiles(): Loading {
    return this.m_profiles.load();
  }

  /** The garages. */
  getAutoServices(): Items {
    return this.m_autoServices.items;
  }

  loadAutoServices(): Loading {
    return this.m_autoServices.load();
  }

  /** By which the service recognises a driver. */
  getQuestions(): Items {
    return this.m_questions.items;
  }

  loadQuestions(): Loading {
    return this.m_questions.load();
  }

  getCarTypes(): Items {
    return this.m_carTypes.items;
  }

  loadCarTypes(): Loading {
    return this.m_carTypes.load();
  }

  getCarColors(): Items {
    return this.m_carColors.items;
  }

  loadCarColors(): Loading {
    return this.m_carColors.load();
  }

  /** The makes of a type of car with their models, once they are loaded. */
  getModels(carTypeId: Key = ''): Items<Vendor> | undefined {
    return getLoaded(this.m_models, carTypeId);
  }

  loadModels(carTypeId: Key = ''): Loading {
    return load(this.m_models, carTypeId, () =>
      this.request(urls.MODELS_URL, 'vendor', { cartypeid: carTypeId }).then((vendors) =>
        vendors.map((vendor) => ({ ...vendor, model: toList(vendor.model as Listed<ReferenceItem>) })),
      ),
    );
  }

  findVendorById(carTypeId: Key, vendorId: Key): Vendor | undefined {
    return this.getModels(carTypeId)?.getItem(vendorId);
  }

  findVendorAndModel(carTypeId: Key, modelId: Key): { vendor: Vendor; model: ReferenceItem } | undefined {
    for (const vendor of this.getModels(carTypeId)?.toArray() ?? []) {
      const model = findById(vendor.model, modelId);
      if (model) return { vendor, model };
    }
    return undefined;
  }

  getOperators(): Items<Operator> {
    return this.m_operators.items;
  }

  loadOperators(): Loading {
    return this.m_operators.load();
  }

  // Nothing for an operator who is not among those that are loaded.

  getAgents(operatorId: Key): ReferenceItem[] | undefined {
    return this.getListOf(operatorId, 'agent');
  }

  getInsurances(operatorId: Key): ReferenceItem[] | undefined {
    return this.getListOf(operatorId, 'insurance');
  }

  getLanguages(operatorId: Key): ReferenceItem[] | undefined {
    return this.getListOf(operatorId, 'language');
  }

  getCountries(operatorId: Key): Country[] | undefined {
    return this.getListOf(operatorId, 'country');
  }

  getCities(operatorId: Key, countryId: Key): ReferenceItem[] | undefined {
    const country = findById(this.getCountries(operatorId) ?? [], countryId);
    return country && toList(country.city);
  }

  /** What an operator's agent sells for a tracker, once it is loaded. */
  getProducts(operatorId: Key, agentId: Key, imei: string): Items<Product> | undefined {
    return getLoaded(this.m_products, nameProducts(operatorId, agentId, imei));
  }

  loadProducts(operatorId: Key, agentId: Key, imei: string): Loading {
    const data = { operatorid: operatorId, agentid: agentId, imei };
    return load(this.m_products, nameProducts(operatorId, agentId, imei), () =>
      this.requestOwn<Product>(urls.PRODUCTS_INFO_URL, 'product', data),
    );
  }

  getRates({ rate }: Product): ReferenceItem[] {
    return toList(rate);
  }

  getAccounts({ account }: Product): ReferenceItem[] {
    return toList(account);
  }

  /** Loads what a page needs that shows contracts. */
  loadFull(): Loading {
    const loads = [this.loadProfiles(), this.loadAutoServices(), this.loadQuestions(), this.loadModels()];
    return when(...loads).then(() => void this.m_dfdFullLoaded.resolve());
  }

  checkFullLoaded(): Outcome<[]> {
    return this.m_dfdFullLoaded.promise();
  }

  private getListOf(operatorId: Key, name: 'agent' | 'insurance' | 'language' | 'country') {
    const operator = this.getOperators().getItem(operatorId);
    return operator && toList(operator[name]);
  }

  private requestProfiles() {
    return this.requestOwn<ProfileEntry>(urls.TRACKER_DETAIL_URL, 'trackerprofile').then((entries) =>
      entries.map((entry) => {
        const profile = new TrackerProfile(this.m_user!);
        profile.loadFromData(entry);
        return profile;
      }),
    );
  }

  /** Asks for a list that is the user's own. */
  private requestOwn<T>(url: string, element: string, data?: RequestData) {
    return this.request<T>(url, element, { sessionid: this.m_user?.getSessionId(), ...data });
  }

  private request<T = ReferenceItem>(
    url: string,
    element: string,
    data?: RequestData,
  ): Outcome<[T[]], RequestFailure> {
    const request = hvAjax<Record<string, Listed<T>>>(url, { data });
    return this.whileInUse(request).then((reply) => toList(reply[element]));
  }
}

const nameProducts = (...ids: Key[]): string => ids.join('_');

const getLoaded = <T>(lists: HashTable<ReferenceList<T>>, key: Key): Items<T> | undefined => {
  const list = lists.getItem(key);
  return list?.isLoaded ? list.items : undefined;
};

function load<T extends ReferenceItem>(
  lists: HashTable<ReferenceList<T>>,
  key: Key,
  ask: () => Outcome<[T[]], RequestFailure>,
): Loading {
  return getOrAdd(lists, key, () => new ReferenceList(ask, getId)).load();
}

export type ITrackerProfileManager = TrackerProfileManager;
