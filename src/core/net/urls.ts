import { appDomain } from '#core/system/appDomain';
import { settings } from '#platform/settings';
import { addUrls, type Hosts, onBase } from './accountUrls';

const ACCOUNT_PAGES = {
  ACCOUNT_UPDATE: 'AccountUpdate.aspx',
  RESTORE_PASSWORD_CHECK_VALIDATION_KEY_URL: 'RestorePasswordCheckKey.aspx',
  CHANGE_PASSWORD_URL: 'ChangePassword.aspx',
  PUSH_REGISTER_URL: 'mobileappsession.aspx',
  PUSH_UNREGISTER_URL: 'mobileappsessiondelete.aspx',
  QUESTIONS_URL: 'Questions.aspx',
  MODELS_URL: 'Models.aspx',
  CAR_TYPES_URL: 'Cartypes.aspx',
  OPERATORS_URL: 'OperatorInfo.aspx',
  PRODUCTS_INFO_URL: 'ProductInfo.aspx',
  CAR_COLORS_URL: 'VehicleColours.aspx',
  AUTO_SERVICES_URL: 'Autoservices.aspx',
  TRACKER_DETAIL_UPDATE_URL: 'adminTrackerProfileUpdate.aspx',
  TRACKER_DETAIL_UPDATE_VOUCHER_URL: 'RegistrationListSave.aspx',
  TRACKER_DETAIL_URL: 'TrackerProfiles.aspx',
  TRACKER_DETAIL_UPDATE_REG_URL: 'TrackerProfileUpdate2.aspx',
  TRACKER_CONTRACT_SEARCH: 'contractsearch.aspx',
  MESSAGES_URL: 'NotificationsGet.aspx',
  MESSAGE_READ_URL: 'NotificationRead.aspx',
  MESSAGES_COUNT_URL: 'notificationscountunread.aspx',
  CHECK_ACTIVATION_URL: 'ContractStatusCheck.aspx',
  SUPPORT_MESSAGES_URL: 'SupportRequest.aspx',
  LUMBRA_COMPONENTS: 'LumbraComponents.aspx',
  LUMBRA_IGNITION_CHECK_URL: 'IgnitionCheck.aspx',
  LUMBRA_DEVICE_REGISTER_URL: 'LumbraBindingListCreate.aspx',
  LUMBRA_DEVICE_BIND_START_URL: 'LumbraDeviceBind.aspx',
  LUMBRA_DEVICE_BIND_CHECK_URL: 'LumbraBindingListStatus.aspx',
  PARTNER_SCORE_GET_URL: 'PartnerScoreGet.aspx',
  ACCESS_LOG_URL: 'AccessLog.aspx',
  ACTIVATION_PAGE_OUT_URL: 'InstallationManual.aspx',
  PRIVACY_SETTINGS_GET_URL: 'privacysettingsget.aspx',
  PRIVACY_SETTINGS_UPDATE_URL: 'privacysettingsupdate.aspx?sessionid={sessionId}&accountid={accountId}',
  ACCOUNT_UPDATE_URL: 'AccountUpdate.aspx',
  NEXT_MAINTENANCE_CORRECTION_URL: 'NextMaintenanceChange.aspx',
};

const VEHICLE_PAGES = {
  SENSORS_URL_CRM: 'SensorsGet.aspx',
  USER_COMMANDS_URL: 'CommandsGet.aspx',
  USER_COMMAND_SEND_URL: 'CommandSend.aspx',
  ADMIN_COMMANDS_URL: 'adminCommands.aspx',
  ADMIN_COMMAND_SEND_URL: 'AdminCommandSend.aspx',
  ADMIN_EVENTS_POSITION_URL: 'AdminEventPositionGet.aspx',
  EVENTS_LOG_URL: 'EventsGet.aspx',
  EVENTS_POSITION_LOG_URL: 'eventpositionget.aspx',
  SIGN_URL: 'SignSet.aspx',
  CONTRACT_MODE_GET_URL: 'contractmodes.aspx',
  CONTRACT_MODE_SET_URL: 'contractmodeset.aspx',
  TRACKER_CRASH_GET_URL: 'crashesget.aspx',
  TRACKER_CRASH_REPORT_URL: 'crashreportdownload.aspx',
  TRACKER_CRASH_CONFIRM_URL: 'confirmcrash.aspx',
  TRACKER_CRASH_MARK_FALSE_URL: 'markcrashasfalse.aspx',
  TRACKER_CRASH_ADD_URL: 'crashadd.aspx',
  TRACKER_CRASH_UPDATE_URL: 'crashupdate.aspx',
  TRACKER_CRASH_PHOTO_ADD_URL: 'crashphotoadd.aspx',
  DRIVER_UNCONFIRMED_CRASHES_COUNT: 'crashescountunconfirmed.aspx',
  ODOMETER_CORRECTION_URL: 'odometercorrection.aspx',
  REFUELING_GET_LIST: 'refuelingsget.aspx',
  REFUELING_ADD_URL: 'refuelingadd.aspx',
  VEHICLE_REVIEW_LIST_GET_URL: 'technicalcontrolsget.aspx',
  VEHICLE_REVIEW_STATUS_UPDATE_URL: 'technicalcontrolneedget.aspx',
  TECHNICAL_CONTROL_STATUS_GET_URL: 'technicalcontrolstatusget.aspx',
  TECHNICAL_CONTROL_CHECKS_SET_URL: 'technicalcontrolchecksset.aspx',
  TECHNICAL_CONTROL_PHOTO_SET_URL: 'technicalcontrolphotoset.aspx',
  TECHNICAL_CONTROL_COMPLETE_URL: 'technicalcontrolcomplete.aspx',
  VEHICLE_DAMAGE_ADD_PHOTO_URL: 'vehicledamagephotoadd.aspx',
  TRIP_REPORT_URL: 'TripReport.aspx',
  SCORING_PERIODS_REPORT_URL: 'ContractStatPeriods.aspx',
  SCORING_TRIP_URL: 'drivertrips.aspx',
  SCORING_HISTORY_TRIP_URL: 'contracttrips.aspx',
  CRM_HISTORY_TRIP_URL: 'contracttrips.aspx',
  SCORING_TRIP_DETAILS_URL: 'TripDetails.aspx',
  TRIP_UPDATE_URL: 'TripUpdate.aspx',
  GET_POSITION_CRM_URL: 'positionget.aspx',
  CONTRACT_STATISTICS_CRM_URL: 'ContractStatistics.aspx',
  VEHICLE_DRIVER_STATISTICS_CRM_URL: 'DriverStatistics.aspx',
};

