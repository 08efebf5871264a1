import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { showPassword } from '#core/ui/common/showPassword';
import type { TextInput } from '#core/ui/common/TextInput';
import { PasswordValidator } from '#core/validators/PasswordValidator';

const FIELDS = ['passwordInput', 'passwordInputRepeat'];

/** Holds the two fields in which a new password is typed, and is valid when it can be taken. Eyes are welcome. */
export abstract class NewPasswordControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(NewPasswordControl, 'core.ui.common.NewPasswordControl');
  }

  protected override m_isValid = false;
  private readonly m_rule = new PasswordValidator();

  override onCreated(): void {
    super.onCreated();
    for (const field of this.getPasswordFields()) {
      field.on('input', () => this.validate());
      const $eye = this.getEye(field);
      $eye.on('vclick', () => showPassword(field.get$Dom(), $eye, field.getInput().type === 'password'));
      // Both are called the same, so each is also told by its field.
      $eye[0].ariaDescribedByElements = field.get$Dom().siblings('label').get();
    }
  }

  /** What was typed first. */
  getPassword(): string {
    return this.getPasswordFields()[0].getText();
  }

  /** Whoever opens the page later finds nothing of what was typed. */
  clearPasswords(): void {
    for (const field of this.getPasswordFields()) {
      field.setText('');
      showPassword(field.get$Dom(), this.getEye(field), false);
    }
    this.validate();
  }

  override doValidate(): boolean {
    const fields = this.getPasswordFields();
    const typed = fields.map((field) => field.getText()).filter(Boolean);
    const user = appDomain.app.getUser();
    // One that was refused is not the present one: somebody may well choose what he believed it to be.
    const current = user.getSessionId() && user.getPass();
    const isRight = typed.every(
      (text) => text === typed[0] && text !== current && this.m_rule.validate(text),
    );
    for (const field of fields) field.setIsValid(isRight, false);
    // That the two differ is no fault of the first one.
    const isKept = !this.getPassword() || this.m_rule.validate(this.getPassword());
    fields[0].get$Dom().nextAll('.halvern-Field-Hint').toggleClass('halvern-Field-Hint-Kept', isKept);
    return isRight && typed.length === fields.length;
  }

  private getPasswordFields(): TextInput[] {
    return FIELDS.map((id) => this.ui<TextInput>(id)!);
  }

  private getEye(field: TextInput): JQuery {
    return this.jq(`${field.getId()}Eye`);
  }
}
