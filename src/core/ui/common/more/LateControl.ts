import $ from 'jquery';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { INNER, UIFactory } from '#core/ui/common/UIFactory';
import { onceDrawn } from './onceDrawn';

/**
 * A control that nobody needs at once, such as a menu that is closed at first: what its template holds is built once
 * the page around it has been drawn, or as soon as somebody asks for a part of it.
 */
export class LateControl extends BaseUIControl {
  static {
    Classes.createClass(LateControl, 'core.ui.common.LateControl');
  }

  /** Tells the factory to leave the template to the control. */
  static readonly isLate = true;

  private m_isComplete = false;

  override createControls(): void {}

  override init(): void {
    if (this.m_isComplete) return;
    // It can't tell yet what of it is to be seen.
    this.m_$dom.prop('hidden', true);
    onceDrawn(this).done(() => this.complete());
  }

  override ui<T extends BaseUIControl = BaseUIControl>(id: string, inDocument = false): T | undefined {
    this.complete();
    return super.ui<T>(id, inDocument);
  }

  private complete(): void {
    if (this.m_isComplete) return;
    this.m_isComplete = true;
    // What stands in the page itself was prepared with it.
    if (this.m_skin !== INNER)
      for (const element of this.m_$dom.children().get()) UIFactory.prepareUI($(element), true);
    super.createControls();
    super.init();
  }
}
