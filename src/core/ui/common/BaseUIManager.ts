import $ from 'jquery';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import { isCancelled } from '#core/net/cancelled';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { UrlUtils } from '#core/utils/UrlUtils';
import { after } from '#platform/clock';
import * as dialogs from '#platform/dialogs';
import { onBackKey, onPause, onResume } from '#platform/lifecycle';
import { getWindowSize, onOrientationChange } from '#platform/screen';
import { hideSplash } from '#platform/splashScreen';
import type { BaseUIControl } from './BaseUIControl';
import { UIEvents } from './events/UIEvents';
import { explainFailure } from './explainFailure';
import { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import type { IPopupWindow } from './IPopupWindow';
import type { IUIManager } from './IUIManager';
import { LaterPages } from './LaterPages';
import { PageMode } from './PageMode';
import { PinLock } from './PinLock';
import { UIFactory } from './UIFactory';
import './tellStartFailed';

/** The device's dialogs show plain text. */
const toPlainText = (text: string): string => text.replace(/<br\s*\/?>/gi, '\n');

/**
 * Runs the screens: starts them when the application object is there, shows
 * messages and questions, and answers the back key and the turning of the phone.
 */
export abstract class BaseUIManager extends Observable implements IUIManager {
  static {
    Classes.createClass(BaseUIManager, 'core.ui.common.BaseUIManager');
  }

  static readonly PAGE_FULL_MODE_MIN_WIDTH: number = 1000;
  static readonly PAGE_CONTAINER_SELECTOR: string = '[data-i-page-container]';
  static {
    Consts.copyTo(BaseUIManager);
  }

  protected readonly m_dfdCreated = new Deferred<[this], []>();
  protected m_pageModeEnabled = false;
  /** Whether the next error is told: those that follow one at once are not. */
  protected isErrorDisplayed = true;
  protected m_pinLock?: PinLock;
  private readonly m_laterPages = new LaterPages(this, (control) => this.onPageBuilt(control));
  protected m_pageContainer?: IPageContainer;
  protected m_allControls: BaseUIControl[] = [];

  construct(): void {
    this.init();
  }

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
    pages?.setCBPageBuild((pageId) => this.m_laterPages.buildPage(pageId));
    if (pages) this.m_pinLock = new PinLock(pages);
    $(document.body).on('vclick', ({ target }) => this.onTap(target));
    after(1000, hideSplash);
    // Nothing of it shall keep the first page waiting.
    const onFirstPage = () => {
      pages?.removeCBPageChange(onFirstPage);
      this.loadPages();
    };
    pages?.addCBPageChange(onFirstPage);
  }

  loadPages(): Outcome<[], []> {
    return this.m_laterPages.load();
  }

  renewPages(): void {
    this.m_laterPages.renew();
  }

  protected onPageBuilt(control: BaseUIControl): void {
    // A page is one of its container's controls.
    if (!Classes.is(control, IPage)) this.m_allControls.push(control);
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
    return this.m_pinLock?.getIsEnabled() ?? false;
  }

  enablePin(delay?: number): void {
    this.m_pinLock?.enable(delay);
  }

  disablePin(delay?: number): void {
    this.m_pinLock?.disable(delay);
  }

  enablePinPermanently(): void {
    this.m_pinLock?.setPermanently(true);
  }

  disablePinPermanently(): void {
    this.m_pinLock?.setPermanently(false);
  }

  showPin(): void {
    this.m_pinLock?.show();
  }

  hidePinPage(waitTime?: number): void {
    this.m_pinLock?.hide(waitTime);
  }

  alert(message: string, title = ''): Outcome<[], []> {
    const popup = this.findPopupWindow();
    if (popup) return popup.showAlert(title, toPlainText(message), Strings.get('OK'));
    const closed = new Deferred<[], []>();
    dialogs.alert(toPlainText(message), title, Strings.get('OK'), () =>
      this.afterDialog(() => closed.resolve()),
    );
    return closed.promise();
  }

  confirm(
    message: string,
    title = '',
    buttons: readonly string[] = [Strings.get('YES'), Strings.get('NO')],
  ): Outcome<[index?: number], []> {
    const [okText, noText, ...others] = buttons;
    const popup = others.length ? undefined : this.findPopupWindow();
    if (popup) {
      return popup.showPrompt(title, toPlainText(message), [noText, okText]).always(() => {
        this.isErrorDisplayed = true;
      });
    }
    const answered = new Deferred<[index?: number], []>();
    const settle = (index: number) => {
      this.isErrorDisplayed = true;
      if (buttons.length > 2) answered.resolve(index);
      else if (index === 1) answered.resolve();
      else answered.reject();
    };
    dialogs.confirm(toPlainText(message), title, buttons, (index) => this.afterDialog(() => settle(index)));
    return answered.promise();
  }

  /** A product may have a window of its own in place of the phone's dialogs. It has two buttons. */
  private findPopupWindow(): IPopupWindow | undefined {
    return consts.CUSTOM_ALERTS ? $('#popupWindow').iui<BaseUIControl & IPopupWindow>() : undefined;
  }

  /** The keyboard goes on in the page when what had the focus is gone. */
  private afterDialog(job: () => void): void {
    after(100, () => {
      job();
      if (document.activeElement !== document.body) return;
      // A message of the service may have come behind the dialog.
      const [message] = $('[aria-modal]:visible button').get();
      (message ?? this.findPageContainer()?.getActivePage())?.focus();
    });
  }

  readonly alertHttpError: IUIManager['alertHttpError'] = (
    _response,
    kind,
    code,
    _message,
    _reply,
    defaultText,
  ) => {
    if (isCancelled([undefined, kind as string, code])) return;
    this.startNotificationTimeout();
    if (!this.isErrorDisplayed) return;
    this.isErrorDisplayed = false;
    this.alert(explainFailure([undefined, kind], defaultText), Strings.get('ERROR'));
  };

  /** Some time after any of a row of errors the next one is told again. */
  startNotificationTimeout(): void {
    after(5000, () => {
      this.isErrorDisplayed = true;
    });
  }

  /** What fails after this, or after his answer to a question, is told to the user in any case. */
  private onTap(target: Element): void {
    // A message that he closes is no such tap.
    if (!target.closest('[role=alertdialog]')) this.isErrorDisplayed = true;
  }

  abstract changeUser(options?: UserChangeOptions): void;

  abstract reEnterUser(): Outcome<[], []>;

  exitApp(): void {
    const { app } = appDomain;
    const question = format(Strings.get('EXIT_CONFIRM'), { login: app.getUser().getLogin() });
    this.confirm(question, Strings.get('ATTENTION')).done(() => {
      app.exit();
      // A browser keeps the page that its user has opened; nobody else shall go on with it.
      this.enablePin();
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
    this.showPin();
  }

  onWindowActivate(): void {
    this.m_pinLock?.lockAgain();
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
}
