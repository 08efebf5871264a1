import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import { explainFailure } from './explainFailure';
import type { Label } from './Label';

/**
 * In the place of a list without rows: that there is nothing, or why it could not be loaded. Then there is a
 * "retryButton". `data-empty-id` and `data-failed-id` name its words, the latter where the connection is not to blame.
 */
export class Notice extends BaseUIControl {
  static {
    Classes.createClass(Notice, 'core.ui.common.Notice');
  }

  protected override m_visible = false;
  protected m_emptyId = 'NO_DATA';
  protected m_failedId = '';

  tell(failure?: readonly unknown[]): void {
    const text = failure
      ? explainFailure(failure, Strings.get(this.m_failedId))
      : Strings.get(this.m_emptyId);
    this.ui<Label>('text')!.setText(text);
    this.ui('retryButton')!.setVisible(Boolean(failure));
    this.setVisible(true);
  }
}
