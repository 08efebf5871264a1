import { Classes } from '#core/system/Classes';
import { BaseMA } from './BaseMA';

/** The mean of the last values, as soon as there are enough of them. */
export class SimpleMA extends BaseMA {
  static {
    Classes.createClass(SimpleMA, 'core.algo.SimpleMA');
  }

  private m_buffer: number[] = [];

  override clear(): void {
    super.clear();
    this.m_buffer = [];
  }

  protected average(value: number): number | null {
    this.m_buffer = [...this.m_buffer, value].slice(-this.m_length);
    if (this.m_buffer.length < this.m_length) return null;
    return this.m_buffer.reduce((sum, one) => sum + one, 0) / this.m_length;
  }
}
