import { type Outcome, relay } from '#core/base/Deferred';

interface Waiting {
  /** Its user begins or ends to wait. */
  setWaiting(isWaiting: boolean): void;
  /** The parts that the selector names take neither taps nor keys, or do so again. */
  letRest?(selector: string, isResting: boolean): void;
}

/**
 * What a control's user waits for. Of several requests the newest counts: nobody hears of the ones before. What the
 * selector names takes neither taps nor keys meanwhile.
 */
export class Wait {
  private m_request?: object;

  constructor(
    private readonly m_control: Waiting,
    private readonly m_resting = '',
  ) {}

  getIsOn(): boolean {
    return this.m_request !== undefined;
  }

  /** Hands on what the request brings, if it is still awaited then. */
  follow<D extends unknown[], F extends unknown[]>(request: Outcome<D, F>): Outcome<D, F> {
    this.end();
    // What is there already is not waited for: the spinner would flash.
    if (request.state() !== 'pending') return request;
    // Two waits may share one request.
    const wait = {};
    this.m_request = wait;
    this.setOn(true);
    return relay(request, (tell) => {
      if (wait !== this.m_request) return;
      this.end();
      tell();
    });
  }

  end(): void {
    if (!this.getIsOn()) return;
    this.m_request = undefined;
    this.setOn(false);
  }

  private setOn(isOn: boolean): void {
    this.m_control.setWaiting(isOn);
    if (this.m_resting) this.m_control.letRest?.(this.m_resting, isOn);
  }
}
