import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Log } from '#core/debug/Log';
import { startOwnService } from '#core/net/service.fixture';
import { IOSPushManager } from '#core/system/push/IOSPushManager';
import { PushManagerEmulator } from '#core/system/push/PushManagerEmulator';
import { PushManagerFactory } from '#core/system/push/PushManagerFactory';
import { push } from '#platform/push';
import { settings } from '#platform/settings';
import { signInWithoutScreens, startWithoutScreens } from './application.fixture';
import type { BaseApplication } from './BaseApplication';

let service: string;
let app: BaseApplication;

/** The phone's push service as the test plays it. */
const phone = {
  starts: vi.fn(),
  register: (_id: string) => {},
  fail: (_message: string) => {},
  unregister: vi.fn(() => Promise.resolve()),
};

beforeEach(async () => {
  service = await startOwnService();
  settings.pushSenderId = '100200300400';
  app = await startWithoutScreens();
  vi.spyOn(push, 'start').mockImplementation((options) => {
    phone.starts(options);
    return {
      onRegistration: (listener) => {
        phone.register = listener;
      },
      onError: (listener) => {
        phone.fail = listener;
      },
      unregister: phone.unregister,
      unsubscribe: vi.fn(),
      clearAllNotifications: vi.fn(),
    };
  });
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.clearAllMocks();
    app.getUser().release();
  };
});

/** What the server was told of the phone, and how sessions ended, in order. */
async function readTold(): Promise<string[]> {
  const names: Record<string, string> = {
    'mobileappsession.aspx': 'registered',
    'mobileappsessiondelete.aspx': 'unregistered',
    'logout.aspx': 'signed out',
  };
  const requests = await commands.readRequests(service);
  return requests.flatMap(({ path }) => names[path.slice(path.lastIndexOf('/') + 1)] ?? []);
}

const seeTold = (...told: string[]) => vi.waitFor(async () => expect(await readTold()).toEqual(told));

const readFields = async (page: string) => (await commands.readRequests(service, page)).at(-1)?.fields;

test('each sign-in registers its session, the first one the phone too', async () => {
  const log = vi.spyOn(Log, 'info');
  const manager = PushManagerFactory.createInstance();
  expect(phone.starts).not.toHaveBeenCalled();
  await signInWithoutScreens('anna.berg');
  expect(phone.starts).toHaveBeenCalledWith({
    android: { senderID: '100200300400', sound: true, vibrate: true },
  });
  const registered = manager.register();
  phone.register('phone-1');
  await registered;
  const first = app.getUser().getSessionId();
  expect(await readFields('mobileappsession.aspx')).toMatchObject({
    sessionid: first,
    platform: 'android',
    uid: app.getDeviceInfo().imei,
    senderID: '100200300400',
    regID: 'phone-1',
  });

  app.changeUser();
  await seeTold('registered', 'unregistered', 'signed out');
  expect(await readFields('mobileappsessiondelete.aspx')).toMatchObject({
    sessionid: first,
    regID: 'phone-1',
  });
  await signInWithoutScreens('paul.lind');
  await seeTold('registered', 'unregistered', 'signed out', 'registered');
  expect(phone.starts).toHaveBeenCalledTimes(1);
  expect(JSON.stringify(log.mock.calls)).not.toMatch(new RegExp(`phone-1|${first}`));
});

test('a renewed sign-in of the same user registers the new session once', async () => {
  const manager = PushManagerFactory.createInstance();
  await signInWithoutScreens('anna.berg');
  phone.register('phone-1');
  await manager.register();
  app.reload({ keepPin: true, keepUserCache: true, createNewUser: false });
  await signInWithoutScreens();
  await manager.register();
  await seeTold('registered', 'unregistered', 'registered');
});

test('what fails is tried again ten seconds later, until the user leaves', async () => {
  const log = vi.spyOn(Log, 'info');
  const seeLog = (text: string) =>
    vi.waitUntil(() => log.mock.calls.some(([line]) => `${line}`.endsWith(text)));
  vi.mocked(push.start).mockImplementationOnce(() => {
    throw new Error('no permission');
  });
  const manager = PushManagerFactory.createInstance();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await app.getUser().authorize({ login: 'anna.berg', pass: 'Lighthouse7' });
  await seeLog('Service registration failed, no permission');
  vi.advanceTimersByTime(9000);
  expect(phone.starts).toHaveBeenCalledTimes(0);
  vi.advanceTimersByTime(1000);
  phone.fail('no service');
  await seeLog('Service registration failed, no service');
  vi.advanceTimersByTime(10_000);
  expect(phone.starts).toHaveBeenCalledTimes(2);
  await commands.breakNext(service, 'mobileappsession.aspx', { status: 503 });
  phone.register('phone-1');
  await seeLog('Crm registration failed, 503');
  vi.advanceTimersByTime(10_000);
  await manager.register();
  await seeTold('registered', 'registered');

  app.reload({ createNewUser: false });
  await seeTold('registered', 'registered', 'unregistered');
  await commands.breakNext(service, 'mobileappsession.aspx', { status: 500 });
  manager.register();
  await seeLog('Crm registration failed, 500');
  app.changeUser();
  // Not for so long that the last requests are given up on their way.
  vi.advanceTimersByTime(20_000);
  await seeTold('registered', 'registered', 'unregistered', 'registered', 'unregistered', 'signed out');
});

test('a phone that is taken off both lists is registered anew by the next sign-in', async () => {
  const manager = PushManagerFactory.createInstance();
  await signInWithoutScreens('anna.berg');
  phone.register('phone-1');
  await manager.register();
  await manager.unRegister();
  expect(phone.unregister).toHaveBeenCalledTimes(1);
  await signInWithoutScreens();
  phone.register('phone-2');
  await seeTold('registered', 'unregistered', 'registered');
  expect(await readFields('mobileappsession.aspx')).toMatchObject({ regID: 'phone-2' });
});

test('the user reads why his phone refuses', async () => {
  vi.mocked(push.start).mockImplementation(() => {
    throw new Error('Notifications are switched off.');
  });
  new IOSPushManager();
  await signInWithoutScreens('anna.berg');
  const dialog = document.querySelector('dialog');
  expect(dialog?.textContent).toContain('Notifications are switched off.');
  dialog?.close();
});

test('the emulator asks nobody', async () => {
  const manager = new PushManagerEmulator();
  await signInWithoutScreens('anna.berg');
  await manager.register();
  expect(manager.getRegId()).toBe('11111111');
  app.changeUser();
  await seeTold('signed out');
});
