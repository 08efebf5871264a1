import $ from 'jquery';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { tell } from '#core/base/tell';
import { Classes } from '#core/system/Classes';
import { loadModule } from '#core/system/loadModule';
import { after, cancel } from '#platform/clock';
import { whenDrawn } from '#platform/whenDrawn';
import type { BaseUIControl } from './BaseUIControl';
import { IPage } from './IPage';
import type { IPageContainer } from './IPageContainer';
import type { IUIManager } from './IUIManager';
import { controlOf, walk } from './iui';
import { UIFactory } from './UIFactory';

/** The templates of the start page whose content takes their place later: the pages', and that of all else. */
const PAGES = '[data-i-page-container] > template[data-later]';
const OTHERS = 'body > template[data-later]';

/** How long the download may take, in milliseconds: nobody hears whether more of it comes on a slow connection. */
const TIMEOUT = 120_000;

/**
 * The pages behind the entrance. Their module follows when the first page stands, so that nobody waits for
 * them before he can sign in. Each is built when it is asked for the first time: all of them would keep a phone
 * busy for seconds, and their user opens few.
 */
export class LaterPages {
  private m_loaded?: Deferred<[], []>;
  /** The pages that stand, each with its declaration as it was before anybody had used the page. */
  private m_built: { page: IPage; declaration: Element }[] = [];

  constructor(
    private readonly m_uiManager: IUIManager,
    private readonly m_onBuilt: (control: BaseUIControl) => void,
  ) {}

  /** Resolved when any page can be built. After a failure the next call tries again. */
  load(): Outcome<[], []> {
    if (this.m_loaded && this.m_loaded.state() !== 'rejected') return this.m_loaded.promise();
    const loaded = new Deferred<[], []>();
    this.m_loaded = loaded;
    const fail = () => loaded.reject();
    const timer = after(TIMEOUT, fail);
    const onLoaded = () => {
      cancel(timer);
      if (this.m_loaded !== loaded) return;
      for (const template of $<HTMLTemplateElement>(OTHERS).get())
        for (const declaration of Array.from(template.content.children)) this.build(template, declaration);
      loaded.resolve();
    };
    loadModule('later', 'src/later', onLoaded, fail);
    return loaded.promise();
  }

  /**
   * A page that was not built yet, if there is one with this id and its module has come. One that breaks itself is built
   * anew for whoever tries again; one of which a part breaks stands without that.
   */
  buildPage(pageId: string): IPage | undefined {
    const [template] = $<HTMLTemplateElement>(PAGES).get();
    const declaration = template?.content.getElementById(pageId);
    if (!declaration || this.m_loaded?.state() !== 'resolved') return undefined;
    const unused = declaration.cloneNode(true) as Element;
    const control = this.build(template!, declaration);
    if (!Classes.is(control, IPage)) {
      takeDown($(template!).prev());
      template!.content.append(unused);
      return undefined;
    }
    this.m_uiManager.findPageContainer()?.addPage(control);
    this.m_built.push({ page: control, declaration: unused });
    // To be measured it is laid out, in the moment before it is seen.
    whenDrawn(() => control.get$Dom().find('h1').height());
    return control;
  }

  /** The next user gets pages that nobody has used: each is built anew when it is asked for. */
  renew(): void {
    const [template] = $<HTMLTemplateElement>(PAGES).get();
    const pages = this.m_uiManager.findPageContainer();
    for (const { page, declaration } of this.m_built.splice(0)) {
      template!.content.append(declaration);
      removePage(pages!, page);
    }
  }

  private build(template: HTMLTemplateElement, declaration: Element): BaseUIControl | undefined {
    template.before(declaration);
    const control = UIFactory.createControl($(declaration as HTMLElement), this.m_uiManager);
    if (control) this.m_onBuilt(control);
    return control;
  }
}

/** Removes what has come of a page that broke: its menus stand elsewhere, and would stay. */
function takeDown($page: JQuery): void {
  walk($('<div>').append($page)[0], (element) => {
    const control = controlOf(element);
    if (control) tell(() => control.remove());
    return control !== undefined;
  });
}

/** One that is still shown goes when it is left. */
function removePage(pages: IPageContainer, page: IPage): void {
  pages.removePage(page);
  if (page !== pages.getActivePage()) {
    page.remove();
    return;
  }
  const onLeft = () => {
    pages.removeCBPageChange(onLeft);
    after(1, () => page.remove());
  };
  pages.addCBPageChange(onLeft);
}
