import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PushOptions } from '#platform/push';
import { BasePushManager } from './BasePushManager';

/** Asks nobody and always succeeds, for runs without a phone. */
export class PushManagerEmulator extends BasePushManager {
  static {
    Classes.createClass(PushManagerEmulator, 'core.system.push.PushManagerEmulator');
  }

  protected override getOptions(): PushOptions {
    return {};
  }

  protected override doServiceRegister(): Outcome<[], [message: string]> {
    this.m_regId = '11111111';
    return resolved();
  }

  protected override doCrmRegister(): Outcome<[], []> {
    return resolved();
  }
}
