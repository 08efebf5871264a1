import { Consts } from '#core/consts/Consts';
import type { RequestData } from '#core/net/hvAjax';
import { Classes } from '#core/system/Classes';
import type { PushOptions } from '#platform/push';
import { BasePushManager } from './BasePushManager';

export class AndroidPushManager extends BasePushManager {
  static {
    Classes.createClass(AndroidPushManager, 'core.system.push.AndroidPushManager');
  }

  /** What the phone's push service knows the sender of this application's notifications by. */
  static readonly ANDROID_PUSH_SENDER_ID: string = '';

  static {
    Consts.copyTo(AndroidPushManager);
  }

  protected override getOptions(): PushOptions {
    return { android: { senderID: AndroidPushManager.ANDROID_PUSH_SENDER_ID, sound: true, vibrate: true } };
  }

  protected override getServerFields(): RequestData {
    return { senderID: AndroidPushManager.ANDROID_PUSH_SENDER_ID, ...super.getServerFields() };
  }
}
