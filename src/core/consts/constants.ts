import { appDomain } from '#core/system/appDomain';
import { version } from '#package.json';
import { settings } from '#platform/settings';

declare module '#core/system/appDomain' {
  interface AppDomain {
    consts: AppConsts;
  }
}

/** Constants that a deployment may add; a reader takes its own default where one is missing. */
export const optionalConsts = {
  TRIP_EVENTS: [] as string[],
  EXCEPT_TRIP_EVENTS: [] as string[],
  TRIP_SCORING_EVENTS_MODEL: '',
  PHONE_COUNTRY_ID: '',
  USER_AUTO_REDIRECT: false,
  APPLICATION_SUPPORT_WORK_WITH_DRIVER: false,
  TRACKER_ADD_RATE_ID: '',
  CUSTOM_ALERTS: false,
  isMarkersNeeded: false,
  USER_PARAMS: {} as Record<string, unknown>,
  UPDATE_LANGUAGE_WITHOUT_CRUTCH: false,
  COMMANDS_ENABLED: true,
  TRIPS_PERCENT: 0,
  STRING_THEMES: [] as string[],
  SENSORS_FOR_SHORT_STATUS: [] as string[],
  PHONE_CALL_CENTER: '',
  OPERATOR_KEY: '',
  OPERATOR_ID: '',
  LOCALES_NAMES: {} as Record<string, string>,
  GOOGLE_MAPS_API_KEY: '',
  FULL_SCREEN_STREETVIEW: false,
  DEFAULT_THEME: '',
  DEBUG: false,
  DEBUG_DISABLE_TOUCH: false,
};

/** The table that configures the application. Keys and hosts come from the deployment's settings. */
const table = {
  // biome-ignore format: one line reads as the list it is
  STRING_LOCALES: [
    'ru_RU', 'en_US', 'en_GB', 'en_IE', 'es_XL', 'uk_UA', 'it_IT', 'pl_PL', 'fr_FR', 'el_GR', 'fi_FI', 'bg_BG',
    'sr_SR', 'de_DE', 'nl_NL', 'es_ES', 'es_MX', 'sk_SK', 'cs_CZ', 'pt_PT', 'hu_HU', 'tr_TR', 'zh_CN', 'ro_RO',
    'lv_LV', 'et_EE', 'sl_SL', 'sv_SE', 'da_DK', 'es_XL',
  ],
  APP_ID: 28,
  get APP_KEY(): string {
    return settings.appKey;
  },
  get ANDROID_PUSH_SENDER_ID(): string {
    return settings.pushSenderId;
  },
  get APP_MAP_KEY(): string {
    return settings.appMapKey;
  },
  GOOGLE_MAPS_API_VERSION: 'v=3.34',
  get GOOGLE_STATIC_MAP_KEY(): string {
    return settings.googleStaticMapKey;
  },
  get GOOGLE_MAP_KEY(): string {
    return settings.googleMapKey;
  },
  /** All that hangs on the frame timer counts seconds, and a phone that is woken more often never rests. */
  FRAME_RATE: 10,
  USER_MANUAL_LOAD: true,
  PERIOD_TYPES: { MONTH_CALENDAR: 'MonthCalendar', WEEK_CALENDAR: 'WeekCalendar' },
  VERSION_STATUS: { OUTDATED: 'Outdated', RETIRING: 'Retiring', LIVE: 'Live' },
  /** Whether the start offers a newer version: one with a higher number in `core/application/version.json`. */
  CHECK_VERSION: false,
  POPUP_PADDING_X: -2,
  POPUP_PADDING_Y: 11,
  ODOMETER_NAME: 'Odometer',
  ENABLED_ADD_POI_BUTTON: false,
  PIN_EXCEPT_PAGES: [
    'loginPage',
    'rpSetPhonePage',
    'rpSetValidationKeyPage',
    'rpSetPasswordPage',
    'rpSetEmailPage',
  ],
  VERSION: () => version,
  /** A new record for each map; the map layer gives the names their provider's meaning. */
  GOOGLE_MAP_OPTIONS: () => ({
    mapTypeId: 'roadmap',
    disableDefaultUI: false,
    zoomControl: true,
    zoomControlOptions: { position: 'RIGHT_CENTER' },
    panControl: true,
    mapTypeControl: false,
    scaleControl: true,
    streetViewControl: true,
    streetViewControlOptions: { position: 'RIGHT_BOTTOM' },
    overviewMapControl: true,
    fullscreenControl: false,
    draggable: true,
  }),
  AJAX_JSON_SERIALIZE_SUPPORT: false,
  USER_CACHE_PARAMS: { loginPass: true, authorizeData: false, userData: false },
};

export type AppConsts = typeof table & Partial<typeof optionalConsts>;

export const consts: AppConsts = table;
appDomain.consts = consts;
