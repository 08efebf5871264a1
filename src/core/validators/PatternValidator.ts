import { Classes } from '#core/system/Classes';
import { BaseValidator } from './BaseValidator';

/** Accepts the texts that a pattern describes. A text given at once is validated at once. */
export class PatternValidator extends BaseValidator<[text?: string]> {
  static {
    Classes.createClass(PatternValidator, 'core.validators.PatternValidator');
  }

  constructor(
    private readonly m_pattern: RegExp,
    text?: string,
  ) {
    super();
    if (text) this.validate(text);
  }

  protected override accepts(text = ''): boolean {
    return this.m_pattern.test(text);
  }
}
