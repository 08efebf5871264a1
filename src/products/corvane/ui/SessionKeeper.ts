import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import { Deferred, type Outcome, resolved } from '#core/base/Deferred';
import { isCancelled, isOutage } from '#core/net/cancelled';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { tellUser } from '#core/ui/common/tellUser';
import { UserEvent } from '#core/user/events/UserEvent';
import type { IUser } from '#core/user/IUser';
import { isVersionServed } from '#core/user/isVersionServed';
import { whileSignedIn } from '#core/user/whileSignedIn';
import type { UIManager } from './UIManager';

/** What the phone remembers of the user stays. */
const REMEMBERED: UserChangeOptions = { keepPin: true, keepUserCache: true };

/** Signs the user in again when his session is lost. One such sign-in runs at a time. */
export class SessionKeeper {
  /** The user whose session is listened to. */
  private m_watchedUser?: IUser;
  private m_isSessionLossTold = false;
  /** The renewed sign-in under way. */
  private m_reentry?: { end: () => void; outcome: Outcome<[], []> };
  private m_isReloading = false;

  constructor(
    private readonly m_uiManager: UIManager,
    private readonly m_goOn: () => void,
  ) {}

  getIsSigningIn(): boolean {
    return this.m_reentry !== undefined;
  }

  getIsReloading(): boolean {
    return this.m_isReloading;
  }

  drop(): void {
    this.m_reentry?.end();
  }

  watch(): void {
    const user = appDomain.app.getUser();
    if (user === this.m_watchedUser) return;
    this.m_watchedUser = user;
    user.on(UserEvent.SESSION_FAILED, () => this.onSessionFailed(user));
    user.on(UserEvent.MANAGERS_UPDATED, () => this.m_uiManager.leaveLostTracker());
  }

  private onSessionFailed(user: IUser): void {
    if (this.m_isSessionLossTold || this.m_reentry) return;
    this.m_isSessionLossTold = true;
    const lostSession = user.getSessionId();
    this.tellLoss().done(() => {
      this.m_isSessionLossTold = false;
      // He may have been signed in again, or out, before he closed the message.
      const isSame = user === appDomain.app.getUser() && user.getSessionId() === lostSession;
      if (isSame && lostSession) this.signInAgain();
    });
  }

  tellLoss(): Outcome<[], []> {
    return tellUser('RECONNECTION_ERROR', 'ERROR');
  }

  /**
   * Signs in with what the present session was opened with, and goes on. Who has no connection stays where
   * he is: the next check of his session leads here again.
   */
  signInAgain(tellRefusal: () => Outcome<[], []> = resolved): Outcome<[], []> {
    if (this.m_reentry) return this.m_reentry.outcome;
    const outcome = new Deferred<[], []>();
    const { app } = appDomain;
    const user = app.getUser();
    const page = this.m_uiManager.findPageContainer()?.getActivePage();
    const end = () => {
      this.m_reentry = undefined;
      user.off(UserEvent.MANAGERS_UPDATED, onLoaded);
      user.off(UserEvent.UPDATE_FAILED, onLoadFailed);
      page?.hideSpinner();
    };
    const onLoaded = () => {
      end();
      this.m_goOn();
      outcome.resolve();
    };
    const onFailed = (failure: RequestFailure | []) => {
      end();
      if (isOutage(failure)) {
        user.startCheckExpireSession();
        tellUser('INTERNET_ERROR', 'ERROR').done(() => outcome.reject());
      } else whileSignedIn(tellRefusal()).done(() => app.changeUser(REMEMBERED));
    };
    const onLoadFailed = (_: unknown, { data }: { data: RequestFailure | [] }) => onFailed(data);
    const reentry = { end, outcome };
    this.m_reentry = reentry;
    page?.showSpinner();
    user.stopCheckExpireSession();
    user
      .authorize()
      .done((reply) => {
        // The sign-in page says what the server asks of the user.
        if (!isVersionServed(reply) || user.getNeedPasswordChange()) {
          end();
          app.changeUser(REMEMBERED);
          return;
        }
        user.on(UserEvent.MANAGERS_UPDATED, onLoaded);
        user.on(UserEvent.UPDATE_FAILED, onLoadFailed);
        this.m_isReloading = true;
        // The same user goes on, with new managers.
        app.reload({ ...REMEMBERED, createNewUser: false });
        this.m_isReloading = false;
      })
      .fail((...failure) => {
        // Nobody waits for it after a change of user.
        if (this.m_reentry === reentry && !isCancelled(failure)) onFailed(failure);
      });
    return outcome.promise();
  }
}
