import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

const MAX_LENGTH = 255;

/** A name of any characters. Blanks around it don't count. */
export class NameValidator extends BaseValidator<[name?: string]> {
  static {
    Classes.createClass(NameValidator, 'core.validators.NameValidator');
  }

  constructor(
    name?: string,
    private readonly m_empty = false,
    private readonly m_minLength = 0,
  ) {
    super();
    if (name) this.validate(name);
  }

  protected override accepts(name = ''): boolean {
    const { length } = name.trim();
    return (length > 0 || this.m_empty) && length >= this.m_minLength && length <= MAX_LENGTH;
  }
}
