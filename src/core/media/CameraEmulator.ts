import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ICamera } from './ICamera';

/** A camera that always gives the same photo. */
export class CameraEmulator implements ICamera {
  static {
    Classes.createClass(CameraEmulator, 'core.media.CameraEmulator');
  }

  getPicture(): Outcome<[uri: string], [message: string]> {
    return resolved('res/images/photo1.jpg');
  }
}
