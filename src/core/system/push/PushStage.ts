import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';

/** One of the two places where a phone registers. An answer counts only for the attempt that asked for it. */
export class PushStage {
  private m_registered?: Deferred<[], unknown[]>;
  private m_unregistered?: Outcome;

  /** Joins the attempt under way, or the one that succeeded. */
  register(ask: () => Outcome): Outcome<[], unknown[]> {
    if (this.m_unregistered) return rejected('Register is not allowed when app is unregistering');
    if (this.m_registered && this.m_registered.state() !== 'rejected') return this.m_registered.promise();
    const registered = new Deferred<[], unknown[]>();
    this.m_registered = registered;
    const isCurrent = () => this.m_registered === registered && !this.m_unregistered;
    ask()
      .done(() => {
        if (isCurrent()) registered.resolve();
      })
      .fail((...failure) => {
        if (isCurrent()) registered.reject(...failure);
      });
    return registered.promise();
  }

  unRegister(ask: () => Outcome): Outcome {
    if (!this.m_registered) return resolved();
    if (this.m_unregistered) return this.m_unregistered;
    const unregistered = ask();
    this.m_unregistered = unregistered;
    return unregistered.always(() => {
      if (this.m_unregistered === unregistered) this.reset();
    });
  }

  /** Forgets the registration and whatever is under way. */
  reset(): void {
    this.m_registered = undefined;
    this.m_unregistered = undefined;
  }
}
