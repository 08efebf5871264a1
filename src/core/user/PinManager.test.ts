import { expect, test, vi } from 'vitest';
import type { IUser } from './IUser';
import { PinManager } from './PinManager';
import { putApp } from './putApp.fixture';

test('a PIN holds across restarts, digit for digit, until it is cleared; that of a guest for his session', () => {
  const loader = { getIsGuest: () => isGuest, rememberLoginPass: vi.fn() };
  let isGuest = false;
  let session = 'S';
  const user = { getUserLoader: () => loader, getSessionId: () => session };
  putApp({ getUser: () => user as unknown as IUser });
  const pins = new PinManager();
  expect(pins.getPin()).toBeNull();
  expect(pins.validate('0000')).toBe(false);
  pins.setPin('0042');
  const next = new PinManager();
  expect(next.getPin()).toBe('0042');
  expect(next.validate('0042')).toBe(true);
  expect(next.validate('42')).toBe(false);
  next.clearPin();
  expect(new PinManager().getPin()).toBe('');
  expect(next.validate('')).toBe(false);

  next.setPin('0042');
  isGuest = true;
  next.setPin('7777');
  expect([next.validate('7777'), next.validate('0042')]).toEqual([true, false]);
  expect(new PinManager().getPin()).toBe('7777');
  session = 'T';
  expect(new PinManager().getPin()).toBe('');
  // The browser's history still leads to the first session.
  new PinManager().setPin('8888');
  session = 'S';
  expect(new PinManager().getPin()).toBe('7777');
  isGuest = false;
  expect([next.getPin(), loader.rememberLoginPass.mock.calls.length]).toEqual(['0042', 2]);
});
