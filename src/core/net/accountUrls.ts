import { settings } from '#platform/settings';

/** The servers that the addresses are built on. */
export interface Hosts {
  /** What the sign-in reply calls the server of the session. */
  serverSet: string;
  /** Holds the routes, sensors and reports. */
  serverUrl: string;
  /** Holds the accounts: the end point that the server selector tries, or that answered. */
  billingHost: string;
  scoringHost: string;
  geocodingHost: string;
}

const ACCOUNT_PAGES = {
  USER_AUTORIZE_URL: 'Login.aspx',
  USER_LOAD_URL: 'AccountInfoV2.aspx',
  SUB_USERS_URL: 'SubUsers.aspx',
  USER_UPDATE: 'UserUpdate.aspx',
  USER_LOGOUT_URL: 'logout.aspx',
  PRIVACY_AGREEMENT_URL: 'privacypolicy.aspx',
  USER_CHECK_SESSION: 'checksession.aspx',
  PASSWORD_RESTORE_URL: 'PasswordRestore.aspx',
  RESTORE_PASSWORD_GET_VALIDATION_KEY_URL: 'RestorePasswordRequest.aspx',
  TRACKER_ADD_URL: 'TrackerAdd.aspx',
  TRACKER_UPDATE_URL: 'TrackerUpdate.aspx',
  TRACKER_ACTIVATION_URL: 'TrackerActivation.aspx',
  TRACKER_SIM_CARD_ASSIGN_URL: 'TrackerSimCardAssign.aspx',
  RATES_URL: 'RatesServices.aspx',
  RATES_DESCS_URL: 'RatesServicesDescription.aspx',
  USER_REGISTRATION_URL: 'Registration.aspx',
  PRIVACY_SETTINGS_POLICIES_URL: 'policies.aspx',
  CONTRACT_UPDATE_URL: 'ContractUpdate.aspx',
};

const BALANCE_PAGES = {
  USER_BALANCE: 'Balance.aspx',
  USER_PAYMENTS_URL: 'Payments.aspx',
  USER_SERVICES_URL: 'ServicesOrdersHistory.aspx',
  TRACKER_BLOCK_URL: 'TrackerBlock.aspx',
  TRACKER_SERVICE_TURN_URL: 'ServiceTurn.aspx',
  TRACKER_SWITCH_RATE_URL: 'TrackerChangeRate.aspx',
};

/** The addresses of a server's pages, by the same names. */
export const onBase = <T extends object>(base: string, pages: T) =>
  Object.fromEntries(Object.entries(pages).map(([key, page]) => [key, base + page])) as Record<
    keyof T,
    string
  >;

function makeAccountUrls({ billingHost }: Hosts) {
  const bases = {
    BASE_BILLING_URL: `${billingHost}v1_5/sf/`,
    BASE_BILLING_2_URL: `${billingHost}v1_5/bf/`,
    BASE_BILLING_3_URL: `${billingHost}v1_5/af/`,
  };
  return {
    ...bases,
    ...onBase(bases.BASE_BILLING_URL, ACCOUNT_PAGES),
    ...onBase(bases.BASE_BILLING_2_URL, BALANCE_PAGES),
    SERVER_SELECTOR_MAIN_URL: settings.serverSelector,
    SERVER_SELECTOR_BACKUP_URL: settings.serverSelector,
  };
}

interface AccountUrls extends Hosts, ReturnType<typeof makeAccountUrls> {
  /** Makes every address anew from the present hosts. */
  refresh(): void;
  refreshServerBase(): void;
  refreshBillingBase(): void;
  /** Begins on the main server. The start calls it as soon as the settings are read. */
  reset(): void;
}

const makers: ((known: AccountUrls) => object)[] = [makeAccountUrls];

/**
 * The addresses that the user, his trackers and their tariffs call. The entrance does with these; `urls` is the
 * same table with all others. Read an address when a request is made: a sign-in moves it.
 */
export const accountUrls = {
  serverSet: '',
  serverUrl: '',
  billingHost: '',
  scoringHost: '',
  geocodingHost: '',

  refresh() {
    for (const make of makers) Object.assign(accountUrls, make(accountUrls));
  },

  refreshServerBase() {
    accountUrls.serverSet = '';
    accountUrls.serverUrl = settings.mainServer;
  },

  refreshBillingBase() {
    accountUrls.billingHost = settings.mainServer;
  },

  reset() {
    accountUrls.refreshServerBase();
    accountUrls.refreshBillingBase();
    accountUrls.scoringHost = '';
    accountUrls.geocodingHost = '';
    accountUrls.refresh();
  },
} as AccountUrls;

/** Adds addresses to the table; they move with the hosts like all others. */
export function addUrls<T extends object>(make: (known: AccountUrls) => T): AccountUrls & T {
  makers.push(make);
  return Object.assign(accountUrls, make(accountUrls));
}
