import { ApplicationEvent } from '#core/application/IApplication';
import { type Outcome, resolved } from '#core/base/Deferred';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { tellBroken } from '#core/ui/common/attempt';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import { Page } from '#core/ui/common/Page';
import { Wait } from '#core/ui/common/Wait';
import { PinControl, type PinMode } from '#core/ui/sign_in/PinControl';

/** Where a user enters his PIN after the sign-in and after a pause, sets his first one, or changes it. */
export class Pin extends Page {
  static {
    Classes.createClass(Pin, 'products.corvane.ui.Pin');
  }

  protected override m_isPushInHistory = false;

  override construct(options?: ControlOptions): void {
    appDomain.app.on(ApplicationEvent.APP_CHANGE_USER, () => this.onUserChanged());
    this.onUserChanged();
    super.construct(options);
  }

  override onCreated(): void {
    super.onCreated();
    const pad = this.getPad();
    pad.setMode(PinControl.MODE_INPUT);
    pad
      .on(UIEvents.PIN_ENTERED, (_, success: boolean) => this.onPinEntered(success))
      .on(UIEvents.NEW_PIN_ENTERED, () => this.goOn());
    WatchHelper.addWatch('getState', pad, () => this.invalidateState());
    this.invalidateMode();
  }

  /** Whoever has opened it himself may leave his PIN as it is. */
  override getIsBackAllow(): boolean {
    return this.getMode() === PinControl.MODE_CHANGE;
  }

  protected override onBackButtonClick(): void {
    this.goToNextPage();
  }

  override doActivate({ prevPage }: PageMove): Outcome {
    this.getPad().invalidateMode();
    // The page to which he was on his way does not open.
    if (this.getVisible() && prevPage && prevPage !== this) this.onRefused();
    return resolved();
  }

  /** What the page behind it was about has gone meanwhile, or it is broken. */
  private onRefused(): void {
    if (this.getNextPageId() !== 'trackerChooserPage') {
      this.setNextPageId('trackerChooserPage');
      this.leadOn();
      return;
    }
    // No other does. Who has just set his PIN finds the button to sign out here, too.
    this.setMode(PinControl.MODE_INPUT);
    appDomain.app.getUIManager().showPin();
    tellBroken();
  }

  private leadOn(): void {
    if (!this.goToNextPage()) this.onRefused();
  }

  getMode(): PinMode {
    return this.getPad().getMode();
  }

  setMode(mode: PinMode): void {
    this.getPad().setMode(mode);
    this.invalidateMode();
  }

  onUserChanged(): void {
    this.setNextPageId('trackerChooserPage');
  }

  onPinEntered(success: boolean): void {
    if (!success) return;
    const { app } = appDomain;
    if (!app.getUser().getSessionIsExpired()) {
      this.goOn();
      return;
    }
    // Who has no connection stays here, and enters his PIN once more: nothing else may lead on later.
    this.getPad().invalidateMode();
    const uiManager = app.getUIManager();
    uiManager.reEnterUser().fail(() => uiManager.showPin());
  }

  /** Whoever only enters his PIN goes on where he was. */
  invalidateMode(): void {
    const mode = this.getMode();
    if (mode === PinControl.MODE_NEW) this.setNextPageId('trackerChooserPage');
    if (mode === PinControl.MODE_CHANGE) this.setNextPageId('optionsPage');
    this.invalidateState();
  }

  invalidateState(): void {
    const state = this.getPad().getState();
    if (!state) return;
    const isEntering = state === PinControl.STATE_INPUT;
    const header = this.ui<Label>('header')!;
    const title = Strings.get(isEntering ? 'PIN_ENTER' : 'PIN_NEW');
    const isNext = this.getVisible() && header.getText() !== title;
    header.setText(title);
    // Who does not see the heading hears that other digits are asked for now.
    if (isNext) this.focus();
    this.ui('backButton')!.setVisible(this.getIsBackAllow());
    this.ui('changeUserButton')?.setVisible(isEntering && this.getMode() === PinControl.MODE_INPUT);
  }

  /** Who was quick waits for the pages behind the entrance; the sign-in page tells if they can't be had. */
  private goOn(): void {
    new Wait(this).follow(appDomain.app.getUIManager().loadPages()).done(() => {
      // Who was locked out meanwhile enters his PIN first.
      if (this.isSeen() && !this.getPad().getState()) this.leadOn();
    });
  }

  private getPad(): PinControl {
    return this.ui<PinControl>('pinControl')!;
  }
}

export type IPin = Pin;
