import { Classes } from '#core/system/Classes';
import { BaseNotifyEditor } from './BaseNotifyEditor';

/** The engine runs while the vehicle stands. */
export class IdlingNotifyEditor extends BaseNotifyEditor {
  static {
    Classes.createClass(IdlingNotifyEditor, 'core.ui.notifies.IdlingNotifyEditor');
  }

  protected override readonly m_minDuration = 5;

  override doValidate(): boolean {
    return this.getDurationInput().getIsValid();
  }
}
