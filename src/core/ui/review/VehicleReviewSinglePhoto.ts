import type { Outcome } from '#core/base/Deferred';
import { ResServer, type Upload, type UploadFailure } from '#core/net/ResServer';
import { urls } from '#core/net/urls';
import type { VehicleReviewPhotoListItem } from '#core/review/VehicleReviewPhotoListItem';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import { tellFailure } from '#core/ui/common/tellFailure';
import { PhotoPage } from '#core/ui/records/PhotoPage';
import type { IVehicleReview } from './VehicleReview';

/** Takes one photo that a review asks for. */
export class VehicleReviewSinglePhoto extends PhotoPage {
  static {
    Classes.createClass(VehicleReviewSinglePhoto, 'core.ui.review.VehicleReviewSinglePhoto');
  }

  protected override readonly m_imageId = 'vehicleReviewImage';
  protected override readonly m_emptyId = 'vehicleReviewImageDescription';
  protected override readonly m_lockDelay = 10_000;

  private m_reviewId: string | number = '';
  private m_wanted?: VehicleReviewPhotoListItem;

  setVehicleReviewId(reviewId: string | number): void {
    this.m_reviewId = reviewId;
  }

  /** The photo that the review asks for. */
  setCurrentPageData(wanted: VehicleReviewPhotoListItem): void {
    this.m_wanted = wanted;
  }

  protected override getTopic(): unknown {
    return this.m_wanted;
  }

  override doActivate(move: PageMove): Outcome {
    const wanted = this.m_wanted!;
    const name = wanted.getName() ?? '';
    this.ui<Label>('vehicleReviewPhotoTitle')!.setText(name);
    this.ui<Label>('vehicleReviewPhotoHint')!.setText(wanted.getDescription() ?? '');
    this.jq('vehicleReviewExampleImage').attr('class', `halvern-Image-${wanted.getCodeName()}`);
    this.jq(this.m_imageId).attr('alt', name);
    return super.doActivate(move);
  }

  technicalControlPhotoSet(uri: string): Upload {
    const { app } = appDomain;
    const reviewId = this.m_reviewId;
    const fields = {
      sessionid: app.getUser().getSessionId() ?? '',
      contractid: app.getVehicleReviewManager().getContractId(reviewId),
      technicalphotoid: this.m_wanted!.getId(),
      technicalcontrolid: reviewId,
    };
    const upload = ResServer.imageUpload(uri, fields, undefined, urls.TECHNICAL_CONTROL_PHOTO_SET_URL);
    // The user may be back at the review already.
    return upload.done(() => this.getReviewPage().reload(reviewId));
  }

  protected override upload(photo: string): Upload {
    return this.technicalControlPhotoSet(photo);
  }

  protected override onSent(): void {
    this.returnTo('vehicleReviewPage');
  }

  protected override tellFailure(failure: UploadFailure): void {
    tellFailure(failure, { page: this });
  }

  private getReviewPage(): IVehicleReview {
    return this.findPageContainer()!.getPage<IVehicleReview>('vehicleReviewPage')!;
  }
}

export type IVehicleReviewSinglePhoto = VehicleReviewSinglePhoto;
