import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';

interface TaskOptions {
  /** The job; an outcome that it returns tells when it has ended. */
  func: () => Outcome | undefined | void;
  timeout: number;
  errorFunc?: (...failure: unknown[]) => void;
}

/** Runs one job again and again, with a fixed pause between its end and its next start. */
export class Task {
  static {
    Classes.createClass(Task, 'core.utils.Task');
  }

  private m_isStarted = false;
  private m_timer?: Timer;
  private m_timeout: number;
  private m_currentDfd?: Outcome;

  constructor(private readonly m_options: TaskOptions) {
    this.m_timeout = m_options.timeout;
  }

  getIsStarted(): boolean {
    return this.m_isStarted;
  }

  getTimeout(): number {
    return this.m_timeout;
  }

  /** A run in flight ends first; the new pause counts from its end. */
  setTimeout(milliseconds: number): void {
    if (milliseconds === this.m_timeout) return;
    this.m_timeout = milliseconds;
    if (this.m_timer !== undefined) this._startByTimer();
  }

  start(callNow = false): void {
    if (this.m_isStarted) return;
    this.m_isStarted = true;
    if (callNow) this.onTimer();
    else this._startByTimer();
  }

  _startByTimer(): void {
    if (!this.m_isStarted) return;
    cancel(this.m_timer);
    this.m_timer = after(this.m_timeout, () => {
      this.m_timer = undefined;
      this.onTimer();
    });
  }

  stop(): void {
    this.m_isStarted = false;
    cancel(this.m_timer);
    this.m_timer = undefined;
  }

  /** Runs the job once, beside the periodic runs; joins a run in flight. */
  callNow(): Outcome | undefined {
    return this.m_currentDfd ?? this.onTimer(true);
  }

  /** The same without joining: what is in flight may be about the vehicle before. */
  callAnew(): Outcome | undefined {
    return this.onTimer(true);
  }

  onTimer(once = false): Outcome | undefined {
    this.m_currentDfd = undefined;
    let run: Outcome | undefined;
    try {
      run = this.m_options.func() ?? undefined;
    } finally {
      // A job that throws ends there; the next run is armed all the same.
      if (!run && !once) this._startByTimer();
    }
    if (!run) return undefined;
    this.m_currentDfd = run;
    run.always(() => {
      if (this.m_currentDfd === run) this.m_currentDfd = undefined;
      if (!once) this._startByTimer();
    });
    run.fail((...failure) => this.m_options.errorFunc?.(...failure));
    return run;
  }
}
