import { askInSession } from '#core/net/askInSession';
import { urls } from '#core/net/urls';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { BaseTextField } from '#core/ui/common/BaseTextField';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { whileSignedIn } from '#core/user/whileSignedIn';

/** Here the user writes to the service, which then calls him or answers by e-mail. */
export class Support extends Page {
  static {
    Classes.createClass(Support, 'products.corvane.ui.Support');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('sendButton')!.on('vclick', () => this.send());
  }

  /** What he has written so far stays; his contact data are filled in anew. */
  protected override beginVisit(): void {
    const user = appDomain.app.getUser();
    const names = [user.getFirstName(), user.getMidName(), user.getLastName()];
    this.getField('nameInput').setText(names.join(' '));
    this.getField('phoneInput').setText(user.getMobilePhone() ?? '');
    this.getField('emailInput').setText(user.getEmail() ?? '');
  }

  private send(): void {
    const { app } = appDomain;
    const uiManager = app.getUIManager();
    const [name, phone, email, text] = ['nameInput', 'phoneInput', 'emailInput', 'msgInput'].map((id) =>
      this.getField(id).getText(),
    );
    const fields = {
      trackerprofileId: app.getTracker()?.getProfileId(),
      summary: `UserName: ${name}, Phone: ${phone}, Message: ${text}`,
      email,
    };
    const request = askInSession<{ supportrequestid: string }>(urls.SUPPORT_MESSAGES_URL, fields, {
      type: 'POST',
    });
    new Wait(this, '#sendButton')
      .follow(whileSignedIn(request))
      .done(({ supportrequestid }) =>
        uiManager.alert(Strings.get('TRACKER_SUPPORT_RESPONSE', supportrequestid), Strings.get('ATTENTION')),
      )
      .fail((...failure) => tellFailure(failure, { page: this }));
  }

  private getField(id: string): BaseTextField {
    return this.ui<BaseTextField>(id)!;
  }
}

export type ISupport = Support;
