import { Observable } from '#core/base/Observable';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { ValidatorEvent } from './events/ValidatorEvent';
import type { IValidator } from './IValidator';

interface ValidatorOptions {
  isValid?: boolean;
  errorMessageId?: string;
  /** Wins over the text of `errorMessageId`. */
  errorMessage?: string;
  errorCode?: number;
  /** Lets each validation fire "VALIDATE". */
  triggerEvent?: boolean;
}

/** Keeps the result of a validation. A derived class says in `accepts` what is valid. */
export class BaseValidator<V extends unknown[] = unknown[]> extends Observable implements IValidator {
  static {
    Classes.createClass(BaseValidator, 'core.validators.BaseValidator');
  }

  protected m_isValid = false;
  protected m_errorMessageId?: string;
  protected m_errorMessage?: string;
  protected m_errorCode = 0;
  protected m_triggerEvent = false;

  constructor(options?: ValidatorOptions) {
    super();
    Classes.addMembers(this, options);
  }

  getIsValid(): boolean {
    return this.m_isValid;
  }

  getErrorMessage(): string {
    return this.m_errorMessage ?? (this.m_errorMessageId ? Strings.get(this.m_errorMessageId) : '');
  }

  getErrorCode(): number {
    return this.m_errorCode;
  }

  validate(...values: V): boolean {
    const isValid = this.accepts(...values);
    this.m_isValid = isValid;
    if (this.m_triggerEvent) this.trigger(ValidatorEvent.VALIDATE, new ValidatorEvent({ isValid }));
    return isValid;
  }

  protected accepts(..._values: V): boolean {
    return this.m_isValid;
  }
}
