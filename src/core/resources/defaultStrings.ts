import { consts } from '#core/consts/constants';
import { HVMath } from '#core/math/HVMath';
import { appDomain } from '#core/system/appDomain';
import { format } from '#core/utils/format';
import { askToSavePrivacySettings, formatLifetimeUnit } from './dataLifetime';
import {
  dateFormat,
  formatDuration,
  formatMinutes,
  formatPeriod,
  formatPickerDate,
  timeOfDayFormat,
} from './dateFormats';
import { type FormatsOf, Strings, type StringTable } from './Strings';
import { fill } from './templates';
import { tripEventNames } from './tripEventNames';
import {
  formatAngle,
  formatCoordinate,
  formatDistance,
  formatLatitude,
  formatLongitude,
  formatMetres,
  formatMileage,
  formatSpeed,
  formatWholeKilometres,
} from './unitFormats';

/** A place on a route where the vehicle stood. */
interface Halt {
  getBeginStateTime(): number | null;
  getStateTime(): number | null;
}

const formatFullDate = dateFormat('FULL_DATE_TEMPLATE');

const haltFormat =
  (templateId: string) =>
  (halt: Halt): string => {
    const begin = halt.getBeginStateTime();
    const time = formatFullDate(begin === null ? null : new Date(begin));
    return fill(templateId, { time, duration: formatDuration(halt.getStateTime()) });
  };

/** By the status of the activation page. */
const ACTIVATION_TEXTS = new Map([
  [0, 'STATUS_DEVICE_ACTIVATING'],
  [1, 'STATUS_DEVICE_ACTIVATING'],
  [2, 'STATUS_DEVICE_ACTIVATED'],
  [3, 'STATUS_DEVICE_ACTIVATION_ERROR'],
  [4, 'STATUS_DEVICE_INSTALLED'],
]);

const DISTANCE_UNITS: Record<string, string> = { SI: 'KM', US: 'MILE' };

