import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { TextInput } from '#core/ui/common/TextInput';
import { tellReason } from '#core/ui/common/tellFailure';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';

/** Asks the service to restore the password of a login. */
export class RestorePasswordControl extends BaseUIControl {
  static {
    Classes.createClass(RestorePasswordControl, 'core.ui.RestorePasswordControl');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('enterButton')!.on('vclick', () => this.restore(this.getField().getText().trim()));
    this.getField().on('keydown', ({ key }) => {
      if (key === 'Enter') this.jq('enterButton')[0].click();
    });
  }

  /** Answers that the request is on its way; its user learns the outcome, and is led back when it succeeds. */
  restore(login: string): true {
    const { app } = appDomain;
    this.jq('restoreInput').trigger('blur');
    new Wait(this)
      .follow(app.getUser().restorePasswordByLogin({ login }))
      .done(() => {
        tellUser('RESTORE_PASS_SUCCESS');
        const page = this.getParentPage();
        if (page) this.findPageContainer()?.backFrom(page);
      })
      .fail((...failure) => tellReason(failure));
    return true;
  }

  private getField(): TextInput {
    return this.ui<TextInput>('restoreInput')!;
  }
}

export type IRestorePasswordControl = RestorePasswordControl;
