import type { IValidator } from './IValidator';

export interface IPasswordValidator extends IValidator {
  /** Stands in a password field for a password that was not changed. */
  getDummyPassword(): string;
}
