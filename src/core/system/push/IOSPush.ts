import { Classes } from '#core/system/Classes';
import { push } from '#platform/push';
import { BasePush } from './BasePush';

interface IOSPayload {
  alert: string;
  sound: string;
  badge: number;
}

export class IOSPush extends BasePush<IOSPayload> {
  static {
    Classes.createClass(IOSPush, 'core.system.push.IOSPush');
  }

  getMessage(): string | undefined {
    return this.m_payload.alert;
  }

  getSound(): string | undefined {
    return this.m_payload.sound;
  }

  getBadge(): number | undefined {
    return this.m_payload.badge;
  }

  showAppBadgeNumber(): void {
    push.setBadge(this.getBadge() ?? 0);
  }
}
