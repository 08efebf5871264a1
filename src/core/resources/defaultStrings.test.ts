import $ from 'jquery';
import { beforeAll, expect, test } from 'vitest';
import './defaultStrings';
import './localeTables';
import { Strings } from './Strings';
import { fill } from './templates';

beforeAll(async () => {
  await Strings.setLocale('en-US');
});

const MORNING = new Date(2025, 2, 5, 9, 7, 3);

test.each([
  ['DATE_FORMAT_FULL', [MORNING], '09:07:03 05/03/25'],
  ['DATE_FORMAT', [MORNING], '05.03.25'],
  ['DATE_FORMAT', [null], 'No'],
  ['DATE_FORMAT', [new Date(Number.NaN)], 'No'],
  ['TIME_FORMAT_SHORT', [], 'No'],
  ['DATE_PICKER_DATE', [new Date(2025, 0, 5).getTime()], 'Sun 5 January'],
  ['DATE_PICKER_DATE', [new Date(2025, 11, 1).getTime()], 'Mon 1 December'],
  ['DATE_TIME_PICKER_TIME_2HOURS', [545], '09:05'],
  ['ROUTE_REQUEST_INFO', [new Date(2025, 2, 5, 23), new Date(2025, 2, 6, 1)], '05/03/25 23:00 - 01:00'],
  ['FORMAT_TIME', [0], '0 s'],
  ['FORMAT_TIME', [59 / 60], '59 s'],
  ['FORMAT_TIME', [1.5], '1 m'],
  ['FORMAT_TIME', [60], '1 h 0 m'],
  ['FORMAT_TIME', [1500], '1 days 1 h 0 m'],
  ['FORMAT_TIME', [14_400], '10 days 0 h 0 m'],
  ['DATE_FORMAT_INTERVAL', [59_999], '59 s'],
  ['DATE_FORMAT_INTERVAL', [86_400_000], '1 days 0 h 0 m 0 s'],
  ['DATE_FORMAT_INTERVAL', [null], '0 s'],
  ['DATE_FORMAT_INTERVAL', [-691_200_000], '0 s'],
  ['FORMAT_TIME', [Number.NaN], 'No data'],
  ['FORMAT_DIST', [12_349, 'SI'], '12.34 km'],
  ['FORMAT_DIST', [12_349, 'US'], '7.67 ml'],
  ['FORMAT_DIST', [12_349, 'XX'], ''],
  ['FORMAT_DIST_KM_MILE', [5, 'SI'], '5.00 km'],
  ['FORMAT_DIST_KM_MILE', [5, 'US'], '3.11 ml'],
  ['FORMAT_SPEED', [12.35, 'SI'], '12.4 km/h'],
  ['FORMAT_SPEED', [100, 'US'], '62.1 mph'],
  ['FORMAT_SPEED', ['100'], '100.0 km/h'],
  ['FORMAT_SPEED', [undefined], 'No data'],
  ['US_FORMAT_SPEED', [100], '62 mph'],
  ['SI_FORMAT_ANGLE', [12.1], '12º 6\' 0"'],
  ['SI_FORMAT_ANGLE', [59.9997], '59º 59\' 58"'],
  ['SI_FORMAT_ANGLE', [-0.5], '-0º 30\' 0"'],
  ['GEO_COORDS', [-33.5, 151.21], '33º 30\' 0" S, 151º 12\' 36" E'],
  ['LATITUDE', [0], '0º 0\' 0" '],
  ['ENTER_ODOMETER_DATA', ['US'], 'Mile'],
  ['STATUS_DEVICE_ACTIVATION', [0], 'NOT Activated'],
  ['STATUS_DEVICE_ACTIVATION', [5], ''],
  ['INTERVAL_SHORT', ['3'], 'Y'],
  ['INTERVAL_SHORT', [4], ''],
  ['PRODUCT_ABOUT', [], 'Corvane version 2.8.6'],
  [
    'TRACKER_SUPPORT_RESPONSE',
    [17],
    "The message is sent. Number of your demand '17'.\nThe operator will contact you soon.",
  ],
])('%s of %j reads "%s"', (id, values, text) => {
  expect(Strings.get(id, ...values)).toBe(text);
});

test('a stop on a route tells when it began and how long it lasted', () => {
  const stop = { getBeginStateTime: () => MORNING.getTime(), getStateTime: () => 61_000 };
  expect(Strings.get('STOP_INFO', stop)).toBe('Stop <br>Time: 09:07:03 05/03/25 <br>Duration: 1 m 1 s');
});

const SHORTER = 'Warning! All data older than 12 M will be lost.\n';
const LONGER = 'Warning! Are you sure to extend Data Lifetime period?\n';

test.each([
  ['a shorter lifetime', true, [12, '2'], [1, 3], SHORTER],
  ['the same in another unit', true, [12, 2], [360, 1], ''],
  ['a longer one', true, [2, 3], [1, 3], LONGER],
  ['one without a unit', true, [12, undefined], [1, 3], LONGER],
  ['the default', false, [9, 3], [1, 3], SHORTER],
])('saving privacy settings with %s', (_, isCustom, [value, unit], [valueBefore, unitBefore], warning) => {
  const settings = {
    getSettingsForDataLifeTimeIsCustom: () => isCustom,
    getSettingsForDataLifeTimeDataLifeTime: () => value,
    getSettingsForDataLifeTimeInterval: () => unit,
    getSettingsForDataLifeTimeDataLifeTimeServer: () => valueBefore,
    getSettingsForDataLifeTimeIntervalServer: () => unitBefore,
    getSettingsForDataLifeTimeDefault: () => ({ datalifetime: 12, interval: 2 }),
  };
  const [, question] = Strings.get('DATALIFETIME_CHANGE_WARNING', settings).split('experience.\n');
  expect(question).toBe(`${warning}Proceed?`);
});

test('values stay text in markup, and are not changed in plain texts', () => {
  const name = '<img src=x> & co';
  expect($(fill('TRACKER_INFO_TOOLTIP_TEMPLATE', { name })).find('div').text()).toBe(name);
  expect(fill('COMMAND_SENDING_TEMPLATE', { commandName: name })).toBe(`Sending command: ${name}`);
});
