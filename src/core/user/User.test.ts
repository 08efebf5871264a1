import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { startOwnService } from '#core/net/service.fixture';
import { urls } from '#core/net/urls';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { navigate } from '#platform/address';
import { answered } from '#platform/answers.fixture';
import { UserEvent } from './events/UserEvent';
import { putApp } from './putApp.fixture';
import { User, type UserOptions } from './User';
import { UserLoader } from './UserLoader';

vi.mock('#platform/address', async (original) => ({
  ...(await original<typeof import('#platform/address')>()),
  navigate: vi.fn(),
}));

const ANNA = { login: 'anna.berg', pass: 'Lighthouse7' };
const PAUL = { login: 'paul.lind', pass: 'Lighthouse7' };
const OFFLINE = [expect.anything(), 'httpError', 0, ''];
const CANCELLED = [undefined, -1, 'cancelled'];

const storage = new LocalStorage();
let service: string;
/** Whoever was made last. */
let current: User;

beforeEach(async () => {
  service = await startOwnService();
  current = undefined as never;
  putApp({ getUser: () => current });
  return () => void vi.useRealTimers();
});

/** A user, and what he has told since he was made. */
function makeUser(options: UserOptions = { userLoader: { loadAfterAuthorize: true } }) {
  const user = new User(options);
  current = user;
  const told: string[] = [];
  for (const event of Object.values(UserEvent)) user.on(event, () => told.push(event));
  return { user, told };
}

const end = (outcome: Outcome) =>
  new Promise<unknown[]>((resolve) => outcome.always((...values) => resolve(values)));

const hear = (user: User, event: string) =>
  new Promise<unknown>((resolve) => user.on(event, (_, data) => resolve(data)));

async function signIn(params?: { login: string; pass: string }): Promise<ReturnType<typeof makeUser>> {
  const made = makeUser();
  const updated = hear(made.user, UserEvent.UPDATED);
  await made.user.authorize(params);
  appDomain.app.getPinManager().setPin('1234');
  await updated;
  return made;
}

const countRequests = async (path: string) => (await commands.readRequests(service, path)).length;
const getRemembered = () => storage.getItem('userData_loginPass');

test('a sign-in is followed by the account', async () => {
  const { user, told } = makeUser();
  const loaded = vi.fn(() => told.push('loaded'));
  user.checkAuthorized().done(() => told.push('authorized'));
  user.checkLoaded().done(loaded);
  const updated = hear(user, UserEvent.UPDATED);
  user.authorize(ANNA).done(() => told.push('signed in'));
  const update = await updated;
  expect(told).toEqual([
    'authorized',
    'AUTHORIZED',
    'signed in',
    'loaded',
    'UPDATED',
    'MANAGERS_UPDATED',
    'BALANCE_UPDATED',
  ]);
  expect(loaded).toHaveBeenCalledWith(undefined, update);
  expect(update).toMatchObject({ data: { user: { login: 'anna.berg' } } });
  expect(user.getId()).toBe('1041');
  expect(user.getContractId()).toBe('8801');
  expect([user.getFirstName(), user.getBalance(), user.getPolicyAccepted()]).toEqual(['Anna', 24.5, true]);
  expect(user.getTrackersImei()).toHaveLength(3);
  expect(urls.ROUTES_URL).toBe(`${service}data/v1_5/tavro_gr/`);
  expect(user.getUserLoader().getIsOnline()).toBe(true);
  expect(user.checkFirstLogin().state()).toBe('rejected');
});

test('a first sign-in and a password that has to be changed', async () => {
  const { user } = await signIn({ login: 'nina.vogt', pass: 'Lighthouse7' });
  expect(user.checkFirstLogin().state()).toBe('resolved');
  expect(user.getNeedPasswordChange()).toBe(true);
});

test('what was typed is remembered for the next start, and not in the clear', async () => {
  expect(await end(makeUser().user.authorize())).toEqual([]);
  const first = await signIn(ANNA);
  expect(first.user.getUserLoader().getIsLoginPassFromCache()).toBe(false);
  const second = makeUser();
  await second.user.authorize();
  expect(second.user.getLogin()).toBe('anna.berg');
  expect(second.user.getUserLoader().getIsLoginPassFromCache()).toBe(true);
  expect(JSON.stringify(localStorage)).not.toContain('Lighthouse7');
  storage.removeItem('pin');
  expect(await end(makeUser().user.authorize())).toEqual([]);
});

