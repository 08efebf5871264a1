import type { Outcome } from '#core/base/Deferred';
import { RefuelEditor } from '#core/refuel/RefuelEditor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IPage, PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import type { RefuelingListControl } from './RefuelingListControl';

/** The page on which a refuelling is written down. */
interface ReportPage extends IPage {
  setRefuelEditor(editor: RefuelEditor): void;
  loadFields(): void;
}

const INFO_PAGE = 'refuelingInfoPage';

/** The screen with the refuellings of all vehicles, from which a new one is added for the selected vehicle. */
export class RefuelingList extends Page<RefuelingListControl> {
  static {
    Classes.createClass(RefuelingList, 'core.ui.RefuelingList');
  }

  private m_needReload = true;

  override onCreated(): void {
    super.onCreated();
    this.ui('addRefuelingButton')!.on('vclick', () => this.addRefueling());
  }

  /** Without a reload the end of this visit and the start of the next one leave the list as it is. */
  setNeedReload(needReload: boolean): void {
    this.m_needReload = needReload;
  }

  showAddRefuelButton(): void {
    this.ui('addRefuelingButton')!.setVisible(true);
  }

  hideAddRefuelButton(): void {
    this.ui('addRefuelingButton')!.setVisible(false);
  }

  override doActivate(move: PageMove): Outcome {
    if (this.m_needReload || move.prevPage?.getId() !== INFO_PAGE) this.getControl().load();
    this.m_needReload = true;
    if (appDomain.app.getTracker()) this.showAddRefuelButton();
    else this.hideAddRefuelButton();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    if (this.m_needReload) this.getControl().close();
  }

  private addRefueling(): void {
    const tracker = appDomain.app.getTracker();
    if (!tracker) {
      tellUser('DRIVER_WITHOUT_VEHICLE_REFUEL_DESCRIPTION', 'DESCRIPTION');
      return;
    }
    this.leadTo<ReportPage>('refuelingReportPage', (page) => {
      page.setRefuelEditor(new RefuelEditor({ tracker, isNew: true }));
      page.loadFields();
    });
  }
}

export type IRefuelingList = RefuelingList;
