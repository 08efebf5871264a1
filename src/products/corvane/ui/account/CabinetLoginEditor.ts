import { resolved } from '#core/base/Deferred';
import { isCancelled } from '#core/net/cancelled';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { CabinetLoginEditorControl } from '#core/ui/account/CabinetLoginEditorControl';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import { tellUser } from '#core/ui/common/tellUser';

/** The screen on which the user changes his login and password. Afterwards he is signed in with them. */
export class CabinetLoginEditor extends EditorPage<CabinetLoginEditorControl> {
  static {
    Classes.createClass(CabinetLoginEditor, 'products.corvane.ui.CabinetLoginEditor');
  }

  protected override m_titleId = 'CABINET';

  protected override beginVisit(): void {
    this.getControl().fill();
  }

  override doDeactivate(): void {
    super.doDeactivate();
    this.getControl().clearPasswords();
  }

  protected override onSaveButtonClick(): void {
    const { app } = appDomain;
    const user = app.getUser();
    const editor = user.createEditor();
    editor.setLogin(this.getControl().getLogin());
    editor.setPass(this.getControl().getPassword());
    const signedIn = this.followSave(editor.save()).then(() =>
      // Whose session came from elsewhere goes on with it.
      user.getUserLoader().getIsGuest()
        ? resolved()
        : user.authorize().fail((...failure) => {
            if (isCancelled(failure)) return;
            app.changeUser();
            tellUser('SERVER_PROBLEM_MESSAGE', 'ERROR');
          }),
    );
    signedIn.done(() => tellUser('SUCCESS_MODIFY'));
    this.leadOn(signedIn, () => this.goToPage('mainMenuPage'));
  }
}

export type ICabinetLoginEditor = CabinetLoginEditor;
