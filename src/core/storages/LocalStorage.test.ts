import { beforeEach, expect, test } from 'vitest';
import { LocalStorage } from './LocalStorage';

const application = new LocalStorage();

beforeEach(() => {
  for (const key of LocalStorage.CREDENTIAL_KEYS) application.removeItem(key);
  localStorage.clear();
});

test('values are texts, and an empty one differs from none', () => {
  expect(application.getItem('a')).toBeNull();
  for (const value of ['', true, 12, null]) {
    expect(application.setItem('a', value)).toBe(true);
    expect(application.getItem('a')).toBe(String(value));
  }
  application.removeItem('a');
  expect(application.getItem('a')).toBeNull();
});

test('a tag stands before the key; without one the key is plain', () => {
  LocalStorage.createTaggedStorage('T').setItem('k', 'tagged');
  expect(application.getItem('T_k')).toBe('tagged');
  LocalStorage.createTaggedStorage('').setItem('k', 'plain');
  expect(application.getItem('k')).toBe('plain');
});

test('credentials never stand in the clear, also those that an earlier installation left there', () => {
  localStorage.setItem('pin', '1111');
  expect(application.getItem('pin')).toBe('1111');
  expect(localStorage.getItem('pin')).toBeNull();
  localStorage.setItem('pin', '1111');
  application.setItem('pin', '2222');
  expect([application.getItem('pin'), localStorage.getItem('pin')]).toEqual(['2222', null]);
  localStorage.setItem('pin', '1111');
  application.removeItem('pin');
  expect(application.getItem('pin')).toBeNull();
  LocalStorage.createTaggedStorage('T').setItem('pin', '3333');
  expect([application.getItem('pin'), localStorage.getItem('T_pin')]).toEqual([null, '3333']);
});

test('a full store keeps what it had', () => {
  application.setItem('a', 'old');
  expect(application.setItem('a', 'x'.repeat(20_000_000))).toBe(false);
  expect(application.getItem('a')).toBe('old');
});
