import { expect, onTestFinished, test, vi } from 'vitest';
import { settings } from '#platform/settings';
import { Consts } from './Consts';
import { consts } from './constants';

test('a class takes what the table knows of its constants, and hears of settings that come later', () => {
  class Finder {
    static readonly ODOMETER_NAME: string = 'own';
    static readonly OTHER: string = 'own';
    static readonly APP_MAP_KEY: string = '';
    static {
      Consts.copyTo(Finder);
    }
    static readonly VERSION: string = 'declared later';
  }
  settings.appMapKey = 'from the settings';
  expect({ ...Finder }).toEqual({
    ODOMETER_NAME: 'Odometer',
    OTHER: 'own',
    APP_MAP_KEY: 'from the settings',
    VERSION: 'declared later',
  });
});

test('a deployment sets constants that are read from elsewhere or made anew each time, and parts of others', () => {
  const shipped = Object.getOwnPropertyDescriptors(consts);
  onTestFinished(() => void Object.defineProperties(consts, shipped));
  const { mapTypeId } = consts.GOOGLE_MAP_OPTIONS();
  Consts.configure({
    GOOGLE_MAP_KEY: 'its own',
    VERSION: '3.0',
    GOOGLE_MAP_OPTIONS: { zoomControl: false },
    USER_CACHE_PARAMS: { userData: true },
  });
  expect([consts.GOOGLE_MAP_KEY, consts.VERSION()]).toEqual(['its own', '3.0']);
  expect(consts.GOOGLE_MAP_OPTIONS()).toMatchObject({ zoomControl: false, mapTypeId });
  expect(consts.USER_CACHE_PARAMS).toMatchObject({ userData: true, loginPass: true });
});

test('a constant that nobody reads, or that nobody could read, is told', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  Consts.configure({ PHONE_COUNTRY: 49, STRING_LOCALES: 'de_DE', CHECK_VERSION: 'false', PAGE_LENGTH: 7 });
  class List {
    static readonly PAGE_LENGTH: number = 5;
    static {
      Consts.copyTo(List);
    }
  }
  Consts.tellUnread();
  expect(List.PAGE_LENGTH).toBe(7);
  expect(warn.mock.calls.flat()).toEqual([
    expect.stringMatching(/need a list .* for "STRING_LOCALES"/),
    expect.stringContaining('need a true or false for "CHECK_VERSION"'),
    expect.stringContaining('nobody reads: "PHONE_COUNTRY"'),
  ]);
  expect(consts.STRING_LOCALES).toContain('en_US');
});
