import { Observable } from '#core/base/Observable';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IPinManager } from './IPinManager';

const KEY = 'pin';

/** Whoever is there has entered the right PIN, or set a new one. */
export const UNLOCKED = 'UNLOCKED';

/**
 * Keeps the PIN in the application's storage, which encrypts it, beside the login and password that it
 * guards. Whoever came by an address is a guest on this phone: his PIN lasts as long as his session.
 */
export class PinManager extends Observable implements IPinManager {
  static {
    Classes.createClass(PinManager, 'core.user.PinManager');
  }

  private m_guestPin = '';

  getPin(): string | null {
    return isGuest() ? this.m_guestPin : appDomain.app.getLocalStorage().getItem(KEY);
  }

  setPin(pin: string): void {
    if (isGuest()) this.m_guestPin = pin;
    else {
      appDomain.app.getLocalStorage().setItem(KEY, pin);
      // Without a PIN nobody is remembered: anybody could set one.
      if (pin) appDomain.app.getUser().getUserLoader().rememberLoginPass();
    }
    if (pin) this.trigger(UNLOCKED);
  }

  clearPin(): void {
    this.setPin('');
  }

  validate(pin: string): boolean {
    const isRight = Boolean(pin) && pin === this.getPin();
    if (isRight) this.trigger(UNLOCKED);
    return isRight;
  }
}

const isGuest = (): boolean => appDomain.app.getUser().getUserLoader().getIsGuest();
