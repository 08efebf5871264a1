import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import { after } from '#platform/clock';

type Save = Outcome<unknown[], RequestFailure>;

/** Milliseconds until all servers know what one of them has accepted. */
export const SPREADING_TIME = 4000;

/**
 * A page with a "saveButton", which rests while a save runs. A save is followed to its end wherever its user
 * goes, but only who has stayed is led on. Who has to enter his PIN meanwhile has stayed.
 */
export abstract class EditorPage extends Page {
  static {
    Classes.createClass(EditorPage, 'core.ui.common.EditorPage');
  }

  protected readonly m_spreadingTime: number = SPREADING_TIME;
  /** The save for whose end the user waits on this page. */
  private m_save?: Save = undefined;
  /** Where it has led, while its user is not here to go there. */
  private m_goOn?: () => void = undefined;

  override onCreated(): void {
    super.onCreated();
    this.ui('saveButton')!.on('vclick', () => this.onSaveButtonClick());
  }

  override doActivate(move: PageMove): Outcome {
    if (!this.isReturn(move)) this.endSave();
    return super.doActivate(move);
  }

  override postPageTransition(): void {
    this.goOn();
  }

  override forgetUser(): void {
    this.endSave();
  }

  /** Whether the user goes on with what he has left, and still waits for its save. */
  protected isReturn(move: PageMove): boolean {
    return this.isAfterLock(move);
  }

  protected abstract onSaveButtonClick(): void;

  /** Leads back once the save was successful, and tells so where there are words for it. */
  protected returnAfter(save: Save, messageId?: string): void {
    this.followSave(save, () => {
      if (messageId) appDomain.app.getUIManager().alert(Strings.get(messageId), Strings.get('ATTENTION'));
      this.leadOn(save, () => this.findPageContainer()?.backFrom(this));
    });
  }

  /** Whoever is told of the success calls `leadOn`. */
  protected followSave(save: Save, onSaved: () => void): void {
    const { app } = appDomain;
    const user = app.getUser();
    const isSame = () => user === app.getUser();
    this.m_save = save;
    this.showSpinner();
    this.setResting(true);
    save
      .done(() => after(this.m_spreadingTime, () => isSame() && onSaved()))
      .fail(() => {
        this.endSave(save);
        if (isSame()) app.getUIManager().alert(Strings.get('ERROR_MESSAGE'), Strings.get('ERROR'));
      });
  }

  /** Leads on whoever waits for this save: at once or, from the PIN page, when he is back. */
  protected leadOn(save: Save, goOn: () => void): void {
    if (save !== this.m_save) return;
    this.m_goOn = goOn;
    this.goOn();
  }

  private goOn(): void {
    const goOn = this.m_goOn;
    if (!goOn || this.findPageContainer()?.getActivePage() !== this) return;
    this.endSave();
    goOn();
  }

  protected isWaiting(): boolean {
    return this.m_save !== undefined;
  }

  /** Ends the wait for a save, unless it is for a later one. */
  protected endSave(save = this.m_save): void {
    if (!save || save !== this.m_save) return;
    this.m_save = undefined;
    this.m_goOn = undefined;
    this.hideSpinner();
    this.setResting(false);
  }

  protected setResting(isResting: boolean): void {
    this.jq('saveButton').prop('inert', isResting);
  }
}
