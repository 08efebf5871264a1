import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { Outcome } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { startOwnService } from '#core/net/service.fixture';
import { urls } from '#core/net/urls';
import { settings } from '#platform/settings';
import { putApp } from './putApp.fixture';
import { ServerSelector } from './ServerSelector';

const PASSWORD = 'Lighthouse7';
const NOT_FOUND = [undefined, -1, 'server not found'];
const EVERY_END_POINT = ['north', 'north-backup', 'south'];

let service: string;
let seen = 0;

beforeEach(async () => {
  putApp();
  service = await startOwnService();
  seen = 1;
  return () => void vi.useRealTimers();
});

const signIn = (login?: string, password?: string, sessionId?: string) =>
  end(new ServerSelector().authorize(login, password, sessionId));

const end = (outcome: Outcome) =>
  new Promise<unknown[]>((resolve) => outcome.always((...values) => resolve(values)));

/** Who was asked since the last call: the selector service as "xml", the end points by their names. */
async function readAsked(): Promise<string[]> {
  const requests = await commands.readRequests(service);
  const asked = requests.slice(seen).map(({ path }) => path.split('/')[1]);
  seen = requests.length;
  return asked;
}

const readFields = async (path: string) => (await commands.readRequests(service, path)).at(-1)?.fields;

test('the end point that accepts is remembered and takes what follows', async () => {
  const [reply] = await signIn('paul.lind', PASSWORD);
  expect(reply).toMatchObject({ Login: 'paul.lind', server: 'data' });
  expect(await readAsked()).toEqual(['xml', ...EVERY_END_POINT]);
  expect(urls.USER_LOAD_URL).toBe(`${service}accounts/south/v1_5/sf/AccountInfoV2.aspx`);
  expect(new ServerSelector().getGeocodeUrl('paul.lind')).toBe(`${service}geocoding`);
  await signIn('paul.lind', PASSWORD);
  expect(await readAsked()).toEqual(['south']);
});

test('an account that has moved is found again', async () => {
  await signIn('anna.berg', PASSWORD);
  await commands.changeWorld(service, { accounts: { 'anna.berg': { endPoint: 'south' } } });
  await signIn('anna.berg', PASSWORD);
  expect(new ServerSelector().getCurrentUrl('anna.berg')).toBe(`${service}accounts/south/`);
});

test("who has signed in before gets the deployment's new geocoder, too", async () => {
  // This service names no geocoder of its own.
  const servers = `<root><endpoint><primary>${service}accounts/north/</primary></endpoint></root>`;
  await commands.breakEvery(service, 'selector/xml', { body: servers });
  await signIn('anna.berg', PASSWORD);
  settings.geocodingServer = `${service}moved`;
  await signIn('anna.berg', PASSWORD);
  expect(urls.OSTREL_GEOCODING_URL).toContain(`${service}moved/`);
});

test('the end points of a service that has moved are forgotten, though they still answer', async () => {
  await signIn('anna.berg', PASSWORD);
  await readAsked();
  settings.serverSelector += '?moved';
  urls.reset();
  await signIn('anna.berg', PASSWORD);
  expect(await readAsked()).toEqual(['xml', 'north']);
});

test('a wrong password asks everybody and changes nothing', async () => {
  await signIn('anna.berg', PASSWORD);
  await readAsked();
  expect(await signIn('anna.berg', 'wrong')).toEqual(NOT_FOUND);
  expect(await readAsked()).toEqual(['north', 'xml', ...EVERY_END_POINT]);
  expect(new ServerSelector().getCurrentUrl('anna.berg')).toBe(`${service}accounts/north/`);
});

test('alternatives of a low rank are not asked', async () => {
  await commands.changeWorld(service, { endPoints: { south: { rank: 0 } } });
  expect(await signIn('paul.lind', PASSWORD)).toEqual(NOT_FOUND);
  expect(await readAsked()).toEqual(['xml', 'north', 'north-backup']);
});

test('a session goes on without a password', async () => {
  const [{ sessionid }] = (await signIn('anna.berg', PASSWORD)) as [{ sessionid: string }];
  expect(await signIn('anna.berg', undefined, sessionid)).toEqual([expect.objectContaining({ sessionid })]);
  const fields = await readFields('Login.aspx');
  expect(fields).toMatchObject({ sessionid, version: consts.VERSION() });
  expect(fields).not.toHaveProperty('login');
});

test.each([
  [undefined, PASSWORD],
  ['anna.berg', undefined],
])('%s with %s asks nobody', async (login, password) => {
  expect(await signIn(login, password)).toEqual([undefined, -1, expect.stringMatching('have to set')]);
  expect(await readAsked()).toEqual([]);
});

