import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { whileSignedIn } from '#core/user/whileSignedIn';
import { pause } from '#core/utils/pause';
import { leadToMissing } from './leadToMissing';

type Save = Outcome<unknown[], RequestFailure>;

/**
 * A page with a "saveButton", which rests while a save runs. A save is followed to its end wherever its user
 * goes, but only who has stayed is led on.
 */
export abstract class EditorPage<C extends BaseUIControl = BaseUIControl> extends Page<C> {
  static {
    Classes.createClass(EditorPage, 'core.ui.common.EditorPage');
  }

  /** Milliseconds until all servers know what one of them has accepted. */
  static readonly SPREADING_TIME: number = 4000;

  protected readonly m_spreadingTime: number = EditorPage.SPREADING_TIME;
  /** For the end of a save. */
  protected readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    const save = this.ui('saveButton')!;
    save.on('vclick', () => this.onSaveButtonClick());
    leadToMissing(this, save);
  }

  /** Who comes back through the history while it is saved waits on. */
  protected override isReturn(move: PageMove): boolean {
    return super.isReturn(move) || (this.m_wait.getIsOn() && move.history === true);
  }

  protected abstract onSaveButtonClick(): void;

  /** Leads back once the save was successful, and tells so where there are words for it. */
  protected returnAfter(save: Save, messageId?: string): void {
    const saved = this.followSave(save);
    if (messageId) saved.done(() => tellUser(messageId));
    this.leadOn(saved, () => this.findPageContainer()?.backFrom(this));
  }

  /** Resolved when all servers know of it. Whoever has signed out by then hears nothing. */
  protected followSave(save: Save): Save {
    return whileSignedIn(save)
      .fail((...failure) => this.tellFailed(failure))
      .then(() => whileSignedIn(pause(this.m_spreadingTime)));
  }

  protected tellFailed(failure: RequestFailure): void {
    tellFailure(failure, { page: this });
  }

  /** Leads on whoever waits here until then. */
  protected leadOn(end: Save, goOn: () => void): void {
    this.whenHere(end, this.m_wait).done(goOn);
  }

  /** Nothing can be changed any more while it is saved. */
  override setWaiting(isWaiting: boolean): void {
    super.setWaiting(isWaiting);
    this.letRest('[data-class=Scroll], #saveButton', isWaiting);
  }
}
