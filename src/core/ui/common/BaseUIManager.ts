import $ from 'jquery';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { loadModule } from '#core/system/loadModule';
import { bindable } from '#core/utils/bindable';
import { format } from '#core/utils/format';
import { UrlUtils } from '#core/utils/UrlUtils';
import { after, cancel, type Timer } from '#platform/clock';
import * as dialogs from '#platform/dialogs';
import { onBackKey, onPause, onResume } from '#platform/lifecycle';
import { getWindowSize, onOrientationChange } from '#platform/screen';
import { hideSplash } from '#platform/splashScreen';
import type { BaseUIControl } from './BaseUIControl';
import { UIEvents } from './events/UIEvents';
import type { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import type { IUIManager } from './IUIManager';
import { PageMode } from './PageMode';
import { UIFactory } from './UIFactory';
import './tellStartFailed';

/** A PIN page may ask for the PIN or for a new one. */
export interface PinPage extends IPage {
  getMode?(): string | undefined;
  setMode?(mode: string): void;
}

const PIN_ENABLED_KEY = 'pinEnabled';

/** Milliseconds in which a page has surely faded in. */
const FADE_TIME = 200;

/** The device's dialogs show plain text. */
const toPlainText = (text: string): string => text.replace(/<br\s*\/?>/gi, '\n');

/**
 * Runs the screens: starts them when the templates and the application object are there, keeps the PIN
 * lock, shows messages and questions, and answers the back key and the turning of the phone.
 */
export abstract class BaseUIManager extends Observable implements IUIManager {
  static {
    Classes.createClass(BaseUIManager, 'core.ui.common.BaseUIManager');
  }

  static readonly PAGE_FULL_MODE_MIN_WIDTH: number = 1000;
  static readonly PAGE_CONTAINER_SELECTOR: string = '[data-i-page-container]';
  static readonly PAGE_PIN_ID: string = 'pinPage';
  /** The pages on which nobody is asked for a PIN. */
  static readonly PIN_EXCEPT_PAGES: readonly string[] = ['loginPage', 'newPinPage', 'rpSetPasswordPage'];

  static {
    Consts.copyTo(BaseUIManager);
  }

  protected readonly m_dfdCreated = new Deferred<[this], []>();
  protected m_pinEnabled = false;
  protected m_pinHideRequired = false;
  protected m_pinEnableTimer?: Timer = undefined;
  protected m_pageModeEnabled = false;
  protected isErrorDisplayed = true;
  protected m_pageContainer?: IPageContainer = undefined;
  protected m_allControls: BaseUIControl[] = [];

  /** The PIN page was asked for, and the right PIN was not entered since. */
  private m_isPinAwaited = false;
  private m_isAway = false;
  /** Hides the screen until the PIN page stands. */
  private m_$cover = $('<div class="halvern-Cover">');
  /** They stood on the screen when it was locked. */
  private m_questions: dialogs.Question[] = [];

  construct(): void {
    bindable(this as BaseUIManager, 'alertHttpError');
    this.loadSkins()
      .done(() => this.init())
      .fail(() => appDomain.tellStartFailed());
  }

  loadSkins(): Outcome<[], []> {
    const loaded = new Deferred<[], []>();
    loadModule(
      'skins',
      'src/products/corvane/skins',
      () => loaded.resolve(),
      () => loaded.reject(),
    );
    return loaded.promise();
  }

  /** The templates are there. */
  init(): void {
    UIFactory.prepareUI($(document.body)).on('dragstart', (event) => event.preventDefault());
    appDomain.app
      .on(ApplicationEvent.UPDATE_BEGIN, () => this.onUpdateBegin())
      .on(ApplicationEvent.UPDATE_END, () => this.onUpdateEnd())
      .on(ApplicationEvent.APP_CHANGE_USER, () => this.onChangeUser())
      .checkCreated()
      .done(() => this.onAppCreated());
  }

  /** The application object is there too. Whoever derives from this calls `setCreated` when he is ready. */
  onAppCreated(): void {
    onPause(() => this.onWindowDeactivate());
    onResume(() => this.onWindowActivate());
    onOrientationChange(() => this.onResize());
  }

  setCreated(): void {
    this.onCreated();
    this.m_dfdCreated.resolve(this);
  }

  checkCreated(): Outcome<[this], []> {
    return this.m_dfdCreated.promise();
  }

  onCreated(): void {
    this.m_allControls = UIFactory.createControls($(document.body), this);
    onBackKey(() => this.onBackKeyDown());
    this.onResize();
    const pages = this.findPageContainer();
    pages?.setCBPrePageChangeValidate((from, to) => this.onPrePageChange(from, to));
    pages?.setCBPageGuard((page) => this.isPageOpen(page));
    pages?.addCBPageChange((page) => this.onPageOpened(page));
    const pins = appDomain.app.getPinManager();
    WatchHelper.addWatch('validate', pins, ({ ret }) => {
      if (ret) this.m_isPinAwaited = false;
    });
    WatchHelper.addWatch('setPin', pins, ({ args: [pin] }) => {
      if (pin) this.m_isPinAwaited = false;
    });
    after(1000, hideSplash);
  }

  setParams(params: object): void {
    Classes.addMembers(this, params);
  }

  findPageContainer($element?: JQuery): IPageContainer | undefined {
    const selector = BaseUIManager.PAGE_CONTAINER_SELECTOR;
    const $around = $element?.parent().closest(selector);
    this.m_pageContainer ??= ($around?.length ? $around : $(selector)).iui<BaseUIControl & IPageContainer>();
    return this.m_pageContainer;
  }

  /** The page flow: answers the page to go to. */
  onPrePageChange(_from: IPage | undefined, to: IPage | undefined): IPage | undefined {
    return to;
  }

  onChangeUser(): void {}

  updateControls(): void {
    this.updateAllControls(this.m_allControls);
  }

  updateAllControls(controls: BaseUIControl[]): void {
    for (const control of controls) {
      control.updateControl();
      this.updateAllControls(control.getControls());
    }
  }

  getPinEnabled(): boolean {
    return this.m_pinEnabled;
  }

  getIsPinPage(page: IPage): boolean {
    return page.getId() === BaseUIManager.PAGE_PIN_ID;
  }

  enablePin(delay = 0): void {
    if (appDomain.app.getLocalStorage().getItem(PIN_ENABLED_KEY) === 'false') return;
    cancel(this.m_pinEnableTimer);
    this.m_pinEnableTimer = delay ? after(delay, () => this.enablePin()) : undefined;
    if (delay) return;
    this.m_pinEnabled = true;
    // Whoever is away longer than he was allowed to be finds the lock when he comes back.
    if (this.m_isAway) this.showPin();
  }

  disablePin(delay = 0): void {
    const isReturning = this.m_pinEnableTimer !== undefined;
    if (!this.m_pinEnabled && !isReturning) return;
    cancel(this.m_pinEnableTimer);
    this.m_pinEnabled = false;
    this.m_pinEnableTimer = delay ? after(delay, () => this.enablePin()) : undefined;
  }

  enablePinPermanently(): void {
    appDomain.app.getLocalStorage().setItem(PIN_ENABLED_KEY, true);
    this.m_pinEnabled = true;
  }

  disablePinPermanently(): void {
    appDomain.app.getLocalStorage().setItem(PIN_ENABLED_KEY, false);
    this.m_pinEnabled = false;
  }

  /** Puts the PIN page in front, where the lock applies. */
  showPin(): void {
    const pages = this.findPageContainer();
    const active = pages?.getActivePage();
    const pinPage: PinPage | undefined = pages?.getPage(BaseUIManager.PAGE_PIN_ID);
    if (!this.m_pinEnabled || this.m_pinHideRequired || !pages || !active || !pinPage) return;
    if (BaseUIManager.PIN_EXCEPT_PAGES.includes(active.getId())) return;
    const isSettingPin = pinPage === active && this.m_isPinAwaited && pinPage.getMode?.() === 'MODE_NEW';
    // Also drops what was typed, before a tap that is on its way could make it the PIN.
    pinPage.setMode?.('MODE_INPUT');
    if (isSettingPin) {
      appDomain.app.changeUser();
      return;
    }
    if (pinPage !== active) {
      pinPage.setNextPageId(active.getId());
      this.coverScreen();
    }
    pages.setActivePage(pinPage);
  }

  hidePinPage(waitTime = 0): void {
    this.m_pinHideRequired = true;
    after(waitTime, () => {
      this.m_pinHideRequired = false;
      const active = this.findPageContainer()?.getActivePage();
      if (active && this.getIsPinPage(active) && !this.m_isPinAwaited) active.goToNextPage();
    });
  }

  alert(message: string, title = ''): Outcome<[], []> {
    const closed = new Deferred<[], []>();
    dialogs.alert(toPlainText(message), title, Strings.get('OK'), () => after(100, () => closed.resolve()));
    return closed.promise();
  }

  confirm(
    message: string,
    title = '',
    buttons: readonly string[] = [Strings.get('YES'), Strings.get('NO')],
  ): Outcome<[index?: number], []> {
    const answered = new Deferred<[index?: number], []>();
    const settle = (index: number) => {
      if (buttons.length > 2) answered.resolve(index);
      else if (index === 1) answered.resolve();
      else answered.reject();
    };
    dialogs.confirm(toPlainText(message), title, buttons, (index) => after(100, () => settle(index)));
    return answered.promise();
  }

  alertHttpError(
    _response?: unknown,
    kind?: string | number,
    _code?: string | number,
    _message?: string,
    _reply?: unknown,
    defaultText?: string,
  ): void {
    this.startNotificationTimeout();
    if (!this.isErrorDisplayed) return;
    this.isErrorDisplayed = false;
    const isConnection = kind === 'httpError';
    const other: string = defaultText || Strings.get('ERROR_MESSAGE');
    this.alert(isConnection ? Strings.get('INTERNET_ERROR') : other, Strings.get('ERROR'));
  }

  /** Some time after any of a row of errors the next one is told again. */
  startNotificationTimeout(): void {
    after(5000, () => {
      this.isErrorDisplayed = true;
    });
  }

  abstract changeUser(options?: UserChangeOptions): void;

  abstract reEnterUser(): void;

  exitApp(): void {
    const { app } = appDomain;
    const question = format(Strings.get('EXIT_CONFIRM'), { login: app.getUser().getLogin() });
    this.confirm(question, Strings.get('ATTENTION')).done(() => {
      app.exit();
      // A browser keeps the page that its user has opened; nobody else shall go on with it.
      this.showPin();
    });
  }

  onBackKeyDown(): false {
    if (!this.handleBackButton()) UrlUtils.historyBack();
    return false;
  }

  /** Answers whether the back key has done its work already. */
  handleBackButton(): boolean {
    return false;
  }

  /** Whether there is no way back from a page but out of the application. */
  getBackActionExit(page?: IPage): boolean {
    return ['mainMenuPage', 'pinPage', 'newPinPage', 'loginPage'].includes(page?.getId() ?? '');
  }

  onWindowDeactivate(): void {
    this.m_isAway = true;
    this.showPin();
  }

  /** What fell due while the phone slept runs first. */
  onWindowActivate(): void {
    after(100, () => {
      this.m_isAway = false;
    });
  }

  onResize(): void {
    if (this.m_pageModeEnabled) this.updatePageMode();
    after(1000, () => this.doResize());
  }

  /** Lays the pages out for the window as it is now. */
  doResize(): void {
    this.trigger(UIEvents.DO_RESIZE);
  }

  changePageMode(pageMode: PageMode, page?: IPage): void {
    this.doChangePageMode(pageMode, page);
    this.trigger('pageModeChanged', pageMode);
  }

  doChangePageMode(_pageMode: PageMode, _page?: IPage): void {}

  onUpdateBegin(): void {
    this.findPageContainer()?.getActivePage()?.showSpinner();
  }

  onUpdateEnd(): void {
    this.findPageContainer()?.getActivePage()?.hideSpinner();
  }

  private updatePageMode(): void {
    const pages = this.findPageContainer();
    const isWide = getWindowSize().width >= BaseUIManager.PAGE_FULL_MODE_MIN_WIDTH;
    const pageMode = isWide ? PageMode.FULL : PageMode.COMPACT;
    if (!pages?.setPageMode || pages.getPageMode?.() === pageMode) return;
    const page = pages.getActivePage();
    pages.setPageMode(pageMode);
    this.changePageMode(pageMode, page);
  }

  /** From the moment the PIN page is asked for until the right PIN is there, only pages that need none open. */
  private isPageOpen(page: IPage): boolean {
    if (this.getIsPinPage(page)) this.m_isPinAwaited = true;
    else if (this.m_isPinAwaited) return BaseUIManager.PIN_EXCEPT_PAGES.includes(page.getId());
    return true;
  }

  /** Before the phone takes its picture of the application, and before anybody can look at the page. */
  private coverScreen(): void {
    this.m_$cover.appendTo(document.body);
    // An open question would stay above the PIN page, for anybody to answer.
    this.m_questions.push(...dialogs.takeAway());
  }

  private onPageOpened(page: IPage): void {
    if (this.m_$cover[0].isConnected) after(FADE_TIME, () => this.m_$cover.remove());
    if (this.getIsPinPage(page)) return;
    const isUnlocked = !BaseUIManager.PIN_EXCEPT_PAGES.includes(page.getId());
    for (const question of this.m_questions.splice(0)) {
      if (isUnlocked) dialogs.ask(question);
      else question.onAnswer(0);
    }
  }
}
