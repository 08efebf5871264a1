import type { VehicleReviewCheck } from '#core/review/VehicleReviewCheck';
import type { VehicleReviewCheckListItem } from '#core/review/VehicleReviewCheckListItem';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { tellReason } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import type { IVehicleReview } from './VehicleReview';

/** The checks of one list, each with a switch, and the button that sends all answers. */
export class VehicleReviewCheckListControl extends BaseUIControl {
  static {
    Classes.createClass(VehicleReviewCheckListControl, 'core.ui.review.VehicleReviewCheckListControl');
  }

  private m_reviewId: string | number = '';
  private m_checks: readonly VehicleReviewCheckListItem[] = [];
  /** What is switched until then would be lost. */
  private readonly m_sending = new Wait(this, '#list');

  override onCreated(): void {
    super.onCreated();
    this.ui<List<VehicleReviewCheckListItem>>('list')!.setRenderer(renderCheck);
    this.ui('doneButton')!.on('vclick', () => this.send(() => this.findPageContainer()?.back()));
    this.ui('nextButton')!.on('vclick', () => this.send(() => this.openReview()));
  }

  setVehicleReviewId(reviewId: string | number): void {
    this.m_reviewId = reviewId;
  }

  /** Shows a check list; without one all are done, and the review itself is shown. */
  load(checkList: VehicleReviewCheck | undefined, isSingle: boolean): void {
    this.ui('doneButton')!.setVisible(isSingle);
    this.ui('nextButton')!.setVisible(!isSingle);
    this.show(checkList);
    if (!checkList) this.openReview();
  }

  private show(checkList?: VehicleReviewCheck): void {
    this.m_checks = checkList?.getCheckList().toArray() ?? [];
    this.ui<Label>('vehicleReviewCheckListHeader')!.setText(checkList?.getName() ?? '');
    this.ui<List<VehicleReviewCheckListItem>>('list')!.setDataProvider(this.m_checks);
  }

  private openReview(): void {
    this.leadTo<IVehicleReview>('vehicleReviewPage', (page) => page.setVehicleReviewId(this.m_reviewId));
  }

  private send(goOn: () => void): void {
    if (this.m_sending.getIsOn()) return;
    const { app } = appDomain;
    const answers = this.m_checks.map((check) => ({ id: check.getId(), value: Boolean(check.getValue()) }));
    const sending = app
      .getVehicleReviewManager()
      .technicalControlChecksSet(this.m_reviewId, answers)
      .fail((...failure) => tellReason(failure, this.getParentPage()));
    this.whenHere(sending, this.m_sending).done(goOn);
  }
}

export type IVehicleReviewCheckListControl = VehicleReviewCheckListControl;

/** What nobody has answered is shown, and sent, as not in order. */
function renderCheck(check: VehicleReviewCheckListItem, $row: JQuery, isFirst: boolean): void {
  $row.find('#checkName').text(check.getName() ?? '');
  $row.find('#checkHint').text(check.getDescription() ?? '');
  const toggle = $row.iui<ListRow>()!.ui<Checkbox>('switchMode')!;
  check.setValue(check.getValue() === true);
  toggle.setSelected(check.getValue() === true);
  if (isFirst) toggle.on('change', () => check.setValue(toggle.getSelected()));
}
