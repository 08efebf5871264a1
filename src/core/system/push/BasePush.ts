import { Classes } from '#core/system/Classes';
import type { IPush } from './IPush';

/** A notification as one kind of phone hands it over. */
export abstract class BasePush<Payload extends object> implements IPush {
  static {
    Classes.createClass(BasePush, 'core.system.push.BasePush');
  }

  constructor(protected m_payload: Partial<Payload> = {}) {}

  load(payload: Partial<Payload>): void {
    this.m_payload = payload;
  }

  abstract getMessage(): string | undefined;
  abstract getSound(): string | undefined;
}
