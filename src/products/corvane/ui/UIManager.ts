import $ from 'jquery';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import { type Outcome, resolved } from '#core/base/Deferred';
import { tell } from '#core/base/tell';
import { isCancelled, isOutage } from '#core/net/cancelled';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseUIManager } from '#core/ui/common/BaseUIManager';
import type { IPage } from '#core/ui/common/IPage';
import { controlOf } from '#core/ui/common/iui';
import type { PinPage } from '#core/ui/common/PinLock';
import { UserEvent } from '#core/user/events/UserEvent';
import type { IUser } from '#core/user/IUser';
import { isVersionServed } from '#core/user/isVersionServed';
import { after } from '#platform/clock';
import { prefersLessMotion } from '#platform/screen';
import type { IUIManager } from './IUIManager';
import { findActivationPageId } from './trackers/activationPages';

const TRACKER_KEY = 'selectedTrackerImei';

const PIN_LENGTH = 4;

/** Milliseconds in which a pop-up slides in, and from how many pixels to the left. */
const SLIDE_TIME = 100;
const SLIDE_WAY = 200;

/** Nothing keeps a signed-out user from signing in, nor the lock from showing. */
const ENTRANCE_PAGES = [
  'loginPage',
  'pinPage',
  'rpSetEmailPage',
  'rpSetPhonePage',
  'rpSetValidationKeyPage',
  'rpSetPasswordPage',
];

/** Nobody needs a vehicle on these. */
const PAGES_WITHOUT_TRACKER = [
  ...ENTRANCE_PAGES,
  'newPinPage',
  'trackerChooserPage',
  'policiesListFirstPage',
];

/** The same user goes on, with new managers. */
const SAME_USER: UserChangeOptions = { keepPin: true, keepUserCache: true, createNewUser: false };

/** In a page's template: a control that is given the selected tracker, whichever that is. */
const TRACKER_FOLLOWERS = '[data-follows="tracker"]';

interface TrackerFollower extends BaseUIControl {
  setTracker(tracker: ITracker | null): void;
}

const isGuest = (): boolean => appDomain.app.getUser().getUserLoader().getIsGuest();

/**
 * Knows which page follows which on the way to the main menu, remembers the selected tracker, and signs
 * the user in again when his session is lost.
 */
export class UIManager extends BaseUIManager implements IUIManager {
  static {
    Classes.createClass(UIManager, 'products.corvane.ui.UIManager');
  }

  /** The user whose session is listened to. */
  private m_watchedUser?: IUser = undefined;
  private m_isSessionLossTold = false;
  /** Ends the renewed sign-in under way. */
  private m_endReentry?: () => void = undefined;
  private m_isReloading = false;

  override onAppCreated(): void {
    super.onAppCreated();
    this.setCreated();
  }

