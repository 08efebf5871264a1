import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { NewPasswordControl } from '#core/ui/common/more/NewPasswordControl';
import type { TextInput } from '#core/ui/common/TextInput';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import { LoginValidator } from '#core/validators/LoginValidator';

/** The fields for a login and a new password, which change together, with the button that saves valid ones. */
export class CabinetLoginEditorControl extends NewPasswordControl {
  static {
    Classes.createClass(CabinetLoginEditorControl, 'core.ui.CabinetLoginEditorControl');
  }

  override onCreated(): void {
    super.onCreated();
    this.getField().on(ValidatorEvent.VALIDATE, () => this.validate());
    this.getField().setValidator(new LoginValidator());
  }

  /** What was typed, to be saved. */
  getLogin(): string {
    return this.getField().getText();
  }

  fill(): void {
    this.getField().setText(appDomain.app.getUser().getLogin());
    this.validate();
  }

  override doValidate(): boolean {
    const isValid = super.doValidate() && this.getField().getIsValid();
    this.ui('saveButton')!.setDisabled(!isValid);
    return isValid;
  }

  private getField(): TextInput {
    return this.ui<TextInput>('loginInput')!;
  }
}

export type ICabinetLoginEditorControl = CabinetLoginEditorControl;
