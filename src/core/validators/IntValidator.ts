import { Classes } from '#core/system/Classes';
import { PatternValidator } from './PatternValidator';

/** A whole number between two others, both included. */
export class IntValidator extends PatternValidator {
  static {
    Classes.createClass(IntValidator, 'core.validators.IntValidator');
  }

  constructor(
    private readonly m_minValue = 1,
    private readonly m_maxValue = 9999,
  ) {
    super(/^\d{1,64}$/);
  }

  getMaxValue(): number {
    return this.m_maxValue;
  }

  protected override accepts(text = ''): boolean {
    const value = Number(text);
    return super.accepts(text) && value >= this.m_minValue && value <= this.m_maxValue;
  }
}
