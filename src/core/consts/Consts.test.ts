import { expect, test } from 'vitest';
import { settings } from '#platform/settings';
import { Consts } from './Consts';
import { type AppConsts, consts } from './constants';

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

test('a deployment sets constants that the table reads from the settings or makes anew each time', () => {
  const shipped = Object.getOwnPropertyDescriptors(consts);
  const values: object = { GOOGLE_MAP_KEY: 'its own', GOOGLE_MAP_OPTIONS: { zoomControl: false } };
  Consts.configure(values as Partial<AppConsts>);
  const [key, options] = [consts.GOOGLE_MAP_KEY, consts.GOOGLE_MAP_OPTIONS()];
  Object.defineProperties(consts, shipped);
  expect([key, options]).toEqual(['its own', { zoomControl: false }]);
});
