import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { startOwnService } from '#core/net/service.fixture';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { navigate } from '#platform/address';
import { signInWithoutScreens, startWithoutScreens } from './application.fixture';
import type { BaseApplication } from './BaseApplication';
import type { VersionRecord } from './checkVersion';
import { ApplicationEvent } from './IApplication';

vi.mock('#platform/address', async (original) => ({
  ...(await original<typeof import('#platform/address')>()),
  navigate: vi.fn(),
}));

let service: string;
let app: BaseApplication;

beforeEach(async () => {
  service = await startOwnService();
  app = await startWithoutScreens();
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    app.getUser().release();
  };
});

/** What the application tells from now on. */
function listen(): string[] {
  const told: string[] = [];
  for (const event of Object.values(ApplicationEvent)) app.on(event, () => told.push(event));
  return told;
}

const readPaths = async () =>
  (await commands.readRequests(service)).map(({ path }) => path.slice(path.lastIndexOf('/') + 1));

const end = (outcome: Outcome) => new Promise<void>((resolve) => outcome.always(() => resolve()));

const countTrackers = () => app.getTrackerManager().getTrackers().toArray().length;

test('without texts the start ends, and the user is told', async () => {
  vi.spyOn(Strings, 'setLocale').mockReturnValueOnce(rejected());
  await new Promise<void>((resolve) => {
    appDomain.tellStartFailed = () => resolve();
    startWithoutScreens();
  });
  expect(appDomain.app.getUIManager()).toBeUndefined();
});

test('from the start to the vehicles of a user, and again from what is remembered', async () => {
  expect(Strings.get('ATTENTION')).toBe('Attention!');
  await signInWithoutScreens('anna.berg');
  expect(countTrackers()).toBe(3);
  expect(app.getRateManager().getEnabledRate(app.getUser())).toBeDefined();
  app.getPinManager().setPin('0042');
  app.getUser().release();

  app = await startWithoutScreens();
  await signInWithoutScreens();
  expect(app.getUser().getUserLoader().getIsLoginPassFromCache()).toBe(true);
  expect(app.getPinManager().getPin()).toBe('0042');
  expect(countTrackers()).toBe(3);
});

test('a start without a connection shows what is remembered, where the deployment allows it', async () => {
  const cacheParams = { loginPass: true, authorizeData: true, userData: true };
  consts.USER_PARAMS = { userLoader: { cacheParams } };
  app = await startWithoutScreens();
  await signInWithoutScreens('anna.berg');
  app.getPinManager().setPin('1234');
  app.getUser().release();
  await commands.breakEvery(service, '', 'cut');
  app = await startWithoutScreens();
  consts.USER_PARAMS = undefined;
  await signInWithoutScreens();
  expect(countTrackers()).toBe(3);
  expect(app.getUser().getUserLoader().getIsOnline()).toBe(false);
});

test('another user begins with managers of his own, and nothing is left of the first', async () => {
  await signInWithoutScreens('anna.berg');
  const [user, trackerManager] = [app.getUser(), app.getTrackerManager()];
  const sessionId = user.getSessionId();
  const seen: unknown[] = [];
  app.on(ApplicationEvent.APP_EXIT, () => seen.push(app.getUser(), user.getSessionId()));
  app.on(ApplicationEvent.APP_CHANGE_USER, () => seen.push(app.getUser(), user.getSessionId()));
  app.changeUser();
  expect(seen).toEqual([user, sessionId, app.getUser(), undefined]);
  expect(app.getUser()).not.toBe(user);
  expect(app.getUser().getUserLoader().getCacheParams().loginPassExists).toBeNull();

  await signInWithoutScreens('paul.lind');
  expect(countTrackers()).toBe(1);
  expect(trackerManager.getTrackers().toArray()).toHaveLength(3);
  const { sessions } = await commands.readWorld(service);
  expect(sessions).not.toHaveProperty(String(sessionId));
});

