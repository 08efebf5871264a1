import { appDomain } from '#core/system/appDomain';
import { strings as english, type LocaleTable } from '../en_US/strings';

const strings: LocaleTable = {
  ...english,

  // Dialogs, and words on buttons and labels everywhere
  ATTENTION: 'Pažnja',
  WARNING: 'Upozorenje',
  ERROR: 'Greška',
  YES: 'Da',
  NO: 'Ne',
  CANCEL: 'Otkaži',
  BACK: 'Nazad',
  NEXT: 'Dalje',
  CLOSE: 'Zatvori',
  SAVE: 'Sačuvaj',
  SEND: 'Pošalji',
  EDIT: 'Izmeni',
  REMOVE: 'Izbriši',
  DELETE: 'Izbriši',
  REQUEST: 'Zatraži',
  ACTIONS: 'Сензор',
  SPEED: 'Brzina',
  EMPTY: 'Prazno',
  LOADING: 'Učitavanje',
  SHOW_PASSWORD: 'Prikaži lozinku',
  MORE: 'Još',
  MORE_TEN: 'Još 10',
  TRY_AGAIN: 'Pokušaj ponovo',

  // What went wrong
  ERROR_MESSAGE: 'Nije uspelo. Pokušajte ponovo.',
  INTERNET_ERROR: 'Nema internet veze. Proverite podešavanja mreže.',
  SERVER_PROBLEM_MESSAGE: 'Usluga trenutno nije dostupna. Pokušajte kasnije.',
  LOGIN_ERROR: 'Prijava nije uspela',
  USER_LOAD_ERROR: 'Podaci o nalogu nisu učitani.',
  RECONNECTION_ERROR: 'Veza sa serverom je prekinuta. Prijavljujemo vas ponovo.',
  LOAD_COMMANDS_ERROR: 'Komande nisu učitane.',
  LOAD_COMMANDS_LOG_ERROR: 'Događaji nisu učitani.',
  SEND_COMMAND_ERROR: 'Komanda nije izvršena.',
  SENSORS_LOAD_FAILED: 'Status vozila nije učitan.',
  GEOLOCATION_DENIED: 'Pristup vašoj lokaciji nije dozvoljen.',
  GEOLOCATION_NOT_AVAILABLE: 'Vaša lokacija ne može da se odredi.',
  GEOLOCATION_POINT_NOT_DEFINED: 'Lokacija nije poznata.',

  // Dates, durations, distances and units
  MONTHS: [
    'Januar',
    'Februar',
    'Mart',
    'April',
    'Maj',
    'Jun',
    'Jul',
    'Avgust',
    'Septembar',
    'Oktobar',
    'Novembar',
    'Decembar',
  ],
  WEEK_DAYS: ['Pon', 'Uto', 'Sre', 'Čet', 'Pet', 'Sub', 'Ned'],
  TODAY: 'Danas',
  INTERVAL_TEMPLATE_DAYS: '{days} dani {hours} h {mins} m {secs} s',
  INTERVAL_TEMPLATE_DAYS_WITHOUTSEC: '{days} dani {hours} h {mins} m',
  MILE: 'Milja',
  MILES: 'milja',
  METRIC_CHOOSER_HEADER: 'Merne jedinice',
  METRIC_CHOOSER: 'Izaberite merne jedinice:',
  MILE_F: 'Milja/°F',
  GEO_SUFFIX_N: 'S',
  GEO_SUFFIX_S: 'J',
  GEO_SUFFIX_E: 'I',
  GEO_SUFFIX_W: 'Z',

  // Signing in
  AUTHORIZATION: 'Prijava',
  LOGIN: 'Korisničko ime:',
  PASS: 'Lozinka:',
  REMEMBER_ME: 'Zapamti me',
  ENTRANCE: 'Prijavi se',
  DO_ENTRANCE: 'Prijavi se',
  PRODUCT_UP_TO_DATE_VERSION: 'Imate najnoviju verziju.',
  PRODUCT_NEW_VERSION: 'Dostupna je verzija {version}. Želite li da je instalirate?',

  // The PIN, changing the user and leaving
  PIN_ENTER: 'Unesite PIN',
  PIN_NEW: 'Postavite PIN',
  PIN_NOT_VALID: 'Pogrešan PIN',
  PASSCODE_ENTER: 'Unesite kod',
  CHANGE_PIN: 'Promeni PIN',
  CHANGE_USER: 'Odjavi se',
  CHANGE_USER_MENU: 'Odjavi se',
  CHANGE_USER_CONFIRM: 'Želite li da se odjavite sa naloga „{login}”?',
  EXIT: 'Zatvori aplikaciju',
  EXIT_CONFIRM: 'Želite li da zatvorite aplikaciju?',

  // Restoring a forgotten password
  CONTACT_WITH_YOUR_TCP: 'Error. Please contact your service provider.',

  // The main menu and the pop-up menu
  MAP: 'Mapa',
  EVENT_HISTORY: 'Istorija',
  MESSAGES: 'Poruke',
  OPTIONS: 'Podešavanja',
  LOGS: 'Dnevnici',
  COMMANDS_LIST: 'Komande',
  MENU: 'Meni',
  HEADER_MENU_POPUP_MAIN: 'Početna',
  HEADER_MENU_POPUP_TRACKER_CHOOSER: 'Izaberi vozilo',
  HEADER_MENU_POPUP_MAP: 'Mapa',
  HEADER_MENU_POPUP_COMMANDS: 'Komande',
  HEADER_MENU_POPUP_EVENTS: 'Istorija',
  HEADER_MENU_POPUP_MESSAGES: 'Poruke',
  HEADER_MENU_POPUP_OPTIONS: 'Podešavanja',

  // Trackers, their status and position
  TRACKER: 'Vozilo',
  TRACKER_CHOOSER: 'Vozila',
  TRACKER_CHOOSER_HEADER: 'Izaberite vozilo',
  NO_TRACKERS: 'Na vašem nalogu nema vozila.',
  TRACKER_BLOCKED: 'blokirano',
  TRACKER_INFORMATION: 'Podaci o vozilu',
  HEADER_TRACKER_STATUS: 'Status vozila',
  TRACKER_STATUS_NAME_0: 'Nema podataka',
  TRACKER_STATUS_NAME_1: 'Praćenje je blokirano',
  TRACKER_STATUS_NAME_2: 'U pokretu',
  TRACKER_STATUS_NAME_5: 'Praćenje je isključeno',
  MOVEMENT_STATUS_NAME_0: 'U pokretu',
  DATA_FROM_LABEL: 'Podaci od:',
  LAST_DATA_LABEL: 'Poslednji podaci:',
  SPEED_LABEL: 'Brzina:',
  ADDRESS_LABEL: 'Adresa:',
  COORDS_LABEL: 'Koordinate:',
  ADDRESS_NOT_DEFINED: 'Adresa nije poznata',

  // The map
  TOOLTIP_USER_ON_MAP: 'Follow me',
  TOOLTIP_WATCH_TRACKER: 'Follow the vehicle',
  TOOLTIP_CAR_MOVEMENT: "History of the vehicle's movements",
  TOOLTIP_TRAFFIC: 'Traffic information',
  TOOLTIP_SEARCH: 'Find an address or object',
  EXPLAIN_BUTTONS: 'Čemu služe dugmad',
  ZOOM_IN: 'Uvećaj',
  ZOOM_OUT: 'Umanji',
  GOOGLE_SATELLITE: 'Google satelit',
  GOOGLE_TERRAIN: 'Google reljef',
  GOOGLE_HYBRID: 'Google hibrid',
  GOOGLE_TRAFFIC: 'Google saobraćaj',
  TRACKER_INFO_TOOLTIP_TEMPLATE:
    "<div style='min-height: 25px;'><div style='font-weight: bold;'>{name}</div>Adresa: {address}<br>Koordinate: {coords}</div>",
  MAP_EVENT_LOG_GEO_INFO_TEMPLATE:
    "<div style='min-height: 25px;'>{name}.  {time}<br>Adresa: {address}</div>",
  STOP_INFO_TEMPLATE: 'Stajanje <br>Vreme: {time} <br>Trajanje: {duration}',
  PARKING_INFO_TEMPLATE: 'Parking <br>Vreme: {time} <br>Trajanje: {duration}',
  SELECT_DATE: 'Izaberite datum',

  // Commands and events
  HEADER_TRACKER_COMMANDS: 'Komande',
  COMMAND_NAME: 'Komanda:',
  COMMAND_DESC: 'Opis:',
  SEND_COMMAND_Q: 'Izvršiti komandu?',
  COMMAND_SENDING_TEMPLATE: 'Slanje komande: {commandName}',
  HEADER_TRACKER_EVENT: 'Poslednja 24 sata',
  POSITION_UNKNOWN: 'Za ovaj događaj mesto nije poznato.',
  NO_COMMANDS: 'Za ovo vozilo nema komandi.',
  NO_EVENTS: 'Nije bilo događaja.',

  // Messages
  NEW_MESSAGE: 'Nova poruka',
  EMPTY_MESSAGE: 'Nema novih poruka',
  RECEIVED: 'Primljeno:',
  VIEWED: 'Pročitano',
  READ: 'Označi kao pročitano',
  READ_ALL: 'Označi sve kao pročitano',
  MARK_MESSAGES_AS_READED: 'Sve poruke su označene kao pročitane.',
  NOTIFY: 'Gotovo',
  SHOW_MAP_POSITION: 'Prikaži na mapi',
  ALERT_CRM: 'Poruka od usluge',

  // Support
  SUPPORT: 'Podrška',
  ENTER_CONTACT_DATA: 'Kako da vas kontaktiramo?',
  FULL_NAME: 'Ime',
  CONTACT_PHONE: 'Telefon',
  PHONE: 'Telefon',
  MESSAGE: 'Poruka',
  SUPPORT_MESSAGES_EMPTY_FIELDS_TEMPLATE: 'Popunite: ',
  TRACKER_SUPPORT_RESPONSE_TEMPLATE:
    'Poruka je poslata. Broj vašeg zahteva: {message}. <br/> Operater će vas uskoro kontaktirati.',
  CALL: 'Pozovi',
  CALL_CENTRE_TEXT_TEMPLATE:
    'Za pomoć oko instalacije, povezivanja i korišćenja aplikacije obratite se našoj podršci.',

  // The account
  CABINET: 'Moj nalog',
  TRACKER_NAME: 'Naziv vozila',
  RATE: 'Tarifa:',
  BALANCE: 'Stanje:',
  USER_LOGIN_REQ: 'Korisničko ime mora da ima najmanje 6 znakova.',
  USER_PASSWORD_REQ:
    'Lozinka mora da ima najmanje 8 znakova, i to iz tri od ove četiri grupe: velika slova A–Z, mala slova a–z, cifre 0–9, specijalni znaci !, $, #, %',
  PRODUCT_ABOUT_HEADER_TEMPLATE: 'O aplikaciji {productName}',
  PRODUCT_ABOUT_TEMPLATE: '{productName}, verzija {version}',
  PRODUCT_URL:
    "Više informacija na <a href='https://www.corvane.example' target='_blank' rel='noopener'>www.corvane.example</a>",

  // Policies and the access log
  POLICIES_LOAD_ERROR: 'Pravila nisu učitana.',

  // Activation of a tracker
  ACTIVATION_COMMAND: 'Komanda za aktivaciju',
  NOTE_LABEL_ACTIVATION: 'Da biste aktivirali uređaj, izaberite komandu za aktivaciju.',
  NOTE_LABEL_ACTIVATION_CHECK:
    'Da biste proverili uređaj, komandom zatražite njegovu lokaciju: mapa pokazuje gde je.',
  CHECKING_STATUS: 'Provera statusa:',
  STATUS_DEVICE_ACTIVATED: 'Aktiviran',
  STATUS_DEVICE_ACTIVATING: 'Nije aktiviran',
  STATUS_DEVICE_INSTALLED: 'Ugrađen',
  STATUS_DEVICE_ACTIVATION_ERROR: 'Aktivacija nije uspela.',
  STATUS_DEVICE_ACTIVATION_SUCCESS: 'Uređaj je aktiviran.',

  // Sensor groups, sensors and their values, by the server's names
  AA_Dashboard: 'Instrument tabla',
  AB_SystemStatus: 'Status sistema',
  AC_Diagnostic: 'Dijagnostika',
  Technical: 'Tehnički podaci',
  Common: 'Opšti podaci',
  Ignition: 'Kontakt',
  Odometer: 'Kilometraža',
  ExternalVoltage: 'Napon akumulatora',
  EngineStartBlock: 'Blokada pokretanja motora',
  BatteryVoltage: 'Napon rezervne baterije',
  ExternalPowerUsed: 'Veza sa akumulatorom',
  InternalBatteryLowFlag: 'Stanje rezervne baterije',
  ExternalBatteryLowFlag: 'Stanje akumulatora',
  OBUStatus: 'Režim rada',
  PrivacyStatus: 'Privatni režim',
  BatteryPercent: 'Napunjenost baterije',
  AvgFuelConsumption: 'Potrošnja goriva',
  ActiveMode: 'Normalan',
  PreactivationMode: 'Nije aktiviran',
  ServiceMode: 'Servis',
  NoPrivacy: 'Isključen',
  OnlyAlarms: 'Samo alarmi',
  FullPrivacy: 'Potpuna privatnost',

  // Editing a sensor and its maintenance reminder
  EDIT_ODOMETER: 'Izmeni kilometražu',

  // Trips and their scores
  SIDE_SCORE: 'Lateral acceleration',
  MILEAGE_SCORE: 'Mileage',
  THIS_MONTH: 'Ovaj mesec',
  SCORE_BETTER: 'Bolje nego prošlog meseca',
  SCORE_NOT_BETTER: 'Nije bolje nego prošlog meseca',
  SCORE_IMPACT: 'Uticaj na ocenu',
  TOOLTIP_TRIP_EVENTS: 'Događaji u vožnji',
  NOTIFY_DELETE_TRIP: 'Trajno sakriti ovu vožnju?',
  SUCCESS_TRIP_DELETED: 'Vožnja je sakrivena.',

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
};

appDomain.strings_sr_sr = strings;
