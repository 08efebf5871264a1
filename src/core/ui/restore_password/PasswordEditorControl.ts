import { Classes } from '#core/system/Classes';
import { NewPasswordControl } from '#core/ui/common/more/NewPasswordControl';

/** The two fields for a new password, and nothing else. */
export class PasswordEditorControl extends NewPasswordControl {
  static {
    Classes.createClass(PasswordEditorControl, 'core.ui.PasswordEditorControl');
  }
}

export type IPasswordEditorControl = PasswordEditorControl;