test('a wrong password is forgotten, one that nobody could check stays', async () => {
  await signIn(ANNA);
  await commands.breakEvery(service, 'Login.aspx', 'cut');
  await commands.breakEvery(service, 'selector/xml', 'cut');
  const { user, told } = makeUser();
  expect(await end(user.authorize({ ...ANNA, pass: 'mistyped' }))).toEqual(OFFLINE);
  expect(JSON.parse(getRemembered() ?? '')).toEqual(ANNA);
  await commands.repair(service);
  expect(await end(user.authorize({ ...ANNA, pass: 'mistyped' }))).toEqual([
    undefined,
    -1,
    'server not found',
  ]);
  expect(getRemembered()).toBeNull();
  expect(told).toEqual(['AUTHORIZATION_FAILED', 'AUTHORIZATION_FAILED']);
});

test('nobody else has signed out whose remembered password is refused', async () => {
  await signIn(ANNA);
  await commands.changeWorld(service, { accounts: { 'anna.berg': { password: 'Lighthouse8' } } });
  const { user } = makeUser();
  await end(user.authorize());
  expect(getRemembered()).toBeNull();
  expect(user.getUserLoader().getIsForgotten()).toBe(false);
});

test('who has set a new password in another tab is signed in again with that', async () => {
  const { user } = await signIn(ANNA);
  const other = makeUser().user;
  await other.authorize();
  other.getUserLoader().changeLoginPass('anna.berg', 'Lighthouse8');
  await commands.changeWorld(service, { accounts: { 'anna.berg': { password: 'Lighthouse8' } } });
  await user.authorize();
  expect(JSON.parse(getRemembered() ?? '')).toEqual({ ...ANNA, pass: 'Lighthouse8' });
});

test('one sign-in at a time: the next one joins it, or takes its place', async () => {
  const { user, told } = makeUser();
  const first = user.authorize(PAUL);
  expect(user.authorize()).toBe(first);
  const second = user.authorize(ANNA);
  expect(await end(first)).toEqual(CANCELLED);
  await second;
  await hear(user, UserEvent.UPDATED);
  expect(user.getLogin()).toBe('anna.berg');
  expect(told).toEqual(['AUTHORIZED', 'UPDATED', 'MANAGERS_UPDATED', 'BALANCE_UPDATED']);
});

test('who signs out hears nothing more of what was under way', async () => {
  const { user, told } = makeUser();
  const signingIn = user.authorize(ANNA);
  user.logout();
  expect(await end(signingIn)).toEqual(CANCELLED);
  await user.authorize(ANNA);
  const loading = user.load();
  user.loadCheckExpireSession();
  const sessionId = user.getSessionId();
  await user.logout();
  expect(await end(loading)).toEqual(CANCELLED);
  expect(user.getSessionId()).toBeUndefined();
  const [{ fields }] = await commands.readRequests(service, 'logout.aspx');
  expect(fields.sessionid).toBe(sessionId);
  expect(told).toEqual(['AUTHORIZED']);
  expect(await countRequests('AccountInfoV2.aspx')).toBe(1);
});

test('a session ends on the server after its last requests, which get three seconds', async () => {
  const { user } = await signIn(ANNA);
  const lastRequest = new Deferred();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const ended = user.logout(false, [lastRequest]);
  urls.billingHost = 'http://nowhere/';
  urls.refresh();
  vi.advanceTimersByTime(2999);
  expect(await countRequests('logout.aspx')).toBe(0);
  vi.advanceTimersByTime(1);
  await ended;
  expect(await countRequests('logout.aspx')).toBe(1);
});

test('the session is checked every 30 seconds until the user signs out', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { user, told } = makeUser({});
  await user.authorize(ANNA);
  await user.load();
  await commands.endSessions(service);
  for (const _ of [1, 2]) {
    const failed = hear(user, UserEvent.SESSION_FAILED);
    vi.advanceTimersByTime(30_000);
    await failed;
  }
  expect(told.filter((event) => event === 'SESSION_FAILED')).toHaveLength(2);
  user.logout();
  vi.advanceTimersByTime(60_000);
  expect(await countRequests('checksession.aspx')).toBe(2);
});

