import { after } from '#platform/clock';
import { Deferred, type Outcome } from './Deferred';

/** Milliseconds in which whoever opens a page that is being prepared comes to ask. */
const MOMENT = 2000;

/**
 * A load for which one can wait before anybody has started it; where nobody does, `shareAnswer` is enough. It is
 * done once for all who ask for it. After a failure the next one tries again, with a new outcome.
 */
export class SharedLoad {
  private m_outcome = new Deferred<[], []>();
  private m_isLoading = false;
  /** Whether the next who asks still has to hear how the last load has ended. */
  private m_isUntold = false;

  constructor(private readonly m_load: () => Outcome<unknown[], unknown[]>) {}

  /** Starts nothing. */
  check(): Outcome<[], []> {
    return this.m_outcome.promise();
  }

  /** Loads before anybody asks. Who does so in the next moment hears of a failure; whoever comes later tries again. */
  prepare(): void {
    this.load().fail(() =>
      after(MOMENT, () => {
        this.m_isUntold = false;
      }),
    );
    this.m_isUntold = true;
  }

  load(): Outcome<[], []> {
    if (this.m_outcome.state() === 'rejected' && !this.m_isUntold) this.m_outcome = new Deferred();
    this.m_isUntold = false;
    const outcome = this.m_outcome;
    if (this.m_isLoading || outcome.state() !== 'pending') return outcome.promise();
    this.m_isLoading = true;
    this.m_load()
      .always(() => {
        this.m_isLoading = false;
      })
      .done(() => outcome.resolve())
      .fail(() => outcome.reject());
    return outcome.promise();
  }
}
