import type { CrashEditor } from '#core/crash/CrashEditor';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import type { TextArea } from '#core/ui/common/more/TextArea';
import { toSeconds } from '#core/utils/toSeconds';

/** The screen on which the driver writes what happened in a crash. */
export class CrashDescription extends EditorPage {
  static {
    Classes.createClass(CrashDescription, 'products.corvane.ui.CrashDescription');
  }

  private m_editor?: CrashEditor;

  /** Whoever opens the page hands the editor over first, and has it shown by `doFill`. */
  setCrashEditor(editor: CrashEditor): void {
    this.m_editor = editor;
  }

  doFill(): void {
    const time = this.m_editor?.getTime();
    this.ui<Label>('timeLabel')!.setText(time ? Strings.get('DATE_FORMAT_FULL_WITHOUT_SECOND', time) : '');
    this.ui<Label>('addressLabel')!.setText(this.m_editor?.getAddress() ?? '');
    this.getField().setText(this.m_editor?.getCrashDesc());
  }

  protected override getTopic(): unknown {
    return this.m_editor;
  }

  protected override onSaveButtonClick(): void {
    const editor = this.m_editor!;
    editor.setCrashDesc(this.getField().getText());
    editor.setCrashInfo();
    const time = editor.getTime();
    const info = {
      ...editor.getCrashInfo(),
      crashlogid: editor.getCrashId(),
      eventdate: time && toSeconds(time),
    };
    this.returnAfter(appDomain.app.getCrashManager().updateCrash(info), 'CRASH_DESCRIBED');
  }

  private getField(): TextArea {
    return this.ui<TextArea>('descriptionInput')!;
  }
}