test('a session that was renewed is not lost when a late answer says so of the one before', async () => {
  const { user, told } = await signIn(ANNA);
  await commands.endSessions(service);
  await commands.breakNext(service, 'checksession.aspx', 'late');
  user.loadCheckExpireSession();
  await user.authorize(ANNA);
  await commands.repair(service);
  await answered();
  expect(told).not.toContain('SESSION_FAILED');
});

test('an account that was refused to the session before is asked for in the renewed one', async () => {
  const { user, told } = makeUser({});
  await user.authorize(ANNA);
  await commands.endSessions(service);
  await commands.breakNext(service, 'AccountInfoV2.aspx', 'late');
  const loaded = end(user.load());
  await expect.poll(() => countRequests('AccountInfoV2.aspx')).toBe(1);
  await user.authorize(ANNA);
  await commands.repair(service);
  await loaded;
  expect(told).not.toContain('UPDATE_FAILED');
  expect(user.getFirstName()).toBe('Anna');
});

test('who signs out as soon as he hears of the account is left in peace', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { user } = makeUser({});
  user.on(UserEvent.UPDATED, () => void user.logout());
  await user.authorize(ANNA);
  await user.load();
  vi.advanceTimersByTime(60_000);
  expect(await countRequests('checksession.aspx')).toBe(0);
});

test('after five hours the user has to sign in again behind his PIN', async () => {
  const { user } = makeUser({});
  expect(user.getSessionIsExpired()).toBe(false);
  await user.authorize(ANNA);
  const now = Date.now();
  vi.useFakeTimers({ toFake: ['Date'], now: now + 18_000_000 - 60_000 });
  expect(user.getSessionIsExpired()).toBe(false);
  vi.setSystemTime(now + 18_000_000 + 1000);
  expect(user.getSessionIsExpired()).toBe(true);
});

test.each<[string, Parameters<typeof commands.breakNext>[2]]>([
  ['no connection', 'cut'],
  ['a bad status', { status: 502 }],
  ['a page of somebody else', { body: '<html>' }],
  ['a reply without a user', { body: '{}' }],
])('an account that fails to load: %s', async (_, fault) => {
  const { user, told } = makeUser({});
  await user.authorize(ANNA);
  await commands.breakNext(service, 'AccountInfoV2.aspx', fault);
  expect(await end(user.load())).toEqual([]);
  expect(told).toEqual(['AUTHORIZED', 'UPDATE_FAILED']);
  await user.load();
  expect(user.getFirstName()).toBe('Anna');
});

test('an endless answer ends as a failed load', async () => {
  const { user } = makeUser({});
  await user.authorize(ANNA);
  await commands.breakNext(service, 'AccountInfoV2.aspx', 'hang');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const load = user.load();
  vi.advanceTimersByTime(30_000);
  expect(await end(load)).toEqual([]);
});

test('a session goes on from an address, and nothing that is remembered changes', async () => {
  const { user } = await signIn(PAUL);
  const address = `https://phone.example/?login=paul.lind&sessionid=${user.getSessionId()}`;
  const next = makeUser();
  await next.user.authorize({ url: address });
  appDomain.app.getPinManager().setPin('9999');
  expect(next.user.getSessionId()).toBe(user.getSessionId());
  expect(next.user.getPass()).toBeUndefined();
  const stranger = makeUser().user;
  expect(await end(stranger.authorize({ url: 'https://phone.example/?sessionid=1' }))).toEqual([]);
  const failed = await end(stranger.authorize({ url: 'https://phone.example/?login=x&sessionid=1' }));
  expect(failed).toEqual([undefined, -1, 'server not found']);
  expect([storage.getItem('pin'), JSON.parse(getRemembered() ?? '')]).toEqual(['1234', PAUL]);
});

test('a renewed session leaves its user his PIN, also where no password is remembered', async () => {
  const { user } = await signIn(ANNA);
  user.getUserLoader().setCacheParams({ loginPass: false, authorizeData: false, userData: false });
  for (const _ of ['renewed', 'once more']) await user.authorize();
  expect(appDomain.app.getPinManager().getPin()).toBe('1234');
});

const REMEMBER_ALL = { loginPass: true, authorizeData: true, userData: true };

