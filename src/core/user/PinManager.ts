import { Observable } from '#core/base/Observable';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { readJson } from '#core/utils/readJson';
import type { IPinManager } from './IPinManager';
import { isGuest } from './isGuest';

const KEY = 'pin';
/** The session and the PIN of the latest guest. */
const GUEST_KEY = 'guestPin';

/** Whoever is there has entered the right PIN, or set a new one. */
export const UNLOCKED = 'UNLOCKED';

/**
 * Keeps the PIN in the application's storage, which encrypts it, beside the login and password that it
 * guards. Whoever came by an address is a guest on this phone: his PIN lasts as long as his session, to which the
 * browser's history still knows the way.
 */
export class PinManager extends Observable implements IPinManager {
  static {
    Classes.createClass(PinManager, 'core.user.PinManager');
  }

  private m_guestPin = '';

  getPin(): string | null {
    const storage = appDomain.app.getLocalStorage();
    if (!isGuest()) return storage.getItem(KEY);
    const [session, pin = ''] = readJson<string[]>(storage.getItem(GUEST_KEY)) ?? [];
    return this.m_guestPin || (session === getSession() ? pin : '');
  }

  setPin(pin: string): void {
    const storage = appDomain.app.getLocalStorage();
    if (isGuest()) {
      this.m_guestPin = pin;
      if (pin) storage.setItem(GUEST_KEY, JSON.stringify([getSession(), pin]));
      else storage.removeItem(GUEST_KEY);
    } else {
      storage.setItem(KEY, pin);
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

const getSession = (): string | undefined => appDomain.app.getUser().getSessionId();
