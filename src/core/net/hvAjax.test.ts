import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { System } from '#core/system/System';
import type { IUser } from '#core/user/IUser';
import { putApp } from '#core/user/putApp.fixture';
import { hvAjax, type RequestOptions } from './hvAjax';
import { hvTrans, hvTrans2, hvTransBase } from './hvTrans';
import { startOwnService } from './service.fixture';
import { urls } from './urls';

const PAGE = 'checksession.aspx';
let service: string;

beforeAll(async () => {
  service = await startOwnService();
  putApp();
});
beforeEach(() => commands.repair(service));

/** How a request ends, as one list: the reply, or the kind, code and message of the failure. */
const ask = (options?: RequestOptions, url = urls.USER_CHECK_SESSION) =>
  new Promise((resolve) => {
    hvAjax(url, { data: { sessionid: 'none' }, ...options })
      .done((reply) => resolve(reply))
      .fail((_, kind, code, message) => resolve([kind, code, message]));
  });

test.each<[string, RequestOptions['dataType'], unknown]>([
  ['<root><errorcode>0</errorcode><x>1</x></root>', 'xml', { errorcode: '0', x: '1' }],
  ['<root><errorcode>abc</errorcode></root>', 'xml', { errorcode: 'abc' }],
  ['<root><errorcode>100201</errorcode><message>Gone</message></root>', 'xml', ['error', 100201, 'Gone']],
  ['<result><a>1</a></result>', 'xml', { a: '1' }],
  ['<root/>', 'xml', { root: '' }],
  ['<root>', 'xml', ['exception', 'SyntaxError', expect.any(String)]],
  ['', 'xml', ['exception', 'SyntaxError', expect.any(String)]],
  ['{"errorcode":0,"error":"5"}', 'json', ['error', 5, undefined]],
  ['{"errorcode":"0","error":"5"}', 'json', { errorcode: '0', error: '5' }],
  ['{"a":null,"b":[{"c":null,"d":0}]}', 'json', { b: [{ d: 0 }] }],
  ['null', 'json', ['exception', 'TypeError', expect.any(String)]],
  ['<root>', 'text', '<root>'],
  ['<root><errorcode>0</errorcode></root>', 'json', { errorcode: '0' }],
  ['<?xml version="1.0"?>\n<!DOCTYPE html><html/>', 'xml', ['httpError', 200, 'OK']],
  ['<!-- Hotel --><HEAD><title>Sign in</title></HEAD>', 'xml', ['httpError', 200, 'OK']],
  ['<html><p>Sign in to the hotel’s network</p></html>', 'text', ['httpError', 200, 'OK']],
])('the reply %s as %s', async (body, dataType, result) => {
  await commands.breakNext(service, PAGE, { body });
  expect(await ask({ dataType })).toEqual(result);
});

/** "Дом" */
const HOME = '%C4%EE%EC';

test.each([
  `data:text/xml;charset=windows-1251,<root><name>${HOME}</name></root>`,
  `data:text/xml,<?xml version='1.0' encoding='windows-1251'?><root><name>${HOME}</name></root>`,
])('a reply in another code page than UTF-8 is read in that: %s', async (url) => {
  expect(await ask({ data: undefined, keepClear: true }, url)).toEqual({ name: 'Дом' });
});

test('a bad status and a missing answer are HTTP errors', async () => {
  await commands.breakEvery(service, PAGE, { status: 500 });
  expect(await ask()).toEqual(['httpError', 500, 'Internal Server Error']);
  await commands.repair(service);
  await commands.breakEvery(service, PAGE, 'cut');
  expect(await ask()).toEqual(['httpError', 0, '']);
});

test('an answer that never comes ends as none', async () => {
  await commands.breakNext(service, PAGE, 'hang');
  const countRequests = async () => (await commands.readRequests(service)).length;
  const earlier = await countRequests();
  vi.useFakeTimers();
  const result = ask();
  // One that is given up on its way would meet the fault of the next test.
  await vi.waitUntil(async () => (await countRequests()) > earlier);
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  expect(await result).toEqual(['httpError', 0, '']);
});

test('a slow answer counts as long as there is more of it', async () => {
  await commands.breakNext(service, PAGE, { pause: 700 });
  expect(await ask({ timeout: 2000 })).toEqual(['error', 100201, expect.any(String)]);
});

const CANCELLED = [-1, 'cancelled', undefined];

