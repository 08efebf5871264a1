/*
 * Reads and changes accounts: contact data, passwords, sub-users, balance and the vehicles that
 * belong to them. Reading goes through accountEntry, which calls trackerEntry for the vehicles, so
 * an account and its sub-users are written alike. Changes are made in place on the account objects
 * of the shared world. That world keeps accounts under the lower-cased login, so a new login has
 * to move the entry too. Both ways to set a password end in setPassword.
 */
import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { type Account, lookUp, type Vehicle } from '../world/World';
import { type Data, writeFlag } from '../xml';
import { nextMonth, rateEntry } from './rates';

const LOGIN_TAKEN = 100301;
const WEAK_PASSWORD = 100302;

export const pages: Pages = {
  'GET accounts/v1_5/sf/AccountInfoV2.aspx': (context) => {
    context.checkApplicationKey();
    const { user, trackers } = accountEntry(context, context.account());
    // The same list is called trackers in JSON and tracker otherwise.
    return context.isJson ? { user, trackers } : { user, tracker: trackers };
  },

  'GET accounts/v1_5/sf/SubUsers.aspx': (context) => {
    const { subUsers } = context.account();
    // The order is that of the world's accounts, not of subUsers, and an id without an account is
    // silently left out.
    const accounts = Object.values(context.world.accounts).filter(({ id }) => subUsers.includes(id));
    return { user: accounts.map((account) => ({ id: account.id, ...accountEntry(context, account) })) };
  },

  'GET accounts/v1_5/bf/Balance.aspx': (context) => {
    const { balance, currency } = context.account();
    return { balance, currencyname: currency };
  },

  'GET accounts/v1_5/sf/UserUpdate.aspx': (context) => {
    const account = context.account();
    const { accounts } = context.world;
    const login = context.text('login');
    const contact = {
      email: context.text('email'),
      workPhone: context.text('workphone'),
      smsPhone: context.text('smsphone'),
      lastName: context.text('lastname'),
      firstName: context.text('firstname'),
      middleName: context.text('midname'),
      company: context.text('company'),
    };
    if (login.length < 6) reject('a login of less than 6 characters');
    const holder = lookUp(accounts, login.toLowerCase());
    // An account may keep its login or change only its case: the holder is then the same object,
    // which is no conflict.
    if (holder && holder !== account) throw new Refusal(LOGIN_TAKEN, 'This login is taken.');
    // This comes before the other changes because setPassword throws for a weak password, and
    // login and contact data must then stay as they were.
    if (context.has('password')) setPassword(account, context.text('password'));

    // The old key comes from account.login, so the entry has to go before Object.assign overwrites
    // that field. Otherwise the account would stay reachable under its old login as well.
    delete accounts[account.login.toLowerCase()];
    accounts[login.toLowerCase()] = Object.assign(account, contact, { login });
    return {};
  },

  'GET accounts/v1_5/sf/AccountUpdate.aspx': (context) => {
    const account = context.account();
    // Clients send it in both spellings.
    const id = context.text(context.has('accountId') ? 'accountId' : 'accountid');
    if (id !== String(account.id)) reject('not the account of this session');
    setPassword(account, context.text('userpassword'));
    return {};
  },
};

/** At least eight characters without blanks, of three of the four kinds. */
function setPassword(account: Account, password: string): void {
  // "Abcdefg1" has three kinds and passes, "abcdefg1" has two and is refused. The pattern below
  // takes ASCII characters from ! to ~ except ^, so an accented letter is refused too.
  const kinds = [/[A-Z]/, /[a-z]/, /\d/, /[^A-Za-z\d]/].filter((kind) => kind.test(password));
  if (!/^[!-\]_-~]{8,}$/.test(password) || kinds.length < 3) {
    throw new Refusal(WEAK_PASSWORD, 'This password is too simple.');
  }
  account.password = password;
  account.passwordMustChange = false;
  account.validationKey = '';
}

/**
 * The account is handed on to vehiclesOf, since sub-users are written here as well as the account
 * of the session.
 */
function accountEntry(context: Context, account: Account): { user: Data; trackers: Data[] } {
  return {
    user: {
      id: account.id,
      login: account.login,
      firstname: account.firstName,
      midname: account.middleName,
      lastname: account.lastName,
      company: account.company,
      email: account.email,
      homephone: account.homePhone,
      workphone: account.workPhone,
      smsphone: account.smsPhone,
      accountid: account.accountId,
      contractid: { id: account.contractId },
      balance: account.balance,
      caronlyprofiling: 'False',
      policyaccepted: writeFlag(account.policyAccepted),
      rate: rateEntry(context, account),
    },
    trackers: context.vehiclesOf(account).map((vehicle) => trackerEntry(context, vehicle)),
  };
}

/**
 * The end of the service is not read from the vehicle but worked out from the time of the request.
 */
function trackerEntry(context: Context, vehicle: Vehicle): Data {
  return {
    imei: vehicle.imei,
    icon: vehicle.icon,
    color: vehicle.color,
    name: vehicle.name,
    blocktypecodename: vehicle.unit,
    authkey: vehicle.authKey ?? '',
    regcode: vehicle.regCode,
    comment: vehicle.comment,
    blockedstatus: vehicle.blocked,
    blockedstatusReason: vehicle.blockedReason,
    trackerprofileid: vehicle.profileId,
    cartype: vehicle.carType,
    isactivated: writeFlag(vehicle.isActivated),
    Autorenewal: vehicle.autoRenewal,
    serviceenddate: nextMonth(context.now),
    policyaccepted: writeFlag(vehicle.policyAccepted),
    rate: rateEntry(context, vehicle),
  };
}
