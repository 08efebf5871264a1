import { randomInt } from 'node:crypto';
import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { HOUR } from '../seconds';
import type { Account } from '../world/World';

const NO_SUCH_USER = 500211;
const ASK_YOUR_PROVIDER = 500212;
const TOO_MANY_REQUESTS = 600101;
const WRONG_KEY = 600102;

const KEYS_PER_HOUR = 5;

export const pages: Pages = {
  'GET accounts/v1_5/sf/RestorePasswordRequest.aspx': (context) => {
    context.checkApplicationKey();
    const account = accountByContact(context);
    sendKey(context, account, context.has('smsphone') ? account.smsPhone : account.email);
    return {};
  },

  /** Opens a session that the new password can be set with. */
  'GET accounts/v1_5/sf/RestorePasswordCheckKey.aspx': (context) => {
    const account = accountByContact(context);
    const key = context.text('validationkey');
    if (!key || key !== account.validationKey) throw new Refusal(WRONG_KEY, 'Wrong validation key.');
    return { sessionid: context.openSession(account) };
  },

  'GET accounts/v1_5/sf/PasswordRestore.aspx': (context) => {
    const account = context.has('imei')
      ? find(context, ({ vehicles }) => vehicles.includes(context.text('imei')))
      : find(context, ({ login }) => login.toLowerCase() === context.text('login').toLowerCase());
    sendKey(context, account, account.email);
    return {};
  },
};

function accountByContact(context: Context): Account {
  const isPhone = context.has('smsphone');
  const contact = context.text(isPhone ? 'smsphone' : 'email').toLowerCase() || reject('an empty contact');
  return find(context, ({ smsPhone, email }) => contact === (isPhone ? smsPhone : email.toLowerCase()));
}

function find({ world, endPoint }: Context, isMeant: (account: Account) => boolean): Account {
  const account = Object.values(world.accounts).find((one) => one.endPoint === endPoint && isMeant(one));
  if (!account) throw new Refusal(NO_SUCH_USER, 'No such user.');
  return account;
}

function sendKey({ now, deliver }: Context, account: Account, to: string): void {
  if (account.restoredByProvider) throw new Refusal(ASK_YOUR_PROVIDER, 'Ask your provider.');
  const recent = account.keyRequests.filter((time) => time > now - 1000 * HOUR);
  if (recent.length >= KEYS_PER_HOUR) throw new Refusal(TOO_MANY_REQUESTS, 'Too many requests.');
  account.keyRequests = [...recent, now];
  account.validationKey = String(randomInt(100_000, 1_000_000));
  deliver(to, `Your validation key is ${account.validationKey}.`);
}
