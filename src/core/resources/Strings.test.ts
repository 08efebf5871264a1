import { afterEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import { provideModules } from '#core/system/loadModule';
import { Strings } from './Strings';

afterEach(() => {
  appDomain.appName = undefined;
});

const failing = () => Promise.reject(new Error('missing'));

test('a text comes from the locale, then from the default table', async () => {
  appDomain.strings = {
    HELLO: 'Hello',
    EMPTY: 'filled',
    ONLY: 'default',
    NOTHING: () => undefined,
    SPEED: (speed: number, system: string) => `${speed} ${system}`,
  };
  const load = vi.fn(async () => {
    appDomain.strings_xx_yy = { HELLO: 'Bonjour', EMPTY: '', ONLY: null, MONTHS: ['Jan', 'Feb'] };
  });
  provideModules({ 'res/locale/xx_YY/strings': load });
  await Strings.setLocale('xx-YY');
  await Strings.setLocale('xx_yy');
  expect(load).toHaveBeenCalledTimes(1);
  expect(Strings.getLocale()).toBe('xx_yy');
  expect(['HELLO', 'EMPTY', 'ONLY', 'NONE', 'constructor', 'NOTHING'].map((id) => Strings.get(id))).toEqual([
    'Bonjour',
    '',
    'default',
    '',
    '',
    '',
  ]);
  expect(Strings.get<string[]>('MONTHS')).toEqual(['Jan', 'Feb']);
  expect(Strings.get('SPEED', 5, 'US')).toBe('5 US');
  expect(Strings.get('NONE', { nullIfNotFound: true })).toBeNull();
  expect(Strings.get('NONE', { idIfNotFound: true })).toBe('NONE');
});

test('without its table a locale is in English; without that one too it fails, and can be tried again', async () => {
  let isOnline = false;
  provideModules({
    'res/locale/en_US/strings': async () => {
      if (!isOnline) throw new Error('offline');
      appDomain.strings_en_us = { HELLO: 'Hi' };
    },
  });
  const failed = vi.fn();
  Strings.setLocale('xx_ZZ').fail(failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledWith());
  isOnline = true;
  await Strings.setLocale('xx_ZZ');
  expect(Strings.get('HELLO')).toBe('Hi');
});

test('a table without texts leaves the application in English', async () => {
  provideModules({ 'res/locale/xx_EE/strings': async () => {} });
  await Strings.setLocale('xx_EE');
  expect([Strings.get('HELLO'), Strings.getLocale()]).toEqual(['Hi', 'en_us']);
});

test('what a server names is looked up among words, not among formats', async () => {
  appDomain.strings = { Ignition: 'Zündung', TIME: () => 'now', DATE: '{day}.{month}' };
  expect(['Ignition', 'TIME', 'DATE', 'Door'].map((name) => Strings.getWord(name))).toEqual([
    'Zündung',
    '',
    '',
    '',
  ]);
});

test('a variant of the application adds what tables it has', async () => {
  appDomain.appName = 'lite';
  provideModules({
    'res/locale/xx_VV/strings': async () => {
      await vi.waitFor(() => expect(appDomain.strings_lite).toBeDefined());
      appDomain.strings_xx_vv = { HELLO: 'Hej', BYE: 'Hej då' };
    },
    'res/locale/xx_VV/strings_xx_VV_lite': failing,
    'res/locale/strings_lite': async () => {
      appDomain.strings_lite = { BYE: 'Bye, lite' };
    },
  });
  await Strings.setLocale('xx_VV');
  expect([Strings.get('HELLO'), Strings.get('BYE')]).toEqual(['Hej', 'Bye, lite']);
});
