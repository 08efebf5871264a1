import { Classes } from '#core/system/Classes';
import { BasePush } from './BasePush';

interface AndroidPayload {
  message: string;
  soundname: string;
  /** Whether it came while the user had the application in front of him, or started it. */
  foreground: boolean;
  coldstart: boolean;
  msgcnt: string;
}

export class AndroidPush extends BasePush<AndroidPayload> {
  static {
    Classes.createClass(AndroidPush, 'core.system.push.AndroidPush');
  }

  getMessage(): string | undefined {
    return this.m_payload.message;
  }

  getSound(): string | undefined {
    return this.m_payload.soundname;
  }

  getForeground(): boolean | undefined {
    return this.m_payload.foreground;
  }

  getColdStart(): boolean | undefined {
    return this.m_payload.coldstart;
  }

  getMsgCnt(): string | undefined {
    return this.m_payload.msgcnt;
  }
}
