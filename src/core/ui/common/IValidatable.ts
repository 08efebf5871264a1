import { Classes } from '#core/system/Classes';
import type { IUIControl } from './IUIControl';

/** Answers whether a content is valid. */
export interface ContentValidator {
  validate(...content: unknown[]): boolean;
}

export type ValidatorFunc = (control: IUIControl) => boolean;

/** A control whose content can be valid or not. */
export interface IValidatable {
  getValidator(): ContentValidator | undefined;
  setValidator(validator: ContentValidator | undefined): void;
  getValidatorFunc(): ValidatorFunc | undefined;
  setValidatorFunc(validatorFunc: ValidatorFunc | undefined): void;
  getIsValid(refresh?: boolean): boolean;
  setIsValid(isValid: boolean, fire?: boolean): void;
  getIsEmptyValueValid(): boolean;
  setIsEmptyValueValid(isEmptyValueValid: boolean): void;
  isEmptyValue(): boolean;
  validate(fire?: boolean): boolean;
}

export const IValidatable = Classes.createInterface<IValidatable>([], 'core.ui.common.IValidatable');
