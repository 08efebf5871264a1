import { Observable } from '#core/base/Observable';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { readJson } from '#core/utils/readJson';
import type { IPinManager } from './IPinManager';
import { isGuest } from './isGuest';

const KEY = 'pin';
/** The PINs of the latest guests, each by his session. Those of earlier ones are over long since. */
const GUEST_KEY = 'guestPin';
const KEPT_GUESTS = 50;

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
    if (!isGuest()) return appDomain.app.getLocalStorage().getItem(KEY);
    return this.m_guestPin || (readGuestPins()[getSession() ?? ''] ?? '');
  }

  setPin(pin: string): void {
    const storage = appDomain.app.getLocalStorage();
    if (isGuest()) {
      this.m_guestPin = pin;
      const pins = Object.entries({ ...readGuestPins(), [getSession() ?? '']: pin }).slice(-KEPT_GUESTS);
      storage.setItem(GUEST_KEY, JSON.stringify(Object.fromEntries(pins)));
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

const readGuestPins = (): Record<string, string | undefined> =>
  readJson(appDomain.app.getLocalStorage().getItem(GUEST_KEY)) ?? {};
