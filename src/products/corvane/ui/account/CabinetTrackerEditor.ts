import { type Outcome, rejected } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { CabinetTrackerEditorControl } from '#core/ui/account/CabinetTrackerEditorControl';
import type { PageMove } from '#core/ui/common/IPage';
import { EditorPage } from '#core/ui/common/more/EditorPage';

/** The screen on which the user renames the selected tracker. */
export class CabinetTrackerEditor extends EditorPage<CabinetTrackerEditorControl> {
  static {
    Classes.createClass(CabinetTrackerEditor, 'products.corvane.ui.CabinetTrackerEditor');
  }

  protected override m_titleId = 'TRACKER_NAME';

  override doActivate(move: PageMove): Outcome {
    return this.getControl().getTracker() ? super.doActivate(move) : rejected();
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
