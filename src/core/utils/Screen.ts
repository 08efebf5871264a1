import { Classes } from '#core/system/Classes';
import { keepAwake } from '#platform/screen';

/** The phone's screen. */
export class Screen {
  static {
    Classes.createClass(Screen, 'core.utils.Screen');
  }

  /** Keeps the screen on, or lets it go dark again. */
  static disableSleeping(disable: boolean): void {
    keepAwake(disable);
  }
}
