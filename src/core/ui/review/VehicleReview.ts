import type { Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import type { Notice } from '#core/ui/common/Notice';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { askUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import type { IVehicleReviewListControl } from './VehicleReviewListControl';
import type { IVehicleReviewMultiplePhoto } from './VehicleReviewMultiplePhoto';

/** What a review asks for, and what of it is done. It is loaded at every visit. */
export class VehicleReview extends Page<IVehicleReviewListControl> {
  static {
    Classes.createClass(VehicleReview, 'core.ui.review.VehicleReview');
  }

  protected override m_titleId = 'REVIEW';

  private m_reviewId?: string | number;
  private readonly m_wait = new Wait(this);
  private m_completion?: Outcome;

  override onCreated(): void {
    super.onCreated();
    this.ui('addDamageButton')!.on('vclick', () => this.addDamage());
    this.ui('finishVehicleReview')!.on('vclick', () => this.finish());
    this.ui('retryButton')!.on('vclick', () => this.load());
  }

  protected override onBackButtonClick(): void {
    this.returnTo('reviewListPage');
  }

  /** The review that the page shows when it opens next. */
  setVehicleReviewId(reviewId: string | number): void {
    this.m_reviewId = reviewId;
    this.getControl().setVehicleReviewId(reviewId);
  }

  protected override getTopic(): unknown {
    return this.m_reviewId !== undefined;
  }

  override doActivate(move: PageMove): Outcome {
    const review = appDomain.app.getVehicleReviewManager().getReview(this.m_reviewId!);
    this.ui<Label>('header')!.setText(review?.getTrackerName() || Strings.get('REVIEW'));
    this.load();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.m_wait.end();
    this.clear();
  }

  /** What a review asks for has changed since the page was opened: one photo more is there. */
  reload(reviewId: string | number): void {
    if (this.isSeen() && reviewId === this.m_reviewId) this.load();
  }

  private load(): void {
    const manager = appDomain.app.getVehicleReviewManager();
    this.getNotice().setVisible(false);
    this.m_wait
      .follow(manager.getVehicleReviewDetails(this.m_reviewId!))
      .done(() => {
        const [checks, photos] = [manager.getVehicleReviewChecksList(), manager.getVehicleReviewPhotosList()];
        const isEmpty = !checks.getLength() && !photos.getLength();
        if (isEmpty) this.getNotice().tell();
        else this.getControl().load(checks, photos);
        this.jq('damages').prop('hidden', isEmpty);
      })
      .fail((...failure) => {
        this.clear();
        this.getNotice().tell(failure);
        tellFailure(failure, { textId: 'SOMETHING_WENT_WRONG' });
      });
  }

  private clear(): void {
    this.getControl().clear();
    this.jq('damages').prop('hidden', true);
    this.getNotice().setVisible(false);
  }

  private addDamage(): void {
    this.leadTo<IVehicleReviewMultiplePhoto>('vehicleReviewMultiplePhotoPage', (page) => {
      page.onCarouselLoad();
      page.setVehicleReviewId(this.m_reviewId!);
    });
  }

  private finish(): void {
    const reviewId = this.m_reviewId!;
    askUser('FINISH_VEHICLE_REVIEW_CONFIRM').done(() => this.complete(reviewId));
  }

  private complete(reviewId: string | number): void {
    if (this.m_completion?.state() === 'pending') return;
    this.m_completion = new Wait(this)
      .follow(appDomain.app.getVehicleReviewManager().vehicleReviewComplete(reviewId))
      .fail((...failure) => tellFailure(failure, { textId: 'SOMETHING_WENT_WRONG', page: this }));
    this.whenHere(this.m_completion).done(() => this.returnTo('reviewListPage'));
  }

  private getNotice(): Notice {
    return this.ui<Notice>('vehicleReviewEmptyCheckPhoto')!;
  }

  protected override getControl(): IVehicleReviewListControl {
    return this.ui<IVehicleReviewListControl>('vehicleReviewListControl')!;
  }
}

export type IVehicleReview = VehicleReview;
