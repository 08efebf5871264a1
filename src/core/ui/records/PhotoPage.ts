import { type Outcome, resolved } from '#core/base/Deferred';
import { CameraFactory, TAKE_PHOTO_CAMERA_OPTIONS } from '#core/media/CameraFactory';
import type { Upload, UploadFailure } from '#core/net/ResServer';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import { Wait } from '#core/ui/common/Wait';
import { releasePicture } from '#platform/camera';
import { takePhoto } from './takePhoto';

/**
 * A page on which the user takes one photo and sends it. The photo goes when he leaves, though not for the PIN
 * page. What he has sent off is sent to the end wherever he is, but touches the page only while it shows that photo.
 */
export abstract class PhotoPage extends Page {
  static {
    Classes.createClass(PhotoPage, 'core.ui.PhotoPage');
  }

  /** The element that shows the photo, and the one in its place while there is none. */
  protected abstract readonly m_imageId: string;
  protected abstract readonly m_emptyId: string;
  /** Milliseconds from the shot to the return of the PIN lock. */
  protected abstract readonly m_lockDelay: number;

  private readonly m_camera = CameraFactory.createInstance(TAKE_PHOTO_CAMERA_OPTIONS);
  private m_isCapturing = false;
  private m_photo?: string;
  /** For the photo that the page shows to arrive. What is typed until then would be lost. */
  private readonly m_sending = new Wait(this, 'input');
  private m_upload: Outcome = resolved();

  override onCreated(): void {
    super.onCreated();
    this.ui('takePhotoButton')!.on('vclick', () => this.takePhoto());
    this.ui('removePhotoElement')?.on('vclick', () => this.setPhoto());
    this.ui('sendPhotoButton')!.on('vclick', () => this.sendPhoto());
    const $image = this.jq(this.m_imageId);
    $image.on('load', () => {
      const { naturalWidth, naturalHeight } = $image[0] as HTMLImageElement;
      const isWide = naturalWidth > naturalHeight;
      $image.toggleClass('halvern-ImagePreview-Height-Auto', isWide);
      $image.toggleClass('halvern-ImagePreview-Width-Auto', !isWide);
    });
    this.setPhoto();
  }

  protected override beginVisit(): void {
    this.setPhoto();
  }

  override remove(): void {
    this.setPhoto();
    super.remove();
  }

  protected abstract upload(photo: string): Upload;

  /** The photo has arrived, and its user is still on the page. */
  protected abstract onSent(): void;

  protected abstract tellFailure(failure: UploadFailure): void;

  private takePhoto(): void {
    this.m_isCapturing = true;
    this.updateButtons();
    takePhoto(this.m_camera, this.m_lockDelay)
      .always(() => {
        this.m_isCapturing = false;
      })
      .done((photo) => this.setPhoto(photo))
      .fail(() => this.setPhoto());
  }

  private setPhoto(photo?: string): void {
    const old = this.m_photo;
    this.m_sending.end();
    if (old) this.m_upload.always(() => releasePicture(old));
    this.m_photo = photo;
    this.jq(this.m_imageId)
      .attr('src', photo ?? null)
      .prop('hidden', !photo);
    this.jq(this.m_emptyId).prop('hidden', Boolean(photo));
    this.updateButtons();
  }

  /** Whether all stands there that goes along with the photo. */
  protected isWhole(): boolean {
    return true;
  }

  protected updateButtons(): void {
    const isReady = Boolean(this.m_photo) && !this.m_isCapturing;
    this.ui('sendPhotoButton')!.setDisabled(!isReady || !this.isWhole());
    this.ui('removePhotoElement')?.setVisible(isReady);
  }

  private sendPhoto(): void {
    if (!this.m_photo || this.m_sending.getIsOn()) return;
    const user = appDomain.app.getUser();
    this.m_upload = this.upload(this.m_photo).fail((...failure) => {
      if (user === appDomain.app.getUser()) this.tellFailure(failure);
    });
    this.whenHere(this.m_upload, this.m_sending).done(() => {
      this.setPhoto();
      this.onSent();
    });
  }
}
