import { Deferred, type Outcome } from './Deferred';

/**
 * A load for which one can wait before anybody has started it; where nobody does, `shareAnswer` is enough. It is
 * done once for all who ask for it. After a failure the next one tries again, with a new outcome.
 */
export class SharedLoad {
  private m_outcome = new Deferred<[], []>();
  private m_isLoading = false;

  constructor(private readonly m_load: () => Outcome<unknown[], unknown[]>) {}

  /** Starts nothing. */
  check(): Outcome<[], []> {
    return this.m_outcome.promise();
  }

  load(): Outcome<[], []> {
    if (this.m_outcome.state() === 'rejected') this.m_outcome = new Deferred();
    const outcome = this.m_outcome;
    if (this.m_isLoading || outcome.state() === 'resolved') return outcome.promise();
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
