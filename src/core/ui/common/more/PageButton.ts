import { Classes } from '#core/system/Classes';
import { Button } from '#core/ui/common/Button';
import type { IPage } from '#core/ui/common/IPage';
import { setOptions, states } from '#core/ui/common/optionSets';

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
  protected m_pageId?: string;
  private readonly m_onPageChange = (page: IPage) => this.onPageChange(page);

  override onCreated(): void {
    super.onCreated();
    this.m_uiManager?.checkCreated().done(() => {
      this.findPageContainer()?.addCBPageChange(this.m_onPageChange);
      this.on('vclick', () => this.onPageButtonVClick());
    });
  }

  override remove(): void {
    super.remove();
    this.findPageContainer()?.removeCBPageChange(this.m_onPageChange);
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
