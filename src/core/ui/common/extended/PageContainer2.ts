import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { attempt } from '#core/ui/common/attempt';
import type { IPage } from '#core/ui/common/IPage';
import { setOptions } from '#core/ui/common/optionSets';
import { activate, type PageChange, PageContainer } from '#core/ui/common/PageContainer';
import { PageMode } from '#core/ui/common/PageMode';

const isAttached = (page: IPage, to: IPage): boolean => {
  const ids = page.get$Dom().attr('data-attach-to-pages') ?? '';
  return ids.split(/[^\w-]+/).includes(to.getId());
};

/**
 * A page container with room for several pages. In its full mode a page of a higher level opens over those
 * below it, which stay as they are, and pages that are attached to it open too. In its compact mode it shows
 * one page at a time.
 */
export class PageContainer2 extends PageContainer {
  static {
    Classes.createClass(PageContainer2, 'core.ui.common.PageContainer2');
    setOptions(PageContainer2, { default: { css: 'halvern-PageContainer' } });
  }

  protected override m_openDelay = 100;
  protected m_pageMode: PageMode = PageMode.FULL;

  override onCreated(): void {
    // The start page may hide it until then.
    this.m_$dom.css('visibility', 'inherit');
    this.applyPageMode();
    super.onCreated();
  }

  getPageMode(): PageMode {
    return this.m_pageMode;
  }

  /** Hides all pages; whoever changes the mode opens one again. */
  setPageMode(pageMode: PageMode): void {
    if (pageMode === this.m_pageMode) return;
    this.m_pageMode = pageMode;
    this.applyPageMode();
  }

  /** In the full mode the pages below and beside the active one are looked at, too. */
  override isStaying(page: IPage): boolean {
    return page.getVisible() && !this.m_change;
  }

  getPageLevel(page: IPage): number | undefined {
    const level = Number.parseInt(page.get$Dom().attr('data-page-level') ?? '', 10);
    return Number.isNaN(level) ? undefined : level;
  }

  protected override findPages(page: IPage): Pick<PageChange, 'opening' | 'leaving'> {
    const from = this.m_activePage;
    if (this.m_pageMode === PageMode.COMPACT) return super.findPages(page);
    const levelOf = (one: IPage) => this.getPageLevel(one) ?? 0;
    const isDynamic = page.get$Dom().attr('data-page-dynamic-level') === 'true';
    if (isDynamic && from) page.get$Dom().attr('data-page-level', levelOf(from) + 1);

    const pages = this.m_pages.toArray();
    const opening = [page, ...pages.filter((one) => one !== page && isAttached(one, page))];
    const isAbove = !from || levelOf(page) > levelOf(from);
    // What keeps no place in the history, such as the PIN page, does not stay below another one either.
    const isLeft = (one: IPage) => (isAbove ? !one.getIsPushInHistory() : levelOf(one) >= levelOf(page));
    return {
      opening,
      leaving: pages.filter((one) => one.getVisible() && isLeft(one) && !opening.includes(one)),
    };
  }

  protected override activatePages({ page, move, opening, leaving }: PageChange): Outcome {
    const isOpen = page.getVisible() && !this.m_left.delete(page);
    // These were left for a page that did not open in the end, and stay.
    for (const one of this.m_left) {
      if (leaving.includes(one)) continue;
      this.m_left.delete(one);
      if (!opening.includes(one)) activate(one, {});
    }
    for (const one of opening) if (one !== page) activate(one, {});
    return isOpen ? resolved() : activate(page, move);
  }

  protected override swapPages({ page, opening, leaving }: PageChange, prevPage?: IPage): void {
    const show = () => {
      for (const one of opening) if (!one.getVisible()) attempt(() => this.showPageOnTop(one));
    };
    const hide = () => {
      for (const one of leaving) one.setVisible(false);
    };
    const tellOthers = () => this.m_cbChangePage.fire(page, prevPage);
    const isCompact = this.m_pageMode === PageMode.COMPACT;
    for (const step of isCompact ? [hide, tellOthers, show] : [show, tellOthers, hide]) step();
  }

  private showPageOnTop(page: IPage): void {
    const level = this.getPageLevel(page) ?? 0;
    const element = page.get$Dom()[0];
    element.toggleAttribute('data-above', level > 0);
    element.style.setProperty('--level', String(level));
    page.setVisible(true);
    page.prePageTransition();
    page.postPageTransition();
  }

  /** A move that is under way begins again in the new mode. */
  private applyPageMode(): void {
    const change = this.m_change;
    if (change) this.cancelChange(change.move);
    for (const page of this.m_pages.toArray()) {
      if (page.getVisible()) {
        if (!this.m_left.has(page)) page.deactivate();
        page.setVisible(false);
      }
      page.setPageMode(this.m_pageMode);
    }
    this.m_left.clear();
    this.m_activePage = undefined;
    this.m_$dom.attr('data-page-mode', this.m_pageMode);
    if (change) this.setActivePage(change.page, change.move);
  }
}

export type IPageContainer2 = PageContainer2;