const makeBases = ({ scoringHost, geocodingHost, serverUrl }: Hosts) => ({
  BASE_SCORING_URL: scoringHost,
  BASE_GEOCODING_URL: geocodingHost,
  BASE_ROUTES_URL: `${serverUrl}v1_5/tavro_gr/`,
  BASE_ZONES_URL: `${serverUrl}v1_5/tavro_gz/`,
  BASE_POIS_URL: `${serverUrl}v1_5/tavro_gz/`,
  BASE_NOTIFIES_URL: `${serverUrl}v1_5/tavro_event/`,
  BASE_REPORTS_URL: `${serverUrl}v1_5/tavro_rpt/`,
  BASE_SENSORS_URL: `${serverUrl}v1_5/tavro_status/`,
  BASE_STORAGE_URL: `${serverUrl}v1_5/tavro_cc/`,
});

type Bases = ReturnType<typeof makeBases>;

function makeServiceUrls(urls: Hosts & Bases) {
  // Some geocoding hosts are named with a "/" at their end, some without.
  const geocoder = `${urls.BASE_GEOCODING_URL.replace(/\/$/, '')}/`;
  const scoring = `${urls.serverUrl}scoring/api/eu_api/v2/scoring_eu_api/`;
  const reverseGeocoder = `${geocoder}?format={format}&search={lat},{lng}&language={language}`;
  return {
    ROUTES_URL: urls.BASE_ROUTES_URL,
    ROUTES_DOWNLOAD_URL: `${urls.BASE_ROUTES_URL}download`,
    ZONES_URL: urls.BASE_ZONES_URL,
    POIS_URL: urls.BASE_POIS_URL,
    NOTIFIES_URL: urls.BASE_NOTIFIES_URL,
    REPORTS_URL: urls.BASE_REPORTS_URL,
    REPORTS_DOWNLOAD_URL: `${urls.BASE_REPORTS_URL}download`,
    SENSORS_URL: urls.BASE_SENSORS_URL,
    SENSORS_URL_GET_LIST: `${urls.BASE_SENSORS_URL}get_sensors_list`,
    ADD_EDIT_SENSOR_URL: `${urls.BASE_SENSORS_URL}add_sensors`,
    STORAGE_URL: urls.BASE_STORAGE_URL,
    RES_SERVER_URL: `${urls.BASE_STORAGE_URL}upload`,
    COORDS_RECEIVER_URL: `${urls.serverUrl}mess?format=xml`,
    SCORING_VEHICLE_REPORT_URL: `${scoring}vehicle_report.json`,
    SCORING_VEHICLE_PERIODS_URL: `${scoring}vehicle_periods.json`,
    SCORING_VEHICLE_TRIPS_URL: `${scoring}vehicle_trips.json`,
    SCORING_MAINTENANCE_URL: `${scoring}maintenance.json`,
    SCORING_STAT_REPORT_URL: `${scoring}weeks.json`,
    SCORING_MILEAGE_URL: `${scoring}mileage.json`,
    SCORING_MILEAGE_PER_DAY_URL: `${scoring}mileage_per_day.json`,
    SCORING_MILEAGE_GROUPED_URL: `${scoring}mileage_grouped.json`,
    SCORING_REPORT_URL: `${urls.serverUrl}v1_5/tavro_stat/get_report`,
    SCORING_URL: `${urls.BASE_SCORING_URL}eu_gui/customer/login`,
    OSTREL_GEOCODING_URL: reverseGeocoder,
    OSTREL_GC_REVERSE_GEOCODE_URL: reverseGeocoder,
    OSTREL_GC_GEOCODE_URL: `${geocoder}g/{format}?address={address}&language={language}`,
  };
}

/** Addresses that stay where they are, whichever server holds the account. */
const makeFixedUrls = () => ({
  PRODUCTS_URL: settings.productsSite,
  OWNER_URL: settings.productsSite,
  HELP_URL: 'res/documentation/user_guide/index.html',
  USER_PAY_URL: settings.paymentPage,
  POD_COMMAND_URL: settings.podPackets,
  POD_RECEIVER_URL: `${settings.podServer}vusk_pod/`,
  ACC_EVENTS_URL: `${settings.podServer}vusk_pod/`,
  POD_SERVER_COMMANDS_URL: `${settings.podServer}vusk_pod2/`,
});

declare module '#core/system/appDomain' {
  interface AppDomain {
    urls: typeof urls;
  }
}

/** Every address that the application calls, by name. Read it when a request is made: a sign-in moves it. */
export const urls = addUrls((known) => {
  const bases = makeBases(known);
  return {
    ...bases,
    ...onBase(known.BASE_BILLING_URL, ACCOUNT_PAGES),
    ...onBase(known.BASE_BILLING_3_URL, VEHICLE_PAGES),
    ...makeServiceUrls({ ...known, ...bases }),
    ...makeFixedUrls(),
  };
});

appDomain.urls = urls;
