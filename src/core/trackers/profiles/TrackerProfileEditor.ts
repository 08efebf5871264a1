import type { Outcome } from '#core/base/Deferred';
import { hvAjax, type RequestData, type RequestOptions } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { readJson } from '#core/utils/readJson';
import { WithFields } from '#core/utils/WithFields';
import { CarDriver } from './CarDriver';
import { writeCarDrivers } from './carDriverFields';
import { EMPTY_PROFILE, type ProfileFields } from './profileFields';
import type { TrackerProfile } from './TrackerProfile';

type Names = Record<string, keyof ProfileFields>;

// The pages of the service name the same things in different ways.

const WHOLE: Names = {
  TrackerProfileId: 'id',
  AutoserviceId: 'autoServiceId',
  InsuranceId: 'insuranceId',
  InsuranceContract: 'insuranceContract',
  QuestionId: 'questionId',
  ColorId: 'colorId',
  Vin: 'vin',
  productionyear: 'year',
  RegCode: 'regCode',
  CarOwnerLastName: 'ownerLastName',
  CarOwnerName: 'ownerFirstName',
  CarOwnerPatronymic: 'ownerMidName',
  CarOwnerSmsPhone: 'ownerMobilePhone',
  CarOwnerWorkPhone: 'ownerWorkPhone',
  CarOwnerHomePhone: 'ownerHomePhone',
  CarTypeId: 'carTypeId',
  CarVendorId: 'vendorId',
  CarVendor: 'vendor',
  CarModelId: 'modelId',
  CarModel: 'model',
};

const INSTALLATION: Names = {
  trackerprofileid: 'id',
  colorid: 'colorId',
  vin: 'vin',
  productionyear: 'year',
  regcode: 'regCode',
  cartypeid: 'carTypeId',
  carmodelid: 'modelId',
  startingmileage: 'mileage',
};

const REGISTRATION: Names = {
  ...INSTALLATION,
  insuranceid: 'insuranceId',
  insurancecontract: 'insuranceContract',
  contactpersonlastname: 'ownerLastName',
  contactpersonname: 'ownerFirstName',
  contactpersonsmsphone: 'ownerMobilePhone',
  contactpersonemail: 'ownerEmail',
  clienttypeid: 'ownerTypeId',
  organizationname: 'ownerCompanyName',
  personalid: 'ownerVatOrPassportNumber',
  postadress: 'ownerPostAddress',
  postcode: 'ownerPostIndex',
  operatorid: 'operatorId',
  agentid: 'agentId',
  languageid: 'languageId',
  countryid: 'countryId',
  cityid: 'cityId',
  productid: 'productId',
  rateid: 'rateId',
  accountid: 'accountId',
};

/** Some pages take only the model's id, by which the service knows the rest. */
const MODEL = ['vendorId', 'vendor', 'model'] as const;

export interface TrackerProfileEditorOptions {
  profile: TrackerProfile;
  user: IUser;
  accountEnabled?: boolean;
}

const copyDrivers = (drivers: readonly CarDriver[]) => drivers.map((driver) => new CarDriver(driver));

/** Holds what is changed of a vehicle's contract until the server has accepted it. */
export class TrackerProfileEditor extends WithFields(class {}, EMPTY_PROFILE, 'set') {
  static {
    Classes.createClass(TrackerProfileEditor, 'core.trackers.profiles.TrackerProfileEditor');
  }

  private readonly m_profile: TrackerProfile;
  private readonly m_user: IUser;
  private m_accountEnabled: boolean;

  constructor({ profile, user, accountEnabled = false }: TrackerProfileEditorOptions, fields: ProfileFields) {
    super();
    this.m_profile = profile;
    this.m_user = user;
    this.m_accountEnabled = accountEnabled;
    this.m_fields = { ...fields, carDrivers: copyDrivers(fields.carDrivers) };
  }

  /** Whether the customer may choose the account that pays. */
  getAccountEnabled(): boolean {
    return this.m_accountEnabled;
  }

  setAccountEnabled(accountEnabled: boolean): void {
    this.m_accountEnabled = accountEnabled;
  }

  /** What the phone remembers to begin a form with. */
  loadDefault(): Partial<ProfileFields> {
    return readJson(appDomain.app.getLocalStorage().getItem('trackerProfileEditor')) ?? {};
  }

  /** Saves the contract with its owner and drivers. */
  commit(): Outcome<[], RequestFailure> {
    const carDrivers = copyDrivers(this.getCarDrivers());
    const request = this.send(urls.TRACKER_DETAIL_UPDATE_URL, WHOLE, { data: writeCarDrivers(carDrivers) });
    return request.then(() => this.m_profile.__setCarDrivers(carDrivers));
  }

  /** Saves in which vehicle the tracker was installed. */
  commitInstallation(): Outcome<[], RequestFailure> {
    return this.send(urls.TRACKER_DETAIL_UPDATE_URL, INSTALLATION);
  }

  /** Registers the contract that the customer has bought as a voucher. */
  commitInstallationWithVoucher(): Outcome<[], RequestFailure> {
    return this.send(urls.TRACKER_DETAIL_UPDATE_VOUCHER_URL, REGISTRATION, { type: 'POST' });
  }

  release(): void {}

  /** What was sent goes into the profile as soon as the server has accepted it. */
  private send(
    url: string,
    names: Names,
    { type, data }: Pick<RequestOptions, 'type'> & { data?: RequestData } = {},
  ): Outcome<[], RequestFailure> {
    const fields = { ...this.m_fields };
    const sent = Object.entries(names).map(([name, field]) => [name, fields[field]]);
    const request = hvAjax(url, {
      type,
      data: {
        sessionid: this.m_user.getSessionId(),
        ...Object.fromEntries(sent),
        // It may be unknown, and then is no number.
        productionyear: fields.year || '',
        ...data,
      },
    });
    const accepted = [...Object.values(names), ...MODEL].filter((field) => field !== 'id');
    return request.then(() =>
      this.m_profile.setFields(Object.fromEntries(accepted.map((field) => [field, fields[field]]))),
    );
  }
}

export type ITrackerProfileEditor = TrackerProfileEditor;
