import { Deferred, type Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { alert } from '#platform/dialogs';
import type { PushOptions } from '#platform/push';
import { BasePushManager } from './BasePushManager';

export class IOSPushManager extends BasePushManager {
  static {
    Classes.createClass(IOSPushManager, 'core.system.push.IOSPushManager');
  }

  protected override getOptions(): PushOptions {
    return { ios: { badge: true, sound: true, alert: true, clearBadge: true } };
  }

  /** The user has to act before another attempt makes sense. */
  protected override onStartFailed(message: string): Outcome<[], [message: string]> {
    alert(message, Strings.get('ERROR'), Strings.get('OK'), () => undefined);
    return new Deferred<[], [message: string]>().promise();
  }
}
