import { Classes } from '#core/system/Classes';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import type { BaseUIControl } from './BaseUIControl';
import { type ContentValidator, IValidatable, type ValidatorFunc } from './IValidatable';

/**
 * Gives a control a validity: from a validator, a function or its own rule. An invalid content shows as
 * the control's error state, and a change of validity is told by "VALIDATE".
 */
// biome-ignore lint/suspicious/noExplicitAny: the language asks for it in a class that extends any other
export function BaseValidatable<B extends new (...args: any[]) => BaseUIControl>(Base: B) {
  class Validatable extends Base implements IValidatable {
    static {
      Classes.createClass(Validatable);
      Classes.inherit(Validatable, IValidatable);
    }

    protected m_validator?: ContentValidator;
    protected m_validorFunc?: ValidatorFunc;
    protected m_isValid = true;
    protected m_isEmptyValueValid = false;
    protected m_validatableEventsIsRegistered = false;

    override onCreated(): void {
      super.onCreated();
      this.checkValidationEvents();
    }

    getValidator(): ContentValidator | undefined {
      return this.m_validator;
    }

    setValidator(validator: ContentValidator | undefined): void {
      this.m_validator = validator;
      this.checkValidationEvents();
      this.validate();
    }

    getValidatorFunc(): ValidatorFunc | undefined {
      return this.m_validorFunc;
    }

    setValidatorFunc(validatorFunc: ValidatorFunc | undefined): void {
      this.m_validorFunc = validatorFunc;
      this.checkValidationEvents();
      this.validate();
    }

    getIsValid(refresh = false): boolean {
      if (refresh) this.validate(false);
      return this.m_isValid;
    }

    setIsValid(isValid: boolean, fire = true): void {
      const isChanged = isValid !== this.m_isValid;
      this.m_isValid = isValid;
      this.setError(!isValid);
      if (isChanged && fire) this.trigger(ValidatorEvent.VALIDATE, [new ValidatorEvent({ isValid })]);
    }

    getIsEmptyValueValid(): boolean {
      return this.m_isEmptyValueValid;
    }

    setIsEmptyValueValid(isEmptyValueValid: boolean): void {
      this.m_isEmptyValueValid = isEmptyValueValid;
    }

    isEmptyValue(): boolean {
      return false;
    }

    validate(fire = true): boolean {
      const isValid = this.computeValidity();
      this.setIsValid(isValid, fire);
      return isValid;
    }

    /** Listens to the control's input only while something judges it. */
    checkValidationEvents(): void {
      const isNeeded = Boolean(this.m_validorFunc || this.m_validator);
      if (isNeeded === this.m_validatableEventsIsRegistered) return;
      this.m_validatableEventsIsRegistered = isNeeded;
      if (isNeeded) this.registerValidationEvents();
      else this.unRegisterValidationEvents();
    }

    registerValidationEvents(): void {}

    unRegisterValidationEvents(): void {}

    /** What the validator object is asked about. */
    getValidatorParams(): unknown[] {
      return [];
    }

    /** The control's own rule, where neither a validator nor a function is set. */
    doValidate(): boolean {
      return true;
    }

    private computeValidity(): boolean {
      if (this.m_isEmptyValueValid && this.isEmptyValue()) return true;
      if (this.m_validorFunc) return this.m_validorFunc(this);
      if (this.m_validator) return this.m_validator.validate(...this.getValidatorParams());
      return this.doValidate();
    }
  }
  return Validatable;
}
