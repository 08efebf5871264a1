import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { VehicleReviewCheck } from '#core/review/VehicleReviewCheck';
import type { VehicleReviewPhoto } from '#core/review/VehicleReviewPhoto';
import type { VehicleReviewPhotoListItem } from '#core/review/VehicleReviewPhotoListItem';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { IVehicleReviewCheckList } from './VehicleReviewCheckList';
import type { IVehicleReviewSinglePhoto } from './VehicleReviewSinglePhoto';

/** The check lists and photos of a review, each with a mark for what is done. A tap leads to where it is done. */
export class VehicleReviewListControl extends BaseUIControl {
  static {
    Classes.createClass(VehicleReviewListControl, 'core.ui.review.VehicleReviewListControl');
  }

  private m_reviewId: string | number = '';
  /** The code names of the photo groups that the user has opened. */
  private readonly m_openGroups = new Set<string>();

  override onCreated(): void {
    super.onCreated();
    const checks = this.getChecks();
    checks.setRenderer((group, $row) => {
      $row.find('#checkName').text(group.getName() ?? '');
      showMark($row, Boolean(group.getIsFinished()));
    });
    checks.onChosen((group) => this.openCheckList(group));
    this.getPhotos().setRenderer((group, $row) => this.renderPhotos(group, $row));
    this.clear();
  }

  setVehicleReviewId(reviewId: string | number): void {
    if (reviewId !== this.m_reviewId) this.m_openGroups.clear();
    this.m_reviewId = reviewId;
  }

  load(
    checks: IHashTableCollection<VehicleReviewCheck>,
    photos: IHashTableCollection<VehicleReviewPhoto>,
  ): void {
    this.getChecks().setDataProvider(checks);
    this.getPhotos().setDataProvider(photos);
    this.jq('checks').prop('hidden', !checks.getLength());
    this.jq('photos').prop('hidden', !photos.getLength());
    const groups = [...checks.toArray(), ...photos.toArray()];
    const button = this.ui('finishVehicleReview')!;
    button.setDisabled(!groups.every((group) => group.getIsFinished()));
    button.setVisible(true);
  }

  clear(): void {
    this.getChecks().setDataProvider(undefined);
    this.getPhotos().setDataProvider(undefined);
    this.jq('checks').add(this.jq('photos')).prop('hidden', true);
    this.ui('finishVehicleReview')!.setVisible(false);
  }

  /** Each load brings new groups, so that a row is drawn once. */
  private renderPhotos(group: VehicleReviewPhoto, $row: JQuery): void {
    const codeName = group.getCodeName();
    const isFinished = Boolean(group.getIsFinished());
    const $head = $row.find('#photoGroup');
    const $list = $row.find('#subListPhotos');
    $row.find('#photoName').text(group.getName() ?? '');
    $head.find('#doneButton').prop('hidden', !isFinished);
    const show = () => {
      const isOpen = !isFinished && this.m_openGroups.has(codeName);
      $head.attr('aria-expanded', isFinished ? null : String(isOpen));
      $row.find('#expandButton').prop('hidden', isFinished || isOpen);
      $row.find('#collapseButton').prop('hidden', !isOpen);
      $list.parent().toggleClass('halvern-Fold-Open', isOpen).prop('inert', !isOpen);
    };
    show();
    if (isFinished) {
      $head.removeAttr('role tabindex');
      return;
    }
    $head.on('vclick', () => {
      if (!this.m_openGroups.delete(codeName)) this.m_openGroups.add(codeName);
      show();
    });
    const list = $list.iui<List<VehicleReviewPhotoListItem>>()!;
    list.setRenderer((photo, $item) => {
      $item.find('#subPhotoName').text(photo.getName() ?? '');
      showMark($item, Boolean(photo.getGuid()));
    });
    list.onChosen((photo) => this.openPhoto(photo));
    list.setDataProvider(group.getPhotoList());
  }

  private openCheckList(group: VehicleReviewCheck): void {
    this.leadTo<IVehicleReviewCheckList>('vehicleReviewCheckListPage', (page) => {
      page.setVehicleReviewId(this.m_reviewId);
      page.setEditSinglePage(true);
      page.setVehicleReviewCheckList(group);
    });
  }

  private openPhoto(photo: VehicleReviewPhotoListItem): void {
    this.leadTo<IVehicleReviewSinglePhoto>('vehicleReviewSinglePhotoPage', (page) => {
      page.setVehicleReviewId(this.m_reviewId);
      page.setCurrentPageData(photo);
    });
  }

  private getChecks(): List<VehicleReviewCheck> {
    return this.ui<List<VehicleReviewCheck>>('listChecks')!;
  }

  private getPhotos(): List<VehicleReviewPhoto> {
    return this.ui<List<VehicleReviewPhoto>>('listPhotos')!;
  }
}

export type IVehicleReviewListControl = VehicleReviewListControl;

function showMark($row: JQuery, isDone: boolean): void {
  $row.find('#doneButton').prop('hidden', !isDone);
  $row.find('#nextButton').prop('hidden', isDone);
}
