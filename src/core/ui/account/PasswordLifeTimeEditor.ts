import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import type { PasswordLifeTimeEditorControl } from './PasswordLifeTimeEditorControl';

/** The screen on which the user says how often positions are stored, and how long his data and password live. */
export class PasswordLifeTimeEditor extends EditorPage<PasswordLifeTimeEditorControl> {
  static {
    Classes.createClass(PasswordLifeTimeEditor, 'core.ui.PasswordLifeTimeEditor');
  }

  protected override beginVisit(): void {
    this.getControl().fill();
  }

  protected override onSaveButtonClick(): void {
    const { app } = appDomain;
    const manager = app.getPasswordLifeTimeManager();
    const settings = this.getControl().getPrivacySettingsData();
    if (!settings) return;
    const question = Strings.get('DATALIFETIME_CHANGE_WARNING', settings);
    app
      .getUIManager()
      .confirm(question, Strings.get('CONFIRM'))
      .done(() => {
        // Another user may have signed in before he answered.
        if (manager === app.getPasswordLifeTimeManager())
          this.returnAfter(manager.updatePrivacySettings(settings));
      });
  }
}