test('servers that are all down have not refused the password', async () => {
  await commands.breakEvery(service, 'Login.aspx', { status: 503 });
  expect(await signIn('anna.berg', PASSWORD)).toEqual([
    expect.anything(),
    'httpError',
    503,
    'Service Unavailable',
  ]);
  await commands.breakEvery(service, 'selector/xml', 'cut');
  expect(await signIn('anna.berg', PASSWORD)).toEqual([expect.anything(), 'httpError', 0, '']);
});

test('a reply that is broken or no reply at all moves on', async () => {
  await commands.breakNext(service, 'Login.aspx', { body: '<root' });
  await commands.breakEvery(service, 'Login.aspx', { body: '<html><p>Back at noon</p></html>' });
  expect((await signIn('anna.berg', PASSWORD))[1]).toBe('httpError');
  expect(await readAsked()).toEqual(['xml', ...EVERY_END_POINT]);
  await commands.breakEvery(service, 'selector/xml', { body: '<root><alternatives/></root>' });
  expect(await signIn('anna.berg', PASSWORD)).toEqual([undefined, 'exception', 'no servers']);
});

test('a password is refused when the server that holds the account says so, or all do', async () => {
  const breakServer = (name: string) =>
    commands.breakEvery(service, `${name}/v1_5/sf/Login.aspx`, { status: 503 });
  await breakServer('south');
  expect((await signIn('anna.berg', 'wrong'))[1]).toBe('httpError');
  expect(urls.billingHost).toBe(`${service}accounts/north/`);
  await signIn('anna.berg', PASSWORD);
  expect(await signIn('anna.berg', 'wrong')).toEqual(NOT_FOUND);
  await commands.repair(service);
  // Its backup may not know a new password yet.
  await breakServer('north');
  expect((await signIn('anna.berg', 'wrong'))[1]).toBe('httpError');
});

test('servers that never answer get ten seconds each', async () => {
  await commands.breakEvery(service, 'Login.aspx', 'hang');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const result = new ServerSelector().authorize('anna.berg', PASSWORD);
  for (const count of [1, 2, 3]) {
    const isAsked = async () => (await commands.readRequests(service, 'Login.aspx')).length === count;
    await vi.waitUntil(isAsked);
    expect(result.state()).toBe('pending');
    vi.advanceTimersByTime(10_000);
  }
  expect(await end(result)).toEqual([expect.anything(), 'httpError', 0, '']);
});

test('a new search ends the one before, which points no address any more', async () => {
  await commands.breakNext(service, 'selector/xml', 'hang');
  const first = new ServerSelector().authorize('paul.lind', PASSWORD);
  const second = new ServerSelector().authorize('anna.berg', PASSWORD);
  expect(await end(first)).toEqual([undefined, -1, 'cancelled']);
  await end(second);
  expect(urls.billingHost).toBe(`${service}accounts/north/`);
});

test.each([
  [-120, '2'],
  [180, '-3'],
  [-330, '5.5'],
])('an offset of %i minutes is told as %s hours', async (minutes, hours) => {
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValueOnce(minutes);
  await signIn('anna.berg', PASSWORD);
  expect(await readFields('selector/xml')).toMatchObject({ login: 'anna.berg', tz: hours, lang: 'de' });
});

test('a password is recovered by phone or e-mail, and the end point remembered', async () => {
  const { accounts } = await commands.readWorld(service);
  const recover = (phone: string) => end(new ServerSelector().passwordRecoverStart(phone));
  await recover(accounts['paul.lind'].smsPhone);
  expect(await readAsked()).toEqual(['xml', ...EVERY_END_POINT]);
  expect(await readFields('Request.aspx')).not.toHaveProperty('email');
  await end(new ServerSelector().passwordRecoverViaEmailStart(accounts['paul.lind'].email));
  expect(await readAsked()).toEqual(['south']);
  expect(await readFields('Request.aspx')).not.toHaveProperty('smsphone');

  expect(await recover('0')).toEqual([undefined, 'error', '500211', 'user']);
  await readAsked();
  expect(await recover(accounts['fleet.large'].smsPhone)).toMatchObject([
    undefined,
    -1,
    '500212',
    undefined,
    {},
  ]);
  expect(await readAsked()).toEqual(['south', 'xml', 'north']);
  await commands.breakEvery(service, 'selector/xml', 'cut');
  expect(await recover('0')).toMatchObject([undefined, -1, undefined, undefined, { status: 0 }]);
});
