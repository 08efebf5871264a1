import { type Outcome, resolved } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { IValidatable } from '#core/ui/common/IValidatable';
import { Page } from '#core/ui/common/Page';
import { Wait } from '#core/ui/common/Wait';

/** What the server means by its codes. */
const MESSAGES = new Map([
  [500211, 'USER_NOT_FOUND'],
  [500212, 'CONTACT_WITH_YOUR_TCP'],
  [600101, 'RESTORING_PASSWORD_LIMIT_REACHED'],
  [600102, 'WRONG_VALIDATION_KEY'],
]);

/** A step on the way to a new password: something to type, and a button that sends it once it is valid. */
export abstract class RestorePage extends BaseValidatable(Page) {
  static {
    Classes.createClass(RestorePage, 'core.ui.restore_password.RestorePage');
  }

  /** What was sent, while its user waits here for the answer. */
  private readonly m_wait = new Wait(this, '#enterButton');

  override onCreated(): void {
    super.onCreated();
    this.ui('enterButton')!.on('vclick', () => {
      if (!this.m_wait.getIsOn()) this.onEnterButtonClick();
    });
    const form = this.getForm();
    form.on('input change', () => this.validate());
    form.on('keydown', ({ key, target }) => {
      if (key === 'Enter' && target instanceof HTMLInputElement) this.jq('enterButton')[0].click();
    });
  }

  override doActivate(): Outcome {
    this.validate();
    return resolved();
  }

  override doValidate(): boolean {
    const isValid = this.getForm().getIsValid(true);
    this.ui('enterButton')!.setDisabled(!isValid);
    return isValid;
  }

  /** What is typed here. */
  protected abstract getForm(): BaseUIControl & IValidatable;

  protected abstract onEnterButtonClick(): void;

  /** Waits for an answer. Who has left the page hears nothing of it. */
  protected follow<Reply>(
    request: Outcome<[Reply, ...unknown[]], RequestFailure>,
    onDone: (reply: Reply) => void,
  ): void {
    this.whenHere(request, this.m_wait)
      .done((reply) => onDone(reply))
      .fail((...failure) => tellFailure(failure));
  }
}

function tellFailure([response, kind, code, message, reply]: RequestFailure): void {
  // The server selector has no code for it when it reaches nobody.
  const isOffline = kind === -1 && code === undefined;
  const text = Strings.get(MESSAGES.get(Number(code)) ?? '');
  appDomain.app
    .getUIManager()
    .alertHttpError(response, isOffline ? 'httpError' : kind, code, message, reply, text);
}
