import { Classes } from '#core/system/Classes';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import { Button } from '#core/ui/common/Button';
import type { IPage } from '#core/ui/common/IPage';
import { setOptions, states } from '#core/ui/common/optionSets';
import { bindable } from '#core/utils/bindable';

/** A toggle that opens its page. Whatever opens a page, the buttons of that page are the pressed ones. */
export class PageButton extends Button {
  static {
    Classes.createClass(PageButton, 'core.ui.common.PageButton');
    setOptions(PageButton, {
      default: {
        states: states({ pressed: 'halvern-Button-Pressed', disabled: 'halvern-Button-Disabled' }),
      },
    });
  }

  protected override m_toggle = true;
  protected override m_unpressable = false;
  protected override m_clickOnMouseDown = true;
  protected override m_groupId = 'pageButtons';
  protected m_pageId?: string = undefined;

  override construct(options?: ControlOptions): void {
    bindable(this as PageButton, 'onPageChange');
    super.construct(options);
  }

  override onCreated(): void {
    super.onCreated();
    this.m_uiManager?.checkCreated().done(() => {
      this.findPageContainer()?.addCBPageChange(this.onPageChange);
      this.on('vclick', () => this.onPageButtonVClick());
    });
  }

  override remove(): void {
    super.remove();
    this.findPageContainer()?.removeCBPageChange(this.onPageChange);
  }

  getPageId(): string | undefined {
    return this.m_pageId;
  }

  setPageId(pageId: string): void {
    this.m_pageId = pageId;
  }

  onPageChange(page: IPage): void {
    this.setPressed(page.getId() === this.m_pageId);
  }

  onPageButtonVClick(): void {
    if (this.m_pressed) this.findPageContainer()?.setActivePageId(this.m_pageId);
  }
}

export type IPageButton = PageButton;