test('replies that are remembered stand in while there is no connection', async () => {
  const options = { userLoader: { cacheParams: REMEMBER_ALL } };
  const first = makeUser(options).user;
  await first.authorize(ANNA);
  appDomain.app.getPinManager().setPin('1234');
  await first.load();
  for (const path of ['Login.aspx', 'selector/xml', 'AccountInfoV2.aspx']) {
    await commands.breakEvery(service, path, 'cut');
  }
  const { user } = makeUser(options);
  await user.authorize();
  await user.load();
  expect(user.getFirstName()).toBe('Anna');
  expect(user.getUserLoader().getDataSource()).toBe('cache');
  expect(await end(user.authorize(PAUL))).toEqual(OFFLINE);
  await commands.repair(service);
  await commands.changeWorld(service, { accounts: { 'anna.berg': { password: 'Changed1' } } });
  expect(await end(user.authorize())).toEqual([undefined, -1, 'server not found']);
});

test('a refused load signs in again, once', async () => {
  const { user } = makeUser({ userLoader: { autoReauthorize: true } });
  await user.authorize(ANNA);
  await commands.endSessions(service);
  const updated = hear(user, UserEvent.UPDATED);
  await end(user.load());
  await updated;
  await commands.breakEvery(service, 'AccountInfoV2.aspx', { body: '{"errorcode":100201}' });
  const failed = hear(user, UserEvent.UPDATE_FAILED);
  await end(user.load());
  await failed;
  await hear(user, UserEvent.UPDATE_FAILED);
  expect(await countRequests('AccountInfoV2.aspx')).toBe(4);
});

test('an account in XML', async () => {
  const { user } = makeUser({ userLoaderClass: UserLoader });
  await user.authorize(PAUL);
  await user.load();
  expect(user.getFirstName()).toBe('Paul');
  expect(user.getTrackersImei()).toHaveLength(1);
});

test('sub-users are loaded once, and again after a failure', async () => {
  const { user } = makeUser({});
  await user.authorize({ login: 'fleet.large', pass: 'Lighthouse7' });
  await commands.breakNext(service, 'SubUsers.aspx', 'cut');
  expect(await end(user.loadSubUsers())).toEqual([]);
  await user.loadSubUsers();
  const [anna, paul] = user.getSubUsers().toArray();
  expect([anna.getFirstName(), anna.getTrackersImei().length]).toEqual(['Anna', 3]);
  expect([paul.getFirstName(), paul.getTrackersImei().length]).toEqual(['Paul', 1]);
  await user.loadSubUsers();
  expect(await countRequests('SubUsers.aspx')).toBe(2);
  await user.loadSubUsers(true);
  expect(user.getSubUsers().toArray()[0]).toBe(anna);
});

test('a forgotten password is asked for by login, tracker or phone', async () => {
  const { user } = makeUser({});
  await end(user.restorePasswordByLogin({ login: 'anna.berg' }));
  await end(user.restorePasswordByImei({ imei: '350000000000017' }));
  await end(user.restorePasswordByImei());
  const requests = await commands.readRequests(service, 'PasswordRestore.aspx');
  expect(requests.map(({ fields }) => fields.login ?? fields.imei)).toEqual([
    'anna.berg',
    '350000000000017',
    'phone',
  ]);
});

test('an operator vouches for his customer without sending his key', async () => {
  const { user } = makeUser({});
  await end(user.register({ operatorKey: 'secret', operatorId: '7', phoneNumber: '4917139200' }));
  const [{ fields }] = await commands.readRequests(service, 'Registration.aspx');
  expect(fields).toMatchObject({
    RegType: '0',
    Login: '4917139200',
    OperatorId: '7',
    CheckSum: '1b13fe2ce2e484e969a9ca638a7a57d8',
  });
  expect(JSON.stringify(fields)).not.toContain('secret');
});

test.each([
  ['', true, 'no'],
  ['https://phone.example/next', false, 'disabled'],
  ['javascript:alert(1)', true, 'disabled'],
  ['https://phone.example/next', true, 'redirected'],
])('a session to be continued at "%s" where that is allowed (%s): %s', (url, isAllowed, result) => {
  consts.USER_AUTO_REDIRECT = isAllowed;
  expect(makeUser({}).user.tryAutoRedirect({ sessionid: 'S', url })).toBe(result);
  consts.USER_AUTO_REDIRECT = undefined;
  if (result === 'redirected')
    expect(navigate).toHaveBeenCalledWith('https://phone.example/next?sessionid=S');
  else expect(navigate).not.toHaveBeenCalled();
});
