import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** Hidden itself, it makes whoever looks for its id find the control that its selector names. */
export class PlaceHolder extends BaseUIControl {
  static {
    Classes.createClass(PlaceHolder, 'core.ui.common.PlaceHolder');
  }

  protected m_uiSelector?: string;
  protected override m_visible = false;
  protected override m_notifyVisibleChangedChildren = false;

  override getUiSelector(): string | undefined {
    return this.m_uiSelector;
  }
}

export type IPlaceHolder = PlaceHolder;
