import $ from 'jquery';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import type { Outcome } from '#core/base/Deferred';
import { tell } from '#core/base/tell';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseUIManager } from '#core/ui/common/BaseUIManager';
import { isBeforeMenu, isEntrance } from '#core/ui/common/entrancePages';
import type { IPage } from '#core/ui/common/IPage';
import { controlOf } from '#core/ui/common/iui';
import type { PinPage } from '#core/ui/common/PinLock';
import { isGuest } from '#core/user/isGuest';
import { prefersLessMotion } from '#platform/screen';
import type { IUIManager } from './IUIManager';
import { SessionKeeper } from './SessionKeeper';
import { findActivationPageId } from './trackers/activationPages';

const TRACKER_KEY = 'selectedTrackerImei';

const PIN_LENGTH = 4;

/** Milliseconds in which a pop-up slides in, and from how many pixels to the left. */
const SLIDE_TIME = 100;
const SLIDE_WAY = 200;

/** With these the user goes on with a tracker that asks something of him: a command may activate it. */
const PAGES_AHEAD = ['mainMenuPage', 'trackerCommandSendPage'];

/** In a page's template: a control that is given the selected tracker, whichever that is. */
const TRACKER_FOLLOWERS = '[data-follows="tracker"]';

interface TrackerFollower extends BaseUIControl {
  setTracker(tracker: ITracker | null): void;
}

/**
 * Knows which page follows which on the way to the main menu, remembers the selected tracker, and signs
 * the user in again when his session is lost.
 */
export class UIManager extends BaseUIManager implements IUIManager {
  static {
    Classes.createClass(UIManager, 'products.corvane.ui.UIManager');
  }

  /** The tracker that last had no page of its own between its user and where he wanted to go. */
  private m_usableImei = '';
  private readonly m_session = new SessionKeeper(this, () => this.goToStartPage());

  override onAppCreated(): void {
    super.onAppCreated();
    this.setCreated();
  }

  override onCreated(): void {
    super.onCreated();
    appDomain.app.on(ApplicationEvent.TRACKER_CHANGED, () => this.onTrackerChanged());
    this.m_session.watch();
  }

  override onPrePageChange(from: IPage | undefined, to: IPage | undefined): IPage | undefined {
    const pageId = to?.getId() ?? '';
    // Nothing keeps a signed-out user from signing in, nor the lock from showing.
    if (!from || isEntrance(pageId)) return to;
    if (!to) return from.getId() === 'loginPage' ? this.prepareLock() : undefined;
    if (to !== from && !PAGES_AHEAD.includes(pageId)) this.turnBack(from);
    if (pageId === 'trackerChooserPage') return this.selectTracker(from) ? this.getStartPage() : to;
    const tracker = appDomain.app.getTracker();
    if (!tracker) return pageId === 'mainMenuPage' ? this.getPage('trackerChooserPage') : to;
    const owed = this.findOwedPage(tracker);
    if (owed) return pageId === 'trackerCommandSendPage' && tracker.getPolicyAccepted() ? to : owed;
    this.m_usableImei = tracker.getImei();
    // The user's consent, or the activation, may have arrived while the page was locked. Or the history leads him to
    // what another tracker had asked of him.
    const trackers = appDomain.app.getTrackerManager().getTrackers().toArray();
    const isActivation = trackers.some((one) => pageId === findActivationPageId(one));
    const isSettled = pageId === 'policiesListFirstPage' || (to !== from && isActivation);
    return isSettled ? this.getStartPage() : to;
  }

  override onChangeUser(): void {
    this.m_session.watch();
    this.m_pinLock?.dialogs.dropQuestions();
    if (this.m_session.getIsReloading()) return;
    this.m_session.drop();
    this.m_pinLock?.close();
    const pages = this.findPageContainer();
    pages?.closeWayBack();
    pages?.setActivePageId('loginPage');
  }

  changeUser(options?: UserChangeOptions): void {
    const question = fill('CHANGE_USER_CONFIRM', { login: appDomain.app.getUser().getLogin() });
    this.confirm(question, Strings.get('ATTENTION')).done(() => appDomain.app.changeUser(options));
  }

  reEnterUser(): Outcome<[], []> {
    return this.m_session.signInAgain(() => this.m_session.tellLoss());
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

  /** Whoever finds the phone can't set its user a new password either: a PIN that is known comes first. */
  private prepareLock(): IPage | undefined {
    const { app } = appDomain;
    const pinPage: PinPage | undefined = this.getPage('pinPage');
    const isPasswordOwed = app.getUser().getNeedPasswordChange();
    const hasPin = (app.getPinManager().getPin() ?? '').length >= PIN_LENGTH;
    const isKnown = hasPin && (isGuest() || app.getUser().getUserLoader().getIsLoginPassFromCache());
    if (isPasswordOwed && !isKnown) return this.getPage('rpSetPasswordPage');
    pinPage?.setMode?.(isKnown ? 'MODE_INPUT' : 'MODE_NEW');
    pinPage?.setNextPageId(isPasswordOwed ? 'rpSetPasswordPage' : 'trackerChooserPage');
    return pinPage;
  }

  /**
   * Selects the tracker for whom there is nothing to choose: the only one or, after the PIN, that of the last run,
   * unless something has to be done for it first. Answers whether there is one.
   */
  private selectTracker(from: IPage): boolean {
    const { app } = appDomain;
    const trackers = app.getTrackerManager().getTrackers();
    const [first, ...others] = trackers.toArray();
    const isAfterPin = ['pinPage', 'newPinPage'].includes(from.getId());
    const last = isAfterPin ? trackers.getItem(this.loadTrackerImei() ?? '') : undefined;
    const isLastUsable = last && !this.findOwedPage(last);
    if (last && !isLastUsable) this.clearTrackerImei();
    const tracker = others.length ? isLastUsable && last : first;
    if (tracker) app.setTracker(tracker);
    return Boolean(tracker);
  }

  /** Whoever turns back from what another tracker asks of him has his own again. */
  private turnBack(from: IPage): void {
    const { app } = appDomain;
    const tracker = app.getTracker();
    const own = app.getTrackerManager().getTrackers().getItem(this.m_usableImei);
    if (tracker && own && from === this.findOwedPage(tracker) && !this.findOwedPage(own)) app.setTracker(own);
  }

  /** What stands between the user and a tracker: policies to accept, or its activation. */
  private findOwedPage(tracker: ITracker): IPage | undefined {
    if (!tracker.getPolicyAccepted()) return this.getPage('policiesListFirstPage');
    return tracker.getIsActivated() ? undefined : this.getPage(findActivationPageId(tracker));
  }

  private getPage(pageId: string): IPage | undefined {
    return this.findPageContainer()?.getPage(pageId);
  }

  /** The account may no longer have the tracker that its user is looking at, nor ask for his consent to its policies. */
  leaveLostTracker(): void {
    if (this.m_session.getIsSigningIn()) return;
    const pageId = this.findPageContainer()?.getActivePageId() ?? '';
    const tracker = appDomain.app.getTracker();
    const isAccepting = pageId === 'policiesListFirstPage';
    const isOver = isAccepting ? tracker?.getPolicyAccepted() !== false : !tracker && !isBeforeMenu(pageId);
    if (isOver) this.goToStartPage();
  }

  /** Whatever the account tells by now, its user begins with that. */
  private goToStartPage(): void {
    this.findPageContainer()!.openAnew(appDomain.app.getTracker() ? 'mainMenuPage' : 'trackerChooserPage');
  }
}
