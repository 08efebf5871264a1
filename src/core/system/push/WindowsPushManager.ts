import { Classes } from '#core/system/Classes';
import type { PushOptions } from '#platform/push';
import { BasePushManager } from './BasePushManager';

export class WindowsPushManager extends BasePushManager {
  static {
    Classes.createClass(WindowsPushManager, 'core.system.push.WindowsPushManager');
  }

  protected override getOptions(): PushOptions {
    return { windows: {} };
  }
}
