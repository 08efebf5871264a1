import type { LocaleTable } from './strings';

/** What several languages still say in English, in other words than the English table. */
export const untranslated = {
  // Trip events, by the server's name and the level
  acc1: 'Minor acceleration',
  acc2: 'Medium acceleration',
  acc3: 'Critical acceleration',
  drg1: 'Minor braking',
  drg2: 'Medium braking',
  drg3: 'Critical braking',
  side: 'Lateral acceleration',
  side1: 'Minor lateral acceleration',
  side2: 'Medium lateral acceleration',
  side3: 'Critical lateral acceleration',

  // Activating a tracker over Bluetooth, step by step
  BLE_CHECKING_FAILED: 'Sorry, Bluetooth could not be checked.',

  // The control panel of a Bluetooth tracker
  LOG_STORAGE_FATAL_ERROR_FULL_INFO:
    'Failed to initialize the data storage module. Free up space on your device and restart the application',
  SERVER_INITIALIZING_FULL_INFO: 'Initialization',
  SERVER_PROCESS_FULL_INFO: 'Synchronization',
  SERVER_ERROR_FULL_INFO: 'Synchronization failed. Check the internet connection.',
  SERVER_ERROR_TRY_PROCESS_FULL_INFO: 'Synchronization failed. Check the internet connection. Trying again.',

  // What a Bluetooth tracker, the phone and their connection are doing
  PHONE_ACTIVITY_INITIALIZING: 'Initialization',
  PHONE_ACTIVITY_IDLING: 'Ready to work',
  CAP_STATE_INITIALIZING: 'INITIALIZING',
  CAP_STATE_AUTHORIZING: 'AUTHORIZING',
  CAP_STATE_AUTHORIZED: 'AUTHORIZED',
  R7C_STATE_INITIALIZING: 'Initialization',
  R7C_STATE_INITIALIZED: 'Initialized',
  R7C_STATE_DISCOVERING: 'Identifying the properties of the device',
  R7C_STATE_AUTHORIZING: 'Authorizing',
  R7C_STATE_AUTHORIZED: 'Authorized',
} satisfies Partial<LocaleTable>;