test('a renewed sign-in keeps the user and what is remembered, not his managers', async () => {
  await signInWithoutScreens('anna.berg');
  const [user, trackerManager] = [app.getUser(), app.getTrackerManager()];
  const told = listen();
  await commands.changeWorld(service, { accounts: { 'anna.berg': { vehicles: ['350000000000017'] } } });
  app.reload({ keepPin: true, keepUserCache: true, createNewUser: false });
  expect(told).toEqual(['APP_CHANGE_USER']);
  await signInWithoutScreens();
  expect(app.getUser()).toBe(user);
  expect(countTrackers()).toBe(1);
  expect(trackerManager.getTrackers().toArray()).toHaveLength(3);
});

test('the session ends on the server after the last requests, or after three seconds', async () => {
  await signInWithoutScreens('anna.berg');
  const lastRequest = new Deferred();
  app.on<Outcome[]>(ApplicationEvent.APP_EXIT, (_, lastRequests) => void lastRequests.push(lastRequest));
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  app.changeUser();
  vi.advanceTimersByTime(2999);
  expect(await readPaths()).not.toContain('logout.aspx');
  vi.advanceTimersByTime(1);
  vi.useRealTimers();
  await vi.waitUntil(async () => (await readPaths()).includes('logout.aspx'));
});

test.each<[string, Partial<VersionRecord>, isOnline: boolean, result: boolean[]]>([
  ['a newer one', { code: 3, name: '2.1' }, true, [true]],
  ['one that can no longer be had', { code: 3, name: '2.1' }, false, [false]],
  ['the present one', { code: 2, name: '2.0' }, true, []],
  ['none', {}, true, []],
])('the server has a version: %s', async (_, record, isOnline, result) => {
  vi.spyOn(app, 'loadVersion').mockReturnValue(resolved(record as VersionRecord));
  if (!isOnline) vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  const ended: boolean[] = [];
  app.on<boolean>(ApplicationEvent.UPDATE_END, (_event, isInstalled) => void ended.push(isInstalled));
  vi.mocked(navigate).mockClear();
  app.checkVersion();
  await expect.poll(() => ended).toEqual(result);
  expect(vi.mocked(navigate).mock.calls).toEqual(result.includes(true) ? [[window.location.href]] : []);
});

test('whoever asks for a new version hears that there is none, also when nobody knows', async () => {
  const alert = vi.spyOn(app.getUIManager(), 'alert');
  await end(app.checkVersion());
  expect(alert).not.toHaveBeenCalled();
  await end(app.checkVersion(true));
  expect(alert).toHaveBeenCalledWith('You have the latest version.', 'Attention!');
});

test('a language is chosen for the next start, or at once', async () => {
  app.setLocale('en_GB');
  expect(navigate).toHaveBeenCalledWith(expect.stringMatching(/[?&]locale=en_GB/));
  expect(app.getLocale()).toBe('en_GB');
  consts.UPDATE_LANGUAGE_WITHOUT_CRUTCH = true;
  const updated = new Promise<void>((resolve) => {
    app.getUIManager().updateControls = resolve;
  });
  app.setLocale('en_IE');
  consts.UPDATE_LANGUAGE_WITHOUT_CRUTCH = undefined;
  await updated;
  expect(Strings.getLocale()).toBe('en_ie');
});

test('a colour theme brings its style sheet and its pictures, and stays', async () => {
  const sheets = ['Light', 'Dark'].map((name) =>
    Object.assign(document.createElement('link'), {
      rel: 'stylesheet',
      href: `data:text/css,/*${name}_Theme.css*/`,
    }),
  );
  document.head.append(...sheets);
  const isOff = () => sheets.map(({ disabled }) => disabled);
  appDomain.imagesDark = {};
  app.onChangeColorTheme('Dark');
  expect(isOff()).toEqual([true, false]);
  app.onChangeColorTheme('Light');
  expect(isOff()).toEqual([false, true]);
  expect(appDomain.images).toBe(appDomain.imagesDark);
  sheets[1].disabled = false;
  app = await startWithoutScreens();
  expect(isOff()).toEqual([false, true]);
  for (const sheet of sheets) sheet.remove();
});

test('whoever leaves the application is told before it goes', () => {
  const close = vi.spyOn(window, 'close').mockReturnValue();
  vi.useFakeTimers();
  const told = listen();
  app.exit();
  expect(told).toEqual(['APP_EXIT']);
  vi.advanceTimersByTime(999);
  expect(close).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(close).toHaveBeenCalled();
});
