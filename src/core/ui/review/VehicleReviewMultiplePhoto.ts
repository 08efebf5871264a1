import $ from 'jquery';
import { type Outcome, resolved } from '#core/base/Deferred';
import { CameraFactory, TAKE_PHOTO_CAMERA_OPTIONS } from '#core/media/CameraFactory';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Carousel } from '#core/ui/common/more/Carousel';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { takePhoto } from '#core/ui/records/takePhoto';
import { DamagePhotos } from './DamagePhotos';

/** Milliseconds from a shot to the return of the PIN lock. */
const LOCK_DELAY = 1000;

const MAX_PHOTOS = 10;

/**
 * Takes photos of damages, and sends them with a review. Those that are not sent off go when the user leaves; of the
 * others he finds here what did not arrive.
 */
export class VehicleReviewMultiplePhoto extends Page {
  static {
    Classes.createClass(VehicleReviewMultiplePhoto, 'core.ui.review.VehicleReviewMultiplePhoto');
  }

  private readonly m_camera = CameraFactory.createInstance(TAKE_PHOTO_CAMERA_OPTIONS);
  private m_carousel?: Carousel;
  private m_reviewId?: string | number;
  private readonly m_photosByReview = new Map<string | number, DamagePhotos>();
  /** Those that the page shows. */
  private m_photos?: DamagePhotos;
  /** For those to arrive. */
  private readonly m_wait = new Wait(this);
  /** From the opening of the camera until the photo is ready. */
  private m_isCapturing = false;

  override onCreated(): void {
    super.onCreated();
    this.ui('vehicleReviewPhotoButton')!.on('vclick', () => this.takePhoto());
    this.ui('removePhotoElement')!.on('vclick', () => this.removePhoto());
    this.ui('donePhotoButton')!.on('vclick', () => this.sendPhotos());
  }

  /** Whoever opens the page calls it first. */
  onCarouselLoad(): void {
    const [frame] = this.jq('forcecentered_vehicleReview').get();
    const [pagesBar] = this.findJQ('.halvern-Pages-Nav').get();
    this.m_carousel ??= new Carousel(frame!, { pagesBar });
  }

  setVehicleReviewId(reviewId: string | number): void {
    this.m_reviewId = reviewId;
  }

  protected override getTopic(): unknown {
    return this.m_reviewId !== undefined;
  }

  override doActivate(move: PageMove): Outcome {
    if (!this.isReturn(move)) {
      this.m_photos = this.findPhotos(this.m_reviewId!);
      this.waitForPhotos();
    }
    this.showPhotos();
    return super.doActivate(move);
  }

  override remove(): void {
    for (const photos of this.m_photosByReview.values())
      (photos.getSending() ?? resolved()).always(() => photos.clear());
    super.remove();
  }

  private findPhotos(reviewId: string | number): DamagePhotos {
    for (const [id, photos] of this.m_photosByReview) {
      if (photos.getIsKept()) continue;
      photos.clear();
      this.m_photosByReview.delete(id);
    }
    const photos = this.m_photosByReview.get(reviewId) ?? new DamagePhotos(reviewId);
    this.m_photosByReview.set(reviewId, photos);
    return photos;
  }

  private showPhotos(): void {
    const uris = this.m_photos?.getUris() ?? [];
    const isSending = this.m_photos?.getIsSending() ?? false;
    const images = uris.map((src, index) =>
      $('<div class="halvern-Photo">').append(
        $('<img>').attr({
          id: `imagePreview${index}`,
          class: 'halvern-ImagePreview',
          src,
          alt: `${Strings.get('REVIEW_PHOTO')} ${index + 1}`,
        }),
      ),
    );
    this.jq('vehicleReviewMultiplePhotoList').empty().append(images);
    this.jq('imagePreviewContainer').prop('hidden', uris.length > 0);
    this.jq('vehicleReviewMultiplePhotoContainer').prop('hidden', !uris.length);
    this.m_carousel?.reload();
    this.jq('removePhotoElement').css('visibility', uris.length && !isSending ? '' : 'hidden');
    const isBusy = isSending || this.m_isCapturing;
    this.ui('donePhotoButton')!.setDisabled(!uris.length || isBusy);
    this.ui('vehicleReviewPhotoButton')!.setDisabled(uris.length >= MAX_PHOTOS || isBusy);
  }

  private takePhoto(): void {
    const photos = this.m_photos!;
    this.m_isCapturing = true;
    this.showPhotos();
    takePhoto(this.m_camera, LOCK_DELAY)
      .done((uri) => photos.add(uri))
      .always(() => {
        this.m_isCapturing = false;
        this.showPhotos();
      })
      .done(() => {
        if (photos === this.m_photos) this.m_carousel?.activate(photos.getUris().length - 1);
      });
  }

  private removePhoto(): void {
    this.m_photos!.remove(this.m_carousel!.getActive());
    this.showPhotos();
  }

  private sendPhotos(): void {
    const photos = this.m_photos!;
    const update = () => {
      if (photos === this.m_photos) this.showPhotos();
    };
    photos
      .send(update)
      .done(() => tellUser('DAMAGES_SENT'))
      .fail((...failure) => {
        update();
        tellFailure(failure, { page: this });
      });
    this.waitForPhotos();
    update();
  }

  private waitForPhotos(): void {
    const sending = this.m_photos!.getIsSending() && this.m_photos!.getSending();
    if (sending) this.whenHere(sending, this.m_wait).done(() => this.returnTo('vehicleReviewPage'));
  }
}

export type IVehicleReviewMultiplePhoto = VehicleReviewMultiplePhoto;
