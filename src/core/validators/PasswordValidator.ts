import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

const KINDS = [/[A-Z]/, /[a-z]/, /\d/, /[^A-Za-z\d]/];

/** Eight or more of the characters that a login may have, of three kinds at least. */
export class PasswordValidator extends PatternValidator {
  static {
    Classes.createClass(PasswordValidator, 'core.validators.PasswordValidator');
  }

  constructor(password?: string) {
    super(/^[!-\]_-~]{8,}$/, password);
  }

  getDummyPassword(): string {
    return Strings.get('DUMMY_PASSWORD');
  }

  protected override accepts(password = ''): boolean {
    return super.accepts(password) && KINDS.filter((kind) => kind.test(password)).length >= 3;
  }
}

export type IPasswordValidator = PasswordValidator;
