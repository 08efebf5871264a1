import { Classes } from '#core/system/Classes';
import type { CabinetTrackerEditorControl } from '#core/ui/account/CabinetTrackerEditorControl';
import { EditorPage } from '#core/ui/common/more/EditorPage';

/** The screen on which the user renames the selected tracker. */
export class CabinetTrackerEditor extends EditorPage<CabinetTrackerEditorControl> {
  static {
    Classes.createClass(CabinetTrackerEditor, 'products.corvane.ui.CabinetTrackerEditor');
  }

  protected override m_titleId = 'TRACKER_NAME';

  protected override getTopic(): unknown {
    return this.getControl().getTracker();
  }

  protected override beginVisit(): void {
    this.getControl().fill();
  }

  protected override onSaveButtonClick(): void {
    const editor = this.getControl().getTracker()!.createEditor();
    editor.setName(this.getControl().getName());
    this.returnAfter(editor.save(), 'SUCCESS_MODIFY_TRACKER_NAME');
  }
}

export type ICabinetTrackerEditor = CabinetTrackerEditor;
