import { afterEach, expect, test, vi } from 'vitest';
import { System } from '#core/system/System';
import { notify } from '#platform/localNotification';
import type { ILogStorage } from './ILogStorage';
import { createLink } from './link.fixture';
import { R7Connector } from './R7Connector';
import { tellOfLink } from './tellOfLink';

vi.mock('#platform/localNotification', () => ({ notify: vi.fn(async () => undefined) }));

afterEach(() => vi.useRealTimers());

test('the owner is told when the link comes and goes, not of attempts', async () => {
  vi.useFakeTimers();
  System.setBackgroundMode(true);
  const { bluetooth, manager, device, radio, getTracker } = createLink();
  const connector = new R7Connector(bluetooth, manager, {} as ILogStorage);
  tellOfLink(connector);
  await radio.startScan(() => undefined);
  getTracker().isInReach = false;
  connector.setSelectedDevice(device);
  connector.start();
  await vi.advanceTimersByTimeAsync(20_000);
  connector.stop();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(notify).not.toHaveBeenCalled();

  getTracker().isInReach = true;
  connector.start();
  await vi.advanceTimersByTimeAsync(20_000);
  connector.stop();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(vi.mocked(notify).mock.calls).toEqual([
    [device.name, 'connected'],
    [device.name, 'disconnected'],
  ]);
  System.unRegister(connector);
});
