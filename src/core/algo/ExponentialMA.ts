import { Classes } from '#core/system/Classes';
import { BaseMA } from './BaseMA';

/** Follows its values the more slowly the longer it is; the first one is its first average. */
export class ExponentialMA extends BaseMA {
  static {
    Classes.createClass(ExponentialMA, 'core.algo.ExponentialMA');
  }

  protected average(value: number): number {
    if (this.m_last === null) return value;
    return this.m_last + (2 / (this.m_length + 1)) * (value - this.m_last);
  }
}
