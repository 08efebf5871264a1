import { Classes } from '#core/system/Classes';
import { AndroidPush } from './AndroidPush';

/** Looks like one of an Android phone. */
export class WindowPush extends AndroidPush {
  static {
    Classes.createClass(WindowPush, 'core.system.push.WindowPush');
  }
}
