import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IPinManager } from './IPinManager';

const KEY = 'pin';

/** Keeps the PIN in the application's storage, which encrypts it. */
export class PinManager implements IPinManager {
  static {
    Classes.createClass(PinManager, 'core.user.PinManager');
  }

  private m_pin = appDomain.app.getLocalStorage().getItem(KEY);

  getPin(): string | null {
    return this.m_pin;
  }

  setPin(pin: string): void {
    this.m_pin = pin;
    appDomain.app.getLocalStorage().setItem(KEY, pin);
  }

  clearPin(): void {
    this.setPin('');
  }

  validate(pin: string): boolean {
    return Boolean(pin) && pin === this.m_pin;
  }
}
