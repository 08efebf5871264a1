import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Consts } from '#core/consts/Consts';
import { Classes } from '#core/system/Classes';
import { type PictureOptions, takePicture } from '#platform/camera';
import { getScreenSize } from '#platform/screen';
import type { ICamera } from './ICamera';

const WIDTH = 2048;

/** The phone's back camera. Who asks while it is open waits for the same photo. */
export class Camera implements ICamera {
  static {
    Classes.createClass(Camera, 'core.media.Camera');
  }

  /** A photo has the proportions of the screen. */
  static get PHOTO_CAMERA_OPTIONS(): PictureOptions {
    const { width, height } = getScreenSize();
    return { targetWidth: WIDTH, targetHeight: (width / height) * WIDTH, quality: 100 };
  }

  static {
    Consts.copyTo(Camera);
  }

  private m_capture?: Outcome<[uri: string], [message: string]>;

  constructor(private readonly m_options: Partial<PictureOptions> = {}) {}

  getPicture(): Outcome<[uri: string], [message: string]> {
    if (this.m_capture?.state() === 'pending') return this.m_capture;
    const photo = takePicture({ ...Camera.PHOTO_CAMERA_OPTIONS, ...this.m_options });
    this.m_capture = fromPromise(photo.catch((error: Error) => Promise.reject(error.message)));
    return this.m_capture;
  }
}
