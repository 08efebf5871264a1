import { Deferred, type Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { CANCELLED } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';

/**
 * A manager of one user's records. The application object makes it, and releases it when another user's takes
 * its place; answers that come later change nothing.
 */
export class OwnedManager extends Observable {
  static {
    Classes.createClass(OwnedManager, 'core.user.OwnedManager');
  }

  private m_isReleased = false;

  getIsReleased(): boolean {
    return this.m_isReleased;
  }

  release(): void {
    this.m_isReleased = true;
  }

  /** Hands an answer on as long as the manager is in use; afterwards it ends as cancelled. */
  protected whileInUse<D extends unknown[], F extends unknown[] = RequestFailure>(
    request: Outcome<D, F>,
  ): Outcome<D, F> {
    const result = new Deferred<D, F>();
    request
      .progress((...news) => result.notify(...news))
      .done((...answer) => {
        if (this.m_isReleased) result.reject(...(CANCELLED as unknown as F));
        else result.resolve(...answer);
      })
      .fail((...failure) => result.reject(...(this.m_isReleased ? (CANCELLED as unknown as F) : failure)));
    return result.promise();
  }
}
