import type { Context, Pages } from '../Context';
import { Refusal } from '../Refusal';
import { type Account, lookUp } from '../world/World';
import { writeFlag } from '../xml';

const WRONG_LOGIN = 100101;

export const pages: Pages = {
  'GET accounts/v1_5/sf/Login.aspx': (context) => {
    context.checkApplicationKey();
    context.text('version');
    const isSignedIn = context.has('sessionid');
    const account = isSignedIn ? context.account() : checkPassword(context);
    const { needsUpdate, status, message } = context.world.clientVersion;
    const reply = {
      sessionid: isSignedIn ? context.text('sessionid') : context.openSession(account),
      Login: account.login,
      IsFirstLogin: account.firstSignIn ? 1 : 0,
      needpasswordchange: account.passwordMustChange,
      server: 'data',
      serverurl: `${context.origin}/data`,
      url: '',
      needapplicationupdate: writeFlag(needsUpdate),
      appversionstatus: status,
      appversionmessage: message,
    };
    account.firstSignIn = false;
    return reply;
  },

  'GET accounts/v1_5/sf/checksession.aspx': (context) => {
    context.session();
    return {};
  },

  'GET accounts/v1_5/sf/logout.aspx': (context) => {
    context.session();
    delete context.world.sessions[context.text('sessionid')];
    return {};
  },
};

/** Logins are the same in capital and small letters, passwords are not. */
function checkPassword(context: Context): Account {
  const account = lookUp(context.world.accounts, context.text('login').toLowerCase());
  const isRight = account?.endPoint === context.endPoint && account?.password === context.text('password');
  if (!account || !isRight) throw new Refusal(WRONG_LOGIN, 'Wrong login or password.');
  return account;
}
