import type { Outcome } from '#core/base/Deferred';
import * as ServiceIds from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import { openPrivacyAgreement } from '#core/ui/common/openPrivacyAgreement';
import { Page } from '#core/ui/common/Page';
import type { PinPage } from '#core/ui/common/PinLock';
import { tellUser } from '#core/ui/common/tellUser';

/** Where the rows lead, by their values. */
const PAGES: Record<string, string> = {
  cabinet: 'cabinetPage',
  log: 'logPage',
  accessLogListPage: 'accessLogListPage',
  policiesListPage: 'policiesListPage',
  passwordLifeTimeEditor: 'passwordLifeTimePage',
};

/** The screen with what concerns the whole account: its settings, what there is to read, and the way out. */
export class Options extends Page {
  static {
    Classes.createClass(Options, 'products.corvane.ui.Options');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui<List<string>>('list')!.onChosen((value) => this.onRowSelected(value));
  }

  override doActivate(move: PageMove): Outcome {
    const { app } = appDomain;
    const service = app.getRateManager().getEnabledService(app.getUser(), ServiceIds.PRIVACY_SETTINGS);
    this.ui('privacySettings')!.setVisible(Boolean(service));
    return super.doActivate(move);
  }

  private onRowSelected(value: string): void {
    if (value === 'newPin') this.changePin();
    else if (value === 'aboutProduct') tellUser('PRODUCT_ABOUT', 'PRODUCT_NAME');
    else if (value === 'privacyAgreement') openPrivacyAgreement();
    else if (value === 'changeUserMenu') appDomain.app.getUIManager().changeUser();
    else if (PAGES[value]) this.goToPage(PAGES[value]);
  }

  private changePin(): void {
    const pinPage: PinPage | undefined = this.findPageContainer()?.getPage('pinPage');
    pinPage?.setMode?.('MODE_CHANGE');
    this.goToPage('pinPage');
  }
}

export type IOptions = Options;
