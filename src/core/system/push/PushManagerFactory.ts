import { Classes } from '#core/system/Classes';
import { AndroidPushManager } from './AndroidPushManager';
import type { IPushManager } from './IPushManager';

export class PushManagerFactory {
  static {
    Classes.createClass(PushManagerFactory, 'core.system.push.PushManagerFactory');
  }

  static createInstance(): IPushManager {
    return new AndroidPushManager();
  }
}
