import * as ServiceIds from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { List } from '#core/ui/common/List';
import { LateControl } from '#core/ui/common/more/LateControl';
import { showRowsByTariff } from '#products/corvane/ui/common/tariff';
import { showAddedRows } from './menuRows';

/** The value of the row that leaves the application; those of the others are the ids of their pages. */
const EXIT = 'exit';

const ROW_SERVICES = {
  tripScoringPage: ServiceIds.TRACKER_SCORING,
  trackerStatusPage: ServiceIds.TRACKER_MONITORING,
  trackerEventListPage: ServiceIds.TRACKER_EVENTS_HISTORY,
};

/** The list of the main pages, in the pop-up that every main screen opens from its header. */
export class PopupMainMenuControl extends LateControl {
  static {
    Classes.createClass(PopupMainMenuControl, 'products.corvane.ui.PopupMainMenuControl');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui<List<string>>('list')!.onChosen((value) => this.onRowSelected(value));
    this.ui('trackerChooserButton')!.on('vclick', () => this.goToPage('trackerChooserPage'));
  }

  /** The pop-up opens: the tariff or the number of trackers may have changed since the last time. */
  override notifyParentShow(): void {
    this.invalidateTrackerButton();
    showRowsByTariff(this, ROW_SERVICES);
    showAddedRows(this);
    const rows = this.findJQ('[data-data]').removeAttr('aria-current');
    rows.filter(`[data-data="${this.findPageContainer()?.getActivePageId()}"]`).attr('aria-current', 'page');
    super.notifyParentShow();
  }

  /** With a single tracker there is nothing to choose. */
  invalidateTrackerButton(): void {
    const trackers = appDomain.app.getTrackerManager().getTrackers();
    this.ui('trackerChooserButton')!.setVisible(trackers.getLength() > 1, true);
  }

  private onRowSelected(value: string): void {
    if (value === EXIT) appDomain.app.getUIManager().exitApp();
    else if (value === this.findPageContainer()?.getActivePageId()) this.getParent()?.setVisible(false);
    else this.goToPage(value);
  }

  private goToPage(pageId: string): void {
    this.findPageContainer()?.setActivePageId(pageId);
  }
}

export type IPopupMainMenuControl = PopupMainMenuControl;
