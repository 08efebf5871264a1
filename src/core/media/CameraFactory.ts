import { Classes } from '#core/system/Classes';
import type { PictureOptions } from '#platform/camera';
import { Camera } from './Camera';
import type { ICamera } from './ICamera';

/** How the pages take photos that their users send. */
export const TAKE_PHOTO_CAMERA_OPTIONS: Partial<PictureOptions> = { quality: 100, correctOrientation: true };

/** Makes cameras; the options go over their own. */
export class CameraFactory {
  static {
    Classes.createClass(CameraFactory, 'core.media.CameraFactory');
  }

  static createInstance(options?: Partial<PictureOptions>): ICamera {
    return new Camera(options);
  }
}
