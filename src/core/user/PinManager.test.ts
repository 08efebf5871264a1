import { expect, test } from 'vitest';
import type { IApplication } from '#core/application/IApplication';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { PinManager } from './PinManager';

test('a PIN holds across restarts, digit for digit, until it is cleared', () => {
  appDomain.app = { getLocalStorage: () => new LocalStorage() } as unknown as IApplication;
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
});
