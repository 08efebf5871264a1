import type { ICarDriver } from './ICarDriver';

/** The contract of a tracker: the vehicle, its owner and its drivers. It changes only through its editor. */
export interface ITrackerProfile {
  getId(): string | undefined;
  getImei(): string | undefined;
  getAutoServiceId(): string | undefined;
  getColorId(): string | undefined;
  getVin(): string | undefined;
  getYear(): number | undefined;
  getRegCode(): string | undefined;
  getMileage(): string | number | undefined;
  getCarTypeId(): string | undefined;
  getVendorId(): string | undefined;
  getVendor(): string | undefined;
  getModelId(): string | undefined;
  getModel(): string | undefined;
  getCarDrivers(): ICarDriver[];

  getOwnerTypeId(): string | undefined;
  getOwnerFirstName(): string | undefined;
  getOwnerLastName(): string | undefined;
  getOwnerMidName(): string | undefined;
  getOwnerMobilePhone(): string | undefined;
  getOwnerWorkPhone(): string | undefined;
  getOwnerHomePhone(): string | undefined;
  getOwnerEmail(): string | undefined;
  getOwnerPostAddress(): string | undefined;
  getOwnerPostIndex(): string | undefined;
  getOwnerVatOrPassportNumber(): string | undefined;

  getInsuranceId(): string | undefined;
  getInsuranceContract(): string | undefined;
  getQuestionId(): string | undefined;
  getOperatorId(): string | undefined;
  getAgentId(): string | undefined;
  getLanguageId(): string | undefined;
  getCountryId(): string | undefined;
  getCityId(): string | undefined;
  getProductId(): string | undefined;
  getRateId(): string | undefined;
}
