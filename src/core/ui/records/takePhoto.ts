import type { Outcome } from '#core/base/Deferred';
import type { ICamera } from '#core/media/ICamera';
import { appDomain } from '#core/system/appDomain';

/** Milliseconds that the user may be away with the camera before he needs his PIN. */
const SHOT_TIME = 60_000;

/** Opens the camera. The PIN lock returns so many milliseconds after it has closed. */
export function takePhoto(camera: ICamera, lockDelay: number): Outcome<[uri: string], [message: string]> {
  const uiManager = appDomain.app.getUIManager();
  uiManager.disablePin(SHOT_TIME);
  return camera.getPicture().always(() => uiManager.enablePin(lockDelay));
}