test.each<[string, session: string | undefined, login: string, fault: 'cut' | undefined, unknown]>([
  ['ended', undefined, 'anna', 'cut', CANCELLED],
  ['was followed by that of somebody else', 'T', 'paul', 'cut', CANCELLED],
  ['was renewed', 'T', 'anna', undefined, ['error', 100201, expect.any(String)]],
  ['was renewed', 'T', 'anna', 'cut', ['httpError', 0, '']],
])('what fails when its session %s (%s, %s, %s)', async (_, session, login, fault, result) => {
  let user = { getSessionId: () => 'S', getLogin: () => 'anna' } as IUser;
  putApp({ getUser: () => user });
  if (fault) await commands.breakEvery(service, PAGE, fault);
  const request = ask();
  user = { getSessionId: () => session, getLogin: () => login } as IUser;
  expect(await request).toEqual(result);
  putApp();
});

test('any reply sets the server clock, if it tells the time', async () => {
  // Meanwhile it runs on, by less than five seconds.
  const expectTime = () => expect(System.getServerTime()).toBeCloseTo(1_700_000_000_000, -4);
  await commands.breakNext(service, PAGE, { body: '<root><servertime>1700000000</servertime></root>' });
  await ask();
  expectTime();
  await commands.breakNext(service, PAGE, { body: '<root><servertime>soon</servertime></root>' });
  await ask();
  expectTime();
});

test('an answer that has slept with the phone tells an old time', async () => {
  const [time, night] = [1_800_000_000_000, 8 * 3_600_000];
  System.setServerTime(time);
  await commands.breakNext(service, PAGE, { body: `<root><servertime>${time / 1000}</servertime></root>` });
  const answer = ask();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + night);
  await answer;
  expect(System.getServerTime()).toBeGreaterThanOrEqual(time + night);
  clock.mockRestore();
});

const lastRequest = async () => {
  const { fields, body } = (await commands.readRequests(service)).at(-1)!;
  return { fields: Object.entries(fields), body };
};
const dummy = ['dummy', expect.stringMatching(/^0\.\d+/)];

test('what a request carries', async () => {
  const data = { sessionid: 'a b&c', flag: true, none: null };
  const own = [
    ['sessionid', 'a b&c'],
    ['flag', 'true'],
    ['none', ''],
  ];
  await ask({ data, dataType: 'json' });
  expect(await lastRequest()).toEqual({
    fields: [...own, ['locale', 'de_CH'], dummy, ['o', 'json']],
    body: '',
  });
  await ask({ data, type: 'POST', dataType: 'text' });
  expect(await lastRequest()).toEqual({ fields: [dummy, ...own, ['locale', 'de_CH']], body: '' });
  await ask({ data, dataTypeXMLRequired: true });
  expect(await lastRequest()).toEqual({
    fields: [['o', 'xml'], ...own, ['locale', 'de_CH'], dummy],
    body: '',
  });
  await ask({ data, keepClear: true });
  expect(await lastRequest()).toEqual({ fields: own, body: '' });
});

test('parameters join those that an address has already', async () => {
  await ask({ data: { a: 2 }, keepClear: true }, `${urls.USER_CHECK_SESSION}?sessionid=1`);
  expect((await lastRequest()).fields).toEqual([
    ['sessionid', '1'],
    ['a', '2'],
  ]);
});

test('transactions', async () => {
  const url = urls.ROUTES_URL;
  await Promise.allSettled([hvTrans(url, 'gr_get_file', 'S', { rid: 12 })]);
  expect(await lastRequest()).toEqual({
    fields: [dummy, ['o', 'json'], ['sessionid', 'S'], ['rid', '12']],
    body: '<r>\n<sessionid>S</sessionid><t>\n<m>\n<n>gr_get_file</n><p>\n<rid>12</rid></p></m></t></r>',
  });
  await Promise.allSettled([hvTrans2(url, 'get_sensors_data', 'S', { devices: { uid: ['i1', 'i2'] } })]);
  expect((await commands.readRequests(service, 'tavro_gr/get_sensors_data'))[0].body).toBe(
    '<r>\n<sessionid>S</sessionid><devices>\n<uid>i1</uid><uid>i2</uid></devices></r>',
  );
  await Promise.allSettled([hvTransBase(url, { settings: { a: 1 } })]);
  expect(await lastRequest()).toEqual({
    fields: [dummy, ['o', 'xml']],
    body: '<settings>\n<a>1</a></settings>',
  });
});
