import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { whileWanted } from '#core/net/whileWanted';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import { pause } from '#core/utils/pause';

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
  private m_save?: Save;

  override onCreated(): void {
    super.onCreated();
    this.ui('saveButton')!.on('vclick', () => this.onSaveButtonClick());
  }

  override doActivate(move: PageMove): Outcome {
    if (!this.isReturn(move)) this.endSave();
    return super.doActivate(move);
  }

  /** Who comes back through the history while it is saved waits on. */
  protected override isReturn(move: PageMove): boolean {
    return super.isReturn(move) || (this.isWaiting() && move.history === true);
  }

  protected abstract onSaveButtonClick(): void;

  /** Leads back once the save was successful, and tells so where there are words for it. */
  protected returnAfter(save: Save, messageId?: string): void {
    const saved = this.followSave(save);
    if (messageId)
      saved.done(() => appDomain.app.getUIManager().alert(Strings.get(messageId), Strings.get('ATTENTION')));
    this.leadOn(saved, () => this.findPageContainer()?.backFrom(this));
  }

  /** Resolved when all servers know of it. Whoever has signed out by then hears nothing. */
  protected followSave(save: Save): Save {
    const { app } = appDomain;
    const user = app.getUser();
    const isSame = () => user === app.getUser();
    this.m_save = save;
    this.showSpinner();
    this.setResting(true);
    save.fail(() => {
      this.endSave(save);
      if (isSame()) app.getUIManager().alert(Strings.get('ERROR_MESSAGE'), Strings.get('ERROR'));
    });
    return whileWanted(
      save.then(() => pause(this.m_spreadingTime)),
      isSame,
    );
  }

  /** Leads on whoever still waits for the present save when this has come to its end. */
  protected leadOn(end: Save, goOn: () => void): void {
    const save = this.m_save;
    this.whenHere(end).done(() => {
      if (this.endSave(save)) goOn();
    });
  }

  protected isWaiting(): boolean {
    return this.m_save !== undefined;
  }

  /** Ends the wait for a save. Answers whether this one was still awaited, and not a later one. */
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
