import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { SensorOptions } from './BaseSensor';
import { SwitchedSensor } from './SwitchedSensor';

/** A sensor that is read once in a period, which its user can choose and the phone remembers. */
export abstract class PeriodicSensor extends SwitchedSensor {
  static {
    Classes.createClass(PeriodicSensor);
  }

  /** In milliseconds, whatever its name says. */
  protected m_frequency = 40;

  override construct(options?: SensorOptions): void {
    const stored = Number.parseFloat(appDomain.app.getLocalStorage().getItem(this.getKey()) ?? '');
    if (stored > 0) this.m_frequency = stored;
    super.construct(options);
  }

  getFrequency(): number {
    return this.m_frequency;
  }

  /** A period that is none changes nothing. */
  setFrequency(period: number): void {
    if (!(period > 0) || period === this.m_frequency) return;
    this.m_frequency = period;
    appDomain.app.getLocalStorage().setItem(this.getKey(), period);
    if (!this.getWatch()) return;
    this.stopWatch();
    this.startWatch();
  }

  private getKey(): string {
    return `${this.getTag()}frequency`;
  }
}
