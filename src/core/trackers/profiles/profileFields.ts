import type { CarDriver } from './CarDriver';
import type { OwnerType } from './OwnerTypes';

const TEXTS = [
  'id',
  'imei',
  'vin',
  'regCode',
  'colorId',
  'carTypeId',
  'vendorId',
  'vendor',
  'modelId',
  'model',
  'autoServiceId',
  'insuranceId',
  'insuranceContract',
  'questionId',
  'ownerFirstName',
  'ownerLastName',
  'ownerMidName',
  'ownerMobilePhone',
  'ownerWorkPhone',
  'ownerHomePhone',
  'ownerEmail',
  'ownerPostAddress',
  'ownerPostIndex',
  'ownerVatOrPassportNumber',
  'ownerCompanyName',
  'operatorId',
  'agentId',
  'languageId',
  'countryId',
  'cityId',
  'productId',
  'rateId',
  'accountId',
] as const;

/** The contract of a vehicle. Its ids are those of the lists that the `TrackerProfileManager` loads. */
export type ProfileFields = Record<(typeof TEXTS)[number], string | undefined> & {
  /** In which the vehicle was made; NaN when nobody knows. */
  year: number | undefined;
  /** Of the vehicle when the tracker was installed. */
  mileage: string | number | undefined;
  ownerTypeId: OwnerType | undefined;
  carDrivers: readonly CarDriver[];
};

export const EMPTY_PROFILE: ProfileFields = {
  ...(Object.fromEntries(TEXTS.map((name) => [name, undefined])) as Record<
    (typeof TEXTS)[number],
    undefined
  >),
  year: undefined,
  mileage: undefined,
  ownerTypeId: undefined,
  carDrivers: [],
};