  override onCreated(): void {
    super.onCreated();
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => this.onTrackerChanged());
    this.watchSession();
  }

  override onPrePageChange(from: IPage | undefined, to: IPage | undefined): IPage | undefined {
    if (!from || ENTRANCE_PAGES.includes(to?.getId() ?? '')) return to;
    const page = this.findNextPage(from, to);
    const tracker = appDomain.app.getTracker();
    switch (page?.getId()) {
      case 'trackerChooserPage':
        return this.skipChooser(page);
      case 'mainMenuPage':
        // Who has declined the policies of his tracker, or lost it, has none.
        if (!tracker) return this.getPage('trackerChooserPage');
        return tracker.getPolicyAccepted() ? page : this.getPage('policiesListFirstPage');
      // The user's consent may have arrived while the page was locked.
      case 'policiesListFirstPage':
        return tracker ? this.findPageOf(tracker) : page;
      default:
        return page;
    }
  }

  override onChangeUser(): void {
    this.watchSession();
    if (this.m_isReloading) return;
    this.m_endReentry?.();
    this.m_pinLock?.close();
    const pages = this.findPageContainer();
    pages?.closeWayBack();
    pages?.setActivePageId('loginPage');
  }

  changeUser(options?: UserChangeOptions): void {
    const question = fill('CHANGE_USER_CONFIRM', { login: appDomain.app.getUser().getLogin() });
    this.confirm(question, Strings.get('ATTENTION')).done(() => appDomain.app.changeUser(options));
  }

  reEnterUser(): void {
    this.signInAgain(
      () => this.goToStartPage(),
      () => this.tellReconnection(),
    );
  }

  getStartPage(): IPage | undefined {
    return this.findPageContainer()?.getPage('mainMenuPage');
  }

  loadTrackerImei(): string | null {
    return appDomain.app.getLocalStorage().getItem(TRACKER_KEY);
  }

  /** A guest leaves the phone as he found it. */
  saveTrackerImei(): void {
    if (!isGuest())
      appDomain.app.getLocalStorage().setItem(TRACKER_KEY, appDomain.app.getTracker()?.getImei() ?? '');
  }

  clearTrackerImei(): void {
    if (!isGuest()) appDomain.app.getLocalStorage().removeItem(TRACKER_KEY);
  }

  animatePopup($item: JQuery): void {
    $item.css({ left: '', transform: '' });
    const way = [{ transform: `translateX(${-SLIDE_WAY}px)` }, { transform: 'none' }];
    if (!prefersLessMotion()) $item[0]?.animate(way, SLIDE_TIME);
  }

  /** A change of user leaves none to choose, which is no choice of the user's: he may come back. */
  private onTrackerChanged(): void {
    const { app } = appDomain;
    const tracker = app.getTracker();
    if (tracker || app.getTrackerManager().getTrackers().getLength()) this.saveTrackerImei();
    this.handOver(tracker, $(document.body));
    this.findPageContainer()?.getActivePage()?.onTrackerChanged(tracker);
  }

  protected override onPageBuilt(control: BaseUIControl): void {
    super.onPageBuilt(control);
    const tracker = appDomain.app.getTracker();
    if (tracker) this.handOver(tracker, control.get$Dom());
  }

  private handOver(tracker: ITracker | null, $root: JQuery): void {
    for (const control of $root.find(TRACKER_FOLLOWERS).addBack(TRACKER_FOLLOWERS).get().map(controlOf)) {
      // One that breaks must not leave the others with the last vehicle.
      tell(() => (control as TrackerFollower | undefined)?.setTracker(tracker));
    }
  }

  private findNextPage(from: IPage, to: IPage | undefined): IPage | undefined {
    const tracker = appDomain.app.getTracker();
    switch (from.getId()) {
      case 'loginPage':
        return to ?? this.findPageAfterSignIn();
      case 'pinPage':
      case 'newPinPage':
        return to?.getId() === 'trackerChooserPage' ? this.returnToTracker(to) : to;
      // The search on the map selects any vehicle.
      case 'mapPage':
        if (to?.getId() === 'trackerChooserPage') return to;
        return (tracker && this.findOwedPage(tracker)) ?? to;
      case 'trackerChooserPage':
        return (tracker && this.findOwedPage(tracker)) ?? to;
      case 'policiesListFirstPage':
      case 'trackerCommandSendPage':
        return (tracker && this.findActivationPage(tracker)) ?? to;
      default:
        return to;
    }
  }

  /** Whoever finds the phone can't set its user a new password either: a PIN that is known comes first. */
  private findPageAfterSignIn(): IPage | undefined {
    const { app } = appDomain;
    const pinPage: PinPage | undefined = this.getPage('pinPage');
    const isPasswordOwed = app.getUser().getNeedPasswordChange();
    const hasPin = (app.getPinManager().getPin() ?? '').length >= PIN_LENGTH;
    const isKnown = hasPin && app.getUser().getUserLoader().getIsLoginPassFromCache();
    if (isPasswordOwed && !isKnown) return this.getPage('rpSetPasswordPage');
    pinPage?.setMode?.(isKnown ? 'MODE_INPUT' : 'MODE_NEW');
    pinPage?.setNextPageId(isPasswordOwed ? 'rpSetPasswordPage' : 'trackerChooserPage');
    return pinPage;
  }

  /** The tracker of the last run is selected again, unless something has to be done for it first. */
  private returnToTracker(chooser: IPage): IPage | undefined {
    const tracker = appDomain.app
      .getTrackerManager()
      .getTrackers()
      .getItem(this.loadTrackerImei() ?? '');
    if (!tracker) return chooser;
    if (this.findOwedPage(tracker)) {
      this.clearTrackerImei();
      return chooser;
    }
    appDomain.app.setTracker(tracker);
    return this.getStartPage();
  }

  /** Nobody has to choose from one. */
  private skipChooser(chooser: IPage | undefined): IPage | undefined {
    const [tracker, ...others] = appDomain.app.getTrackerManager().getTrackers().toArray();
    if (!tracker || others.length) return chooser;
    appDomain.app.setTracker(tracker);
    return this.findPageOf(tracker);
  }

  private findPageOf(tracker: ITracker): IPage | undefined {
    return this.findOwedPage(tracker) ?? this.getStartPage();
  }

  /** What stands between the user and a tracker: policies to accept, or its activation. */
  private findOwedPage(tracker: ITracker): IPage | undefined {
    if (!tracker.getPolicyAccepted()) return this.getPage('policiesListFirstPage');
    return this.findActivationPage(tracker);
  }

  private findActivationPage(tracker: ITracker): IPage | undefined {
    return tracker.getIsActivated() ? undefined : this.getPage(findActivationPageId(tracker));
  }

  private getPage(pageId: string): IPage | undefined {
    return this.findPageContainer()?.getPage(pageId);
  }

  private watchSession(): void {
    const user = appDomain.app.getUser();
    if (user === this.m_watchedUser) return;
    this.m_watchedUser = user;
    user.on(UserEvent.SESSION_FAILED, () => this.onSessionFailed(user));
    // The managers learn of the trackers first.
    user.on(UserEvent.UPDATED, () => after(1, () => this.leaveLostTracker()));
  }

  /** The account may no longer have the tracker that its user is looking at. */
  private leaveLostTracker(): void {
    const pageId = this.findPageContainer()?.getActivePageId() ?? '';
    const isLost = !this.m_endReentry && !appDomain.app.getTracker();
    if (isLost && !PAGES_WITHOUT_TRACKER.includes(pageId)) this.goToStartPage();
  }

  private onSessionFailed(user: IUser): void {
    if (this.m_isSessionLossTold || this.m_endReentry) return;
    this.m_isSessionLossTold = true;
    const lostSession = user.getSessionId();
    this.tellReconnection().done(() => {
      this.m_isSessionLossTold = false;
      // He may have been signed in again, or out, before he closed the message.
      const isSame = user === appDomain.app.getUser() && user.getSessionId() === lostSession;
      if (isSame && lostSession) this.signInAgain(() => this.goOn());
    });
  }

  private tellReconnection(): Outcome<[], []> {
    return this.alert(Strings.get('RECONNECTION_ERROR'), Strings.get('ERROR'));
  }

  /**
   * Signs in with what the present session was opened with, and goes on. Who has no connection stays where
   * he is: the next check of his session leads here again.
   */
  private signInAgain(goOn: () => void, tellRefusal: () => Outcome<[], []> = () => resolved()): void {
    if (this.m_endReentry) return;
    const { app } = appDomain;
    const user = app.getUser();
    const page = this.findPageContainer()?.getActivePage();
    const end = () => {
      this.m_endReentry = undefined;
      user.off(UserEvent.UPDATED, onLoaded);
      user.off(UserEvent.UPDATE_FAILED, onOutage);
      page?.hideSpinner();
    };
    const onLoaded = () => {
      end();
      // The managers learn of the trackers first.
      after(1, goOn);
    };
    const onOutage = () => {
      end();
      user.startCheckExpireSession();
      this.alert(Strings.get('INTERNET_ERROR'), Strings.get('ERROR'));
    };
    this.m_endReentry = end;
    page?.showSpinner();
    user.stopCheckExpireSession();
    user
      .authorize()
      .done((reply) => {
        // The sign-in page says what the server asks of the user.
        if (!isVersionServed(reply) || user.getNeedPasswordChange()) {
          end();
          app.changeUser(SAME_USER);
          return;
        }
        user.on(UserEvent.UPDATED, onLoaded);
        user.on(UserEvent.UPDATE_FAILED, onOutage);
        this.m_isReloading = true;
        app.reload(SAME_USER);
        this.m_isReloading = false;
      })
      .fail((...failure) => {
        // Nobody waits for it after a change of user.
        if (this.m_endReentry !== end || isCancelled(failure)) return;
        if (isOutage(failure)) {
          onOutage();
          return;
        }
        end();
        tellRefusal().done(() => app.changeUser(SAME_USER));
      });
  }

  /** Who waits for the activation of his tracker goes on waiting. */
  private goOn(): void {
    const tracker = appDomain.app.getTracker();
    const page = tracker && this.findActivationPage(tracker);
    if (page) this.findPageContainer()?.setActivePage(page);
    else this.goToStartPage();
  }

  private goToStartPage(): void {
    const page = appDomain.app.getTracker() ? this.getStartPage() : this.getPage('trackerChooserPage');
    this.findPageContainer()?.setActivePage(page);
  }
}
