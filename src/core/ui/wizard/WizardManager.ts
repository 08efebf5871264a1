import type { Outcome } from '#core/base/Deferred';
import { resolved } from '#core/base/Deferred';
import { Collection } from '#core/collections/Collection';
import { Classes } from '#core/system/Classes';
import type { IPage } from '#core/ui/common/IPage';
import type { WizardPage } from './WizardPage';

/** Saves what the wizard has gathered. */
type CommitFunc = () => Outcome;
type CommitErrorFunc = (...failure: unknown[]) => void;

/** Leads the user through several pages to one result, which it commits. */
export class WizardManager {
  static {
    Classes.createClass(WizardManager, 'core.ui.wizard.WizardManager');
  }

  private readonly m_pages = new Collection<WizardPage>();
  private m_mainPage?: IPage;
  private m_startWithMainPage = true;
  private m_isMainPageAfterLastPage = true;
  private m_isBackPressToMainPage = true;
  private m_isCommitAfterLastPage = false;
  private m_commitFunc: CommitFunc = resolved;
  private m_commitErrorFunc?: CommitErrorFunc;
  private m_commit?: Outcome;

  /** The steps in their order. */
  getPages(): Collection<WizardPage> {
    return this.m_pages;
  }

  /** The page from which the wizard is entered, and to which it leads back. */
  getMainPage(): IPage | undefined {
    return this.m_mainPage;
  }

  setMainPage(page: IPage | undefined): void {
    this.m_mainPage = page;
  }

  getIsAllValid(): boolean {
    return this.m_pages.toArray().every((page) => page.getIsValid());
  }

  /** Leaves out the pages that need not be valid. */
  getIsAllDataValid(): boolean {
    return this.m_pages.toArray().every((page) => !page.getValidIsRequired() || page.getIsDataValid());
  }

  setCommitFunc(commitFunc: CommitFunc): void {
    this.m_commitFunc = commitFunc;
  }

  getCommitErrorFunc(): CommitErrorFunc | undefined {
    return this.m_commitErrorFunc;
  }

  setCommitErrorFunc(commitErrorFunc: CommitErrorFunc): void {
    this.m_commitErrorFunc = commitErrorFunc;
  }

  getIsCommitAfterLastPage(): boolean {
    return this.m_isCommitAfterLastPage;
  }

  setIsCommitAfterLastPage(isCommitAfterLastPage: boolean): void {
    this.m_isCommitAfterLastPage = isCommitAfterLastPage;
  }

  /** Whoever asks for it again while it is under way gets the same one. */
  commit(): Outcome {
    if (this.m_commit?.state() !== 'pending') {
      this.m_commit = this.m_commitFunc().fail((...failure) => this.m_commitErrorFunc?.(...failure));
    }
    return this.m_commit!;
  }

  getStartWithMainPage(): boolean {
    return this.m_startWithMainPage;
  }

  setStartWithMainPage(startWithMainPage: boolean): void {
    this.m_startWithMainPage = startWithMainPage;
  }

  getIsMainPageAfterLastPage(): boolean {
    return this.m_isMainPageAfterLastPage;
  }

  setIsMainPageAfterLastPage(isMainPageAfterLastPage: boolean): void {
    this.m_isMainPageAfterLastPage = isMainPageAfterLastPage;
  }

  /** True: one step back leaves the wizard. False: it leads to the step before. */
  getIsBackPressToMainPage(): boolean {
    return this.m_isBackPressToMainPage;
  }

  setIsBackPressToMainPage(isBackPressToMainPage: boolean): void {
    this.m_isBackPressToMainPage = isBackPressToMainPage;
  }

  start(): void {
    const mainPage = this.m_startWithMainPage ? this.m_mainPage : undefined;
    this.startWithPage(mainPage ?? this.m_pages.getItemAt(0));
  }

  startWithPage(page: IPage | undefined): void {
    if (!page) return;
    this.linkPages();
    page.getPageContainer()?.setActivePageId(page.getId());
  }

  private linkPages(): void {
    const pages = this.m_pages.toArray();
    const ends = this.m_isMainPageAfterLastPage ? this.m_mainPage : undefined;
    pages.forEach((page, index) => {
      page.setWizardManager(this);
      const next = pages[index + 1] ?? ends;
      const previous = pages[index - 1] ?? ends;
      if (next) page.setNextPageId(next.getId());
      if (previous) page.setPrevPageId(previous.getId());
    });
  }
}

export type IWizardManager = WizardManager;
