import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';

/**
 * In the place of a list without rows: that there is nothing, or that it could not be loaded. Then there is a
 * "retryButton". `data-empty-id` and `data-failed-id` name its words.
 */
export class Notice extends BaseUIControl {
  static {
    Classes.createClass(Notice, 'core.ui.common.Notice');
  }

  protected override m_visible = false;
  protected m_emptyId = 'NO_DATA';
  protected m_failedId = 'ERROR_MESSAGE';

  tell(isFailed: boolean): void {
    this.ui<Label>('text')!.setText(Strings.get(isFailed ? this.m_failedId : this.m_emptyId));
    this.ui('retryButton')!.setVisible(isFailed);
    this.setVisible(true);
  }
}
