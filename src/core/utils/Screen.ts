import { Classes } from '#core/system/Classes';
import { keepAwake } from '#platform/screen';

/** The phone's screen. */
export class Screen {
  static {
    Classes.createClass(Screen, 'core.utils.Screen');
  }

  private static readonly s_users = new Set<object>();

  /** Keeps the screen on for somebody, or lets it go dark again when nobody else needs it. */
  static disableSleeping(disable: boolean, user: object = Screen): void {
    if (disable) Screen.s_users.add(user);
    else Screen.s_users.delete(user);
    keepAwake(Screen.s_users.size > 0);
  }
}
