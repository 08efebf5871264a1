import $ from 'jquery';
import { Consts } from '#core/consts/Consts';
import { appDomain } from '#core/system/appDomain';
import { isGuest } from '#core/user/isGuest';
import { UNLOCKED } from '#core/user/PinManager';
import { after, cancel, elapsed, type Timer } from '#platform/clock';
import { isCovered } from '#platform/lifecycle';
import { onSecretsChange } from '#platform/protectedStorage';
import type { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import { LockedDialogs } from './LockedDialogs';

/** A PIN page may ask for the PIN or for a new one. */
export interface PinPage extends IPage {
  getMode?(): string | undefined;
  setMode?(mode: string): void;
}

const ENABLED_KEY = 'pinEnabled';

/** Milliseconds in which a page has surely faded in. */
const FADE_TIME = 200;

/** Milliseconds in which somebody without a PIN may be elsewhere, for instance to look for his new password. */
const ABSENCE_TIME = 120_000;

/**
 * Guards the open application: whoever leaves it finds the PIN page when he comes back, and nothing but the
 * right PIN, or another sign-in, leads past it.
 */
export class PinLock {
  static readonly PAGE_PIN_ID: string = 'pinPage';
  /** The pages on which nobody is asked for a PIN, unless it has led there; the constants table has its own. */
  static readonly PIN_EXCEPT_PAGES: readonly string[] = ['loginPage', 'newPinPage', 'rpSetPasswordPage'];

  static {
    Consts.copyTo(PinLock);
  }

  readonly dialogs = new LockedDialogs();
  /** From when on it holds, by `elapsed`. Where it was switched off for good that never comes. */
  private m_lockTime = 0;
  private m_lockTimer?: Timer;
  /** Until when it shows no PIN page. */
  private m_hideTime = 0;
  /** The right PIN was not entered since the start, or since the PIN page was asked for. */
  private m_isPinAwaited = true;
  /** When the application was left, by `elapsed`. */
  private m_leaveTime = 0;
  private m_openedPage?: IPage;
  /** Hides the screen until the PIN page stands. */
  private readonly m_$cover = $('<div class="halvern-Cover">');

  constructor(private readonly m_pages: IPageContainer) {
    m_pages.setCBPageGuard((page) => this.admit(page));
    m_pages.addCBPageChange((page, from) => this.onPageOpened(page, from));
    appDomain.app.getPinManager().on(UNLOCKED, () => {
      this.m_isPinAwaited = false;
    });
    onSecretsChange(() => this.followOwner());
  }

  getIsEnabled(): boolean {
    return elapsed() >= this.m_lockTime;
  }

  enable(delay = 0): void {
    const isOff = appDomain.app.getLocalStorage().getItem(ENABLED_KEY) === 'false';
    // What holds already is not put off.
    if (!isOff && !this.getIsEnabled()) this.lockAfter(delay);
  }

  disable(delay = 0): void {
    if (this.m_lockTime < Number.POSITIVE_INFINITY) this.lockAfter(delay || Number.POSITIVE_INFINITY);
  }

  setPermanently(isEnabled: boolean): void {
    appDomain.app.getLocalStorage().setItem(ENABLED_KEY, isEnabled);
    cancel(this.m_lockTimer);
    this.m_lockTime = isEnabled ? 0 : Number.POSITIVE_INFINITY;
  }

  /** For somebody who was away longer than he was allowed to be. In a phone that slept, no timer has called it. */
  lockAgain(): void {
    const isLongAgo = this.getIsEnabled() && elapsed() - this.m_leaveTime >= ABSENCE_TIME;
    if (!this.m_isPinAwaited) this.show();
    else if (isLongAgo && (this.isSignInOpen() || this.isPinOpen()))
      appDomain.app.changeUser({ keepPin: true, keepUserCache: true });
  }

  /** Whether anybody who finds the phone could set its PIN. */
  private isPinOpen(): boolean {
    const page: PinPage | undefined = this.m_pages.getActivePage();
    return page?.getId() === PinLock.PAGE_PIN_ID && page.getMode?.() === 'MODE_NEW';
  }

  /** Whether he could set a new password, or sign in with what was typed or handed over. */
  private isSignInOpen(): boolean {
    const pageId = this.m_pages.getActivePageId();
    const user = appDomain.app.getUser();
    // The PIN of a remembered user comes first.
    const isGuarded = pageId === PinLock.PAGE_PIN_ID || user.getUserLoader().getIsLoginPassFromCache();
    const isOpen = pageId === 'loginPage' || user.getNeedPasswordChange();
    return pageId === 'rpSetPasswordPage' || (isOpen && !isGuarded);
  }

  /** Another user comes: nobody has his PIN yet. */
  close(): void {
    this.m_isPinAwaited = true;
    this.dialogs.dropAll();
  }

  /** Puts the PIN page in front, where the lock applies. */
  show(): void {
    this.m_leaveTime = elapsed();
    // None is active while the pages are laid out anew, on a tablet that was turned.
    const active = this.m_pages.getActivePage() ?? this.m_openedPage;
    const pinPage: PinPage | undefined = this.m_pages.getPage(PinLock.PAGE_PIN_ID);
    if (!this.getIsEnabled() || elapsed() < this.m_hideTime || !active || !pinPage) return;
    if (this.m_isPinAwaited && PinLock.PIN_EXCEPT_PAGES.includes(active.getId())) return;
    // Who has signed out is on his way to the sign-in page, and no PIN would open this one.
    if (!appDomain.app.getUser().getSessionId()) return;
    const isSettingPin = this.m_isPinAwaited && this.isPinOpen();
    // Also drops what was typed, before a tap that is on its way could make it the PIN.
    pinPage.setMode?.(isSettingPin && isGuest() ? 'MODE_NEW' : 'MODE_INPUT');
    if (isSettingPin) {
      // A guest has no password to come back with.
      if (!isGuest()) appDomain.app.changeUser();
      return;
    }
    if (pinPage !== active) {
      pinPage.setNextPageId(active.getId());
      // Before the phone takes its picture of the application, and before anybody can look at the page.
      this.m_$cover.appendTo(document.body);
      this.dialogs.hide(active);
    }
    this.m_pages.setActivePage(pinPage);
  }

  private lockAfter(delay: number): void {
    cancel(this.m_lockTimer);
    this.m_lockTime = elapsed() + delay;
    if (delay === Number.POSITIVE_INFINITY) return;
    this.m_lockTimer = after(delay, () => {
      this.m_lockTime = 0;
      if (isCovered()) this.lockAgain();
    });
  }

  /** Leaves the PIN page after a moment, unless it waits for a PIN. */
  hide(waitTime = 0): void {
    this.m_hideTime = elapsed() + waitTime;
    after(waitTime, () => {
      this.m_hideTime = 0;
      const active = this.m_pages.getActivePage();
      if (active?.getId() === PinLock.PAGE_PIN_ID && !this.m_isPinAwaited) active.goToNextPage();
    });
  }

  /** Who signs out in one tab, or lets somebody else sign in there, is signed out in all of them. */
  private followOwner(): void {
    const { app } = appDomain;
    if (app.getUser().getUserLoader().getIsForgotten())
      app.changeUser({ keepPin: true, keepUserCache: true });
  }

  /**
   * Until the right PIN is there, only pages open that need none. The PIN page demands it anew, unless its user wants to
   * change it, and may turn back.
   */
  private admit(page: PinPage): boolean {
    const isPinPage = page.getId() === PinLock.PAGE_PIN_ID;
    if (isPinPage && page.getMode?.() !== 'MODE_CHANGE') this.m_isPinAwaited = true;
    return isPinPage || !this.m_isPinAwaited || PinLock.PIN_EXCEPT_PAGES.includes(page.getId());
  }

  private onPageOpened(page: IPage, from?: IPage): void {
    this.m_openedPage = page;
    const isLocking = this.m_$cover[0].isConnected;
    if (isLocking) after(FADE_TIME, () => this.m_$cover.remove());
    if (page.getId() === PinLock.PAGE_PIN_ID) {
      // A tap just before the lock may have asked for more.
      if (isLocking) this.dialogs.hide();
      return;
    }
    const isUnlocked = !PinLock.PIN_EXCEPT_PAGES.includes(page.getId());
    const isFromPin = from?.getId() === PinLock.PAGE_PIN_ID;
    // One that was opened by a PIN stays behind it.
    if (!isUnlocked && !isFromPin) this.m_isPinAwaited = true;
    this.dialogs.follow(page, isFromPin ? undefined : from, isUnlocked);
  }
}
