import { Classes } from '#core/system/Classes';
import { BaseInteractive } from './BaseInteractive';
import { bindLabel } from './bindLabel';

/** A mark that is set by a tap; in a group only one is set at a time. */
export class BaseSelectable extends BaseInteractive {
  static {
    Classes.createClass(BaseSelectable, 'core.ui.common.BaseSelectable');
  }

  protected m_selected = false;
  /** A tap can't clear the mark. */
  protected m_unselectable = false;
  protected override m_disableEvents = true;
  protected override m_notifyVisibleChangedChildren = false;

  override onCreated(): void {
    super.onCreated();
    const [element] = this.m_$dom;
    bindLabel(this.m_$dom, element, () => element.click());
  }

  getSelected(): boolean {
    return this.m_selected;
  }

  setSelected(selected: boolean): void {
    this.m_selected = selected;
    this.updateState();
    if (!selected) return;
    for (const other of this.findUIByGroupId()) {
      if (other instanceof BaseSelectable) other.setSelected(false);
    }
  }
}
