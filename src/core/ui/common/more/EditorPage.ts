import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import { after } from '#platform/clock';

type Save = Outcome<unknown[], RequestFailure>;

/** Milliseconds until all servers know what one of them has accepted. */
export const SPREADING_TIME = 4000;

/**
 * A page with a "saveButton", which rests while a save runs. A save is followed to its end wherever its user
 * goes, but only who has stayed is led on.
 */
export abstract class EditorPage extends Page {
  static {
    Classes.createClass(EditorPage, 'core.ui.common.EditorPage');
  }

  protected readonly m_spreadingTime: number = SPREADING_TIME;
  /** The save for whose end the user waits on this page. */
  private m_save?: Save = undefined;

  override onCreated(): void {
    super.onCreated();
    this.ui('backButton')!.on('vclick', () => this.findPageContainer()?.back());
    this.ui('saveButton')!.on('vclick', () => this.onSaveButtonClick());
  }

  override doDeactivate(): void {
    this.endSave();
  }

  protected abstract onSaveButtonClick(): void;

  /** Leads back once the save was successful, and tells so where there are words for it. */
  protected returnAfter(save: Save, messageId?: string): void {
    this.followSave(save, () => {
      if (messageId) appDomain.app.getUIManager().alert(Strings.get(messageId), Strings.get('ATTENTION'));
      if (this.endSave(save)) this.findPageContainer()?.backFrom(this);
    });
  }

  /** Whoever is told of the success calls `endSave`. */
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

  /** Ends the wait for a save. Answers whether its user was still waiting here. */
  protected endSave(save = this.m_save): boolean {
    if (!save || save !== this.m_save) return false;
    this.m_save = undefined;
    this.hideSpinner();
    this.setResting(false);
    return true;
  }

  protected setResting(isResting: boolean): void {
    this.jq('saveButton').prop('inert', isResting);
  }
}