/** What is the same in every language, and the texts that are made from values. */
export const defaultStrings = {
  PRODUCT_NAME: 'Corvane',
  NOTIFY_EMAIL_PLACEHOLDER: 'name@example.com',
  /** Stands in a password field for a password that stays as it is. */
  DUMMY_PASSWORD: '#W9k$Tz2*m',

  // Dates and times
  FULL_DATE_TEMPLATE: '{hours}:{minutes}:{seconds} {day}/{month}/{year}',
  FULL_DATE_WITHOUT_SECOND_TEMPLATE: '{hours}:{minutes} {day}/{month}/{year}',
  DATE_TEMPLATE: '{day}.{month}.{year}',
  SHORT_DATE_TEMPLATE: '{day}/{month}',
  FULL_TIME_TEMPLATE: '{hours}:{minutes}:{seconds}',
  TIME_TEMPLATE: '{hours}:{minutes}',
  DATE_PICKER_DATE_TEMPLATE: '{weekDay} {monthDay} {month}',
  DATE_TIME_PICKER_TIME_TEMPLATE: '{hours}:{minutes}',
  DATE_TIME_PICKER_TIME_2HOURS_TEMPLATE: '{hoursFrom}:{minutesFrom}',
  ROUTE_REQUEST_INFO_TEMPLATE: '{day}/{month}/{year} {hoursFrom}:{minutesFrom} - {hoursTo}:{minutesTo}',
  DATE_FORMAT_FULL: formatFullDate,
  DATE_FORMAT_FULL_WITHOUT_SECOND: dateFormat('FULL_DATE_WITHOUT_SECOND_TEMPLATE'),
  DATE_FORMAT: dateFormat('DATE_TEMPLATE'),
  DATE_FORMAT_SHORT: dateFormat('SHORT_DATE_TEMPLATE'),
  TIME_FORMAT: dateFormat('FULL_TIME_TEMPLATE'),
  TIME_FORMAT_SHORT: dateFormat('TIME_TEMPLATE'),
  DATE_PICKER_DATE: formatPickerDate,
  DATE_TIME_PICKER_TIME: timeOfDayFormat('DATE_TIME_PICKER_TIME_TEMPLATE'),
  DATE_TIME_PICKER_TIME_2HOURS: timeOfDayFormat('DATE_TIME_PICKER_TIME_2HOURS_TEMPLATE'),
  ROUTE_REQUEST_INFO: formatPeriod,
  FORMAT_TIME: formatMinutes,
  DATE_FORMAT_INTERVAL: formatDuration,

  // Distances and speeds; FORMAT_DIST, FORMAT_DIST_KM_MILE and FORMAT_SPEED are in the user's units
  FORMAT_DIST: formatDistance,
  FORMAT_DIST_KM_MILE: formatMileage,
  FORMAT_DIST_KM: formatWholeKilometres,
  SI_FORMAT_DIST: formatMetres,
  SI_FORMAT_ALTITUDE: (val: number) => fill('M_TEMPLATE', { val }),
  FORMAT_SPEED: formatSpeed,
  SI_FORMAT_SPEED: (speed: number) => fill('KM_H_TEMPLATE', { speed: HVMath.iround(speed) }),
  SI_FORMAT_SPEED_ROUND: (speed: number) => fill('KM_H_TEMPLATE', { speed: HVMath.round(speed) }),
  US_FORMAT_SPEED: (speed: number) =>
    fill('MILE_H_TEMPLATE', { speed: HVMath.round(HVMath.kmToMile(speed)) }),
  ENTER_ODOMETER_DATA_TEMPLATE: '{metric}',
  ENTER_ODOMETER_DATA: (system: string): string => {
    const unitId = DISTANCE_UNITS[system];
    return fill('ENTER_ODOMETER_DATA_TEMPLATE', { metric: unitId ? Strings.get(unitId) : system });
  },

  // Places
  ANGLE_TEMPLATE: '{degrees}º {minutes}\' {seconds}"',
  GEO_COORD_TEMPLATE: '{angle} {suffix}',
  GEO_COORDS_TEMPLATE: '{lat}, {lng}',
  SI_FORMAT_ANGLE: formatAngle,
  GEO_COORD: formatCoordinate,
  LATITUDE: formatLatitude,
  LONGITUDE: formatLongitude,
  GEO_COORDS: (lat: number, lng: number) =>
    fill('GEO_COORDS_TEMPLATE', { lat: formatLatitude(lat), lng: formatLongitude(lng) }),
  STOP_INFO: haltFormat('STOP_INFO_TEMPLATE'),
  PARKING_INFO: haltFormat('PARKING_INFO_TEMPLATE'),

  // Trackers, commands and the account
  TRACKER_NAME_INFO_TEMPLATE: "<div style='width: 100%; min-height: 25px;'>{name}</div>",
  PAGES_TEMPLATE: '{current}/{total}',
  COMMAND_SENDING: (command: { getName(): string | undefined }) =>
    fill('COMMAND_SENDING_TEMPLATE', { commandName: command.getName() ?? '' }),
  STATUS_DEVICE_ACTIVATION: (status: number): string | undefined => {
    const textId = ACTIVATION_TEXTS.get(status);
    return textId && Strings.get(textId);
  },
  MESSAGE_SERVICE_MAINTENANCE: (trackerName: string) =>
    fill('MESSAGE_SERVICE_MAINTENANCE_TEMPLATE', { trackerName }),
  /** Shown in a dialog of the device, which knows no markup. */
  TRACKER_SUPPORT_RESPONSE: (message: string | number): string =>
    format(Strings.get('TRACKER_SUPPORT_RESPONSE_TEMPLATE').replace(/\s*<br\s*\/?>\s*/g, '\n'), { message }),
  INTERVAL_SHORT: formatLifetimeUnit,
  DATALIFETIME_CHANGE_WARNING: askToSavePrivacySettings,
  PRODUCT_ABOUT_HEADER: (): string =>
    fill('PRODUCT_ABOUT_HEADER_TEMPLATE', { productName: Strings.get('PRODUCT_NAME') }),
  PRODUCT_ABOUT: (): string =>
    fill('PRODUCT_ABOUT_TEMPLATE', { productName: Strings.get('PRODUCT_NAME'), version: consts.VERSION() }),
  CALL_CENTRE_TEXT: () => fill('CALL_CENTRE_TEXT_TEMPLATE', { number: consts.PHONE_CALL_CENTER }),

  // English for languages that lack these
  SENSOR_EDIT_SUCCESS: 'Editing sensor completed successfully',
  PASSWORD_LIFETIME: 'Password lifetime',
  USER_NOT_FOUND: 'User not found',
  NextMaintenance: 'Next maintenance',
  CUSTOM_MODE: 'Custom mode',
  ...tripEventNames,
} satisfies StringTable;

declare module './Strings' {
  interface Formats extends FormatsOf<typeof defaultStrings> {}
}

appDomain.strings = defaultStrings;
