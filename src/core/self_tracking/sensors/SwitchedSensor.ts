import { Classes } from '#core/system/Classes';
import type { MotionFailure } from '#platform/MotionSource';
import { BaseSensor } from './BaseSensor';
import type { ISensor } from './ISensor';

/** A sensor that reads only while somebody has switched it on. Switched off, it keeps its last reading. */
export abstract class SwitchedSensor extends BaseSensor implements ISensor {
  static {
    Classes.createClass(SwitchedSensor);
  }

  private m_watchStarted = false;
  private m_stop?: () => void;
  private m_error?: MotionFailure;

  getWatch(): boolean {
    return this.m_watchStarted;
  }

  setWatch(isOn: boolean): void {
    if (isOn === this.m_watchStarted) return;
    if (isOn) this.startWatch();
    else this.stopWatch();
  }

  getError(): MotionFailure | undefined {
    return this.m_error;
  }

  protected startWatch(): void {
    this.m_error = undefined;
    this.m_watchStarted = true;
    this.m_stop = this.listen();
  }

  protected stopWatch(): void {
    this.m_watchStarted = false;
    this.m_stop?.();
    this.m_stop = undefined;
  }

  /** The phone gives no readings. */
  protected fail(reason: MotionFailure, message: string): void {
    this.m_error = reason;
    this.m_log.error(message);
    this.setWatch(false);
  }

  /** Begins to read; answers how to end it. */
  protected abstract listen(): () => void;
}
