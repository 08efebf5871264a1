import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Log } from '#core/debug/Log';
import { R7_AUTO_UPLOAD_KEY } from '#core/devices/pod/logChoices';
import { System } from '#core/system/System';
import type { Page } from '#core/ui/common/Page';
import type { LogControl } from '#core/ui/log/LogControl';
import { hurryUntil } from '#platform/answers.fixture';
import { storage } from '#platform/storage';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  const { getItem } = storage;
  // As its user has chosen on an earlier day
  vi.spyOn(storage, 'getItem').mockImplementation((key) =>
    key === R7_AUTO_UPLOAD_KEY ? 'true' : getItem(key),
  );
  running = await startApplication({ logPage: 'Log' }, ['r7']);
  await signIn('otto.kern');
});

afterEach(() => {
  vi.useRealTimers();
  System.setBackgroundMode(false);
});

const select = (name: string) => {
  const trackers = running.app.getTrackerManager().getTrackers().toArray();
  running.app.setTracker(trackers.find((tracker) => tracker.getName() === name) ?? null);
};

test('the log of the selected R7 comes over by itself, and goes on to the service', async () => {
  select('Workshop van');
  const connector = running.app.getR7Connector();
  const device = connector.getSelectedDevice();
  expect(device?.imei).toBe(running.app.getTracker()?.getImei());
  connector.setAutoDownloadLogInterval(6000);
  vi.useFakeTimers();
  // The frame timer starts anew, on the clock of this test.
  System.setBackgroundMode(false);
  connector.service_start();
  await hurryUntil(async () => {
    const [log] = await commands.readRequests(running.service, 'vusk_pod/');
    expect(log?.body).toMatch(`${device?.imei};`);
  });
});

test('the connector works with the R7 of the selected vehicle, as long as its user is there', async () => {
  select('Workshop van');
  const connector = running.app.getR7Connector();
  const device = connector.getSelectedDevice();
  await running.app.getUser().load();
  expect(connector.getSelectedDevice()).toBe(device);
  select('New trailer');
  await vi.waitFor(
    () => expect(connector.getSelectedDevice()?.imei).toBe(running.app.getTracker()?.getImei()),
    10_000,
  );
  running.app.changeUser();
  await vi.waitFor(() => expect(connector.getSelectedDevice()).toBe(null), 10_000);
});

test('a link that one user has switched on is not made to the tracker of the next, nor is he told of the other', async () => {
  const { app, service } = running;
  const connector = app.getR7Connector();
  const { vehicles } = await commands.readWorld(service);
  const [imei] = Object.keys(vehicles);
  await commands.changeWorld(service, { vehicles: { [imei]: { unit: 'KeltR7', authKey: '5'.repeat(32) } } });
  await signIn('otto.kern');
  select('Workshop van');
  connector.service_start();
  const getLog = () => running.container.getPage<Page>('logPage')!.ui<LogControl>('logControl')!;
  const isToldOf = () =>
    `${connector.getLogText()} ${getLog()
      .getLogItems()
      .map(({ message }) => message)}`;
  getLog();
  Log.info('what Otto did');
  expect(isToldOf()).toMatch(/what Otto did.*what Otto did/s);
  const eraseLog = vi.spyOn(app.getR7BluetoothService!(), 'r7c_eraseLog');
  app.changeUser();
  expect(isToldOf()).not.toContain('what Otto did');
  expect(eraseLog).toHaveBeenCalled();
  await signIn('anna.berg');
  app.setTracker(app.getTrackerManager().getTrackers().getItem(imei) ?? null);
  await vi.waitFor(() => expect(connector.getSelectedDevice()?.imei).toBe(imei), 10_000);
  await vi.waitFor(() => expect(connector.get_service_isRunning()).toBe(false), 5000);
});
