import { expect, test } from 'vitest';
import { settings } from '#platform/settings';
import { Consts } from './Consts';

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
