import { appDomain } from '#core/system/appDomain';
import { strings as american, type LocaleTable } from '../en_US/strings';

/** The American texts, and what the British say in other words. */
export const strings: LocaleTable = {
  ...american,

  // Vehicles and journeys
  TRACKER: 'Vehicle',
  TRACKER_CHOOSER: 'Vehicles',
  TRACKER_CHOOSER_HEADER: 'Select Vehicle',
  NO_TRACKERS: 'There are no vehicles in your account.',
  HEADER_MENU_POPUP_TRACKER_CHOOSER: 'Select Vehicle',
  HEADER_MENU_POPUP_MAIN: 'Home',
  TRACKER_NAME: 'Asset name',
  SUCCESS_MODIFY_TRACKER_NAME: 'Asset name has been modified successfully.',
  HEADER_TRACKER_STATUS: 'Device status',
  TRACKER_INFORMATION: 'Information about the device',
  STATUS_DEVICE_ACTIVATION_SUCCESS: 'System has been activated successfully!',
  RATE: 'Subscription:',
  EDIT_ODOMETER: 'Edit mileage',
  TRIP_SCORING: 'Journey Score',
  HEADER_MENU_POPUP_SCORE_OF_DRIVING: 'Journey Score',
  TRIP_TOTAL_SCORING: 'Overall Score',
  TRIP_DETAILS: 'Journey details',
  LAST_20_TRIP_SCORE: 'Last 20 journeys',
  TRIPS_COUNT: 'Journeys',
  TRIP_NAME: 'Journey name',
  MILEAGE_SCORE: 'Mileage',

  // Moving, stopped, parked
  MOVEMENT_STATUS_NAME_0: 'Moving',
  MOVEMENT_STATUS_NAME_1: 'Stopped',
  MOVEMENT_STATUS_NAME_2: 'Stopped',
  MOVEMENT_STATUS_NAME_3: 'Stopped',
  MOVEMENT_STATUS_NAME_4: 'Parked',
  MOVEMENT_STATUS_NAME_5: 'Parked',
  MOVEMENT_STATUS_NAME_6: 'Parked',
  TRACKER_STATUS_NAME_2: 'Moving',
  TRACKER_STATUS_NAME_3: 'Stopped',
  TRACKER_STATUS_NAME_4: 'Parked',
  STOP_INFO_TEMPLATE: 'Stopped <br>Time: {time} <br>Duration: {duration}',
  PARKING_INFO_TEMPLATE: 'Parked <br>Time: {time} <br>Duration: {duration}',

  // Durations and units
  INTERVAL_TEMPLATE_SEC: '{secs} secs',
  INTERVAL_TEMPLATE_MINUTES: '{mins} mins {secs} secs',
  INTERVAL_TEMPLATE_HOURS: '{hours} hrs {mins} mmins {secs} secs',
  INTERVAL_TEMPLATE_DAYS: '{days} days {hours} hrs {mins} mmins {secs} secs',
  INTERVAL_TEMPLATE_MINUTES_WITHOUTSEC: '{mins} mins',
  INTERVAL_TEMPLATE_HOURS_WITHOUTSEC: '{hours} hrs {mins} mins',
  INTERVAL_TEMPLATE_DAYS_WITHOUTSEC: '{days} days {hours} hrs {mins} mins',
  MILE: 'Miles',
  KM_C: 'Kilometres',
  MILE_F: 'Miles',
  METRIC_CHOOSER: 'Select unit of measurement:',
  MAX_SPEED: 'Max. speed',
  AVG_TRIP_KM: 'Avg Trip Distance',
  AVG_TRIP_SEC: 'Avg Trip Duration',
  UTILIZATION: 'Utilisation',

  // Sensors and their values
  ExternalVoltage: 'Vehicle Battery voltage',
  ExternalPowerUsed: 'Vehicle Battery Connection',
  ExternalBatteryLowFlag: 'Vehicle Battery status',
  BatteryVoltage: 'Internal Battery voltage',
  InternalBatteryLowFlag: 'Internal Battery status',
  EngineStartBlock: 'Immob.(Red = Blocked)',
  B41OutputMode: 'Immob.(B4)(Red = Blocked)',
  B3OutputMode: 'Immob.(B3)(Red = Blocked)',
  AutomaticLockEngine: 'System',
  PrivacyStatus: 'Privacy Mode',
  FullPrivacy: 'Enabled',
  ServiceMode: 'Maintenance',
  ExternalGsmAntennaAbsent: 'External GSM Antenna Absent',
  GpsAntennaAbsent: 'GPS Antenna Absent',
  ServiceMaintenance: 'Service Reminder (Dist.)',
  ServiceMaintenanceTime: 'Service Reminder (hrs)',
  TimeOdometer: 'Running hours',

  // Trip events
  speed1: 'Speeding (low)',
  speed2: 'Speeding (med)',
  speed3: 'Speeding (high)',

  // Messages, questions and labels
  LOGIN_ERROR: 'Authorisation error',
  AUTHORIZATION: 'Authorisation',
  USER_LOGIN_REQ: 'User name must consist of not less than 6 characters',
  USER_PASSWORD_REQ:
    'Password must consist of not less than 8 characters and must include three categories of four available: upper case A-Z,lower case a-z, numbers 0-9, special !,$,#,%',
  CHANGE_USER_CONFIRM: 'Are you sure you want to sign out?',
  RECONNECTION_ERROR: 'Error connecting to server. Please try again.',
  NEED_UPDATE: "Upgrade your user experience with the new 'Corvane Plus', download now.",
  GEOLOCATION_DENIED: 'location request denied. ',
  SUPPORT_MESSAGES_EMPTY_FIELDS_TEMPLATE: 'Required: ',
  NEW_MESSAGE: 'You have unread messages',
  SEND_COMMAND_Q: 'Send Command?',
  REMOVE: 'Delete',
  WAITING_CONNECT: 'Waiting for connection',
  R7C_STATE_IDLING: 'Ready',
  COORDS_LABEL: 'Co-ords:',
  TRACKER_INFO_TOOLTIP_TEMPLATE:
    "<div style='min-height: 25px;'><div style='font-weight: bold;'>{name}</div><br>Address: {address}<br>Co-ords: {coords}</div>",
  NOTE_LABEL_ACTIVATION: 'To activate the device choose command "Unit Activation".',
  NOTE_LABEL_ACTIVATION_CHECK:
    'To check that the device is functioning correctly, send "Request position". On the map the current location of the device will be displayed.',
  TIME_MAINTENANCE: 'Send a reminder at',
  MESSAGE_SERVICE_MAINTENANCE_TEMPLATE: '{trackerName}: vehicle maintenance is due',

  // Restoring a forgotten password
  RESTORE_PASSWORD_VIA_EMAIL: 'Recover by Email',
  ENTER_EMAIL_FOR_RESTORE: 'Enter the email address of the contract holder',
  FORGOT_EMAIL: 'Restore by SMS?',
  RESTORE_PASSWORD_VIA_PHONE: 'Recover by SMS',
  ENTER_PHONE_FOR_RESTORE:
    "Enter the Mobile No. of the contract holder. ENTER '44' for UK ('353' for EIRE) AND REMOVE THE FIRST ZERO",
  PHONE_PLACEHOLDER: '447700900123',
  FORGOT_PHONE: 'Restore by Email?',
  GET_VALIDATION_KEY: 'CLICK TO GET TEMPORARY PASSCODE',
  ENTER_VALIDATION_KEY_FOR_RESTORE: 'Enter the temporary passcode that you have been sent',
  CONTACT_WITH_YOUR_TCP: 'Please contact customer service',
  EMAIL_INSTRUCTION: 'Enter the passcode from the email',

  // The product and its support
  PRODUCT_URL:
    "More information on <a href='https://uk.corvane.example' target='_blank' rel='noopener'>uk.corvane.example</a>",
  CALL_CENTRE_TEXT_TEMPLATE: 'For advise call +44 20 7946 0000',
};

appDomain.strings_en_gb = strings;
