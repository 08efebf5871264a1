import type { Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { askInSession } from '#core/net/askInSession';
import type { Request, RequestData, RequestOptions } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { whileWanted } from '#core/net/whileWanted';
import { Classes } from '#core/system/Classes';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from './IUser';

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

  /** The application object tells each new manager whom it works with. */
  setParams(_peers: { user?: IUser; trackerManager?: ITrackerManager }): void {}

  /** Asks the service in the user's session. What it answers after him changes nothing. */
  protected askService<Reply>(url: string, fields?: RequestData, options?: RequestOptions): Request<Reply> {
    return this.whileInUse(askInSession<Reply>(url, fields, options));
  }

  /** Hands an answer on as long as the manager is in use; afterwards it ends as cancelled. */
  protected whileInUse<D extends unknown[], F extends unknown[] = RequestFailure>(
    request: Outcome<D, F>,
  ): Outcome<D, F> {
    return whileWanted(request, () => !this.m_isReleased);
  }
}
