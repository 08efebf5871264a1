import { beforeEach, expect, test, vi } from 'vitest';
import { putApp } from '#core/user/putApp.fixture';
import { backgroundTracking } from '#platform/backgroundTracking';
import { GeoTrackingBackgroundFactory } from './GeoTrackingBackgroundFactory';

const handle = GeoTrackingBackgroundFactory.createInstance();

beforeEach(() => {
  vi.restoreAllMocks();
  putApp({ getAppPath: () => 'corvane/' });
});

/** A phone that has the service. Answers its calls by their names, in their order. */
function installService({ isRunning = false, hasTimer = true } = {}): string[] {
  const calls: string[] = [];
  const answer = (name: 'startService' | 'stopService' | 'disableTimer' | 'deregisterForBootStart') =>
    vi.spyOn(backgroundTracking, name).mockImplementation((done) => {
      calls.push(name);
      done();
    });
  for (const name of ['startService', 'stopService', 'disableTimer', 'deregisterForBootStart'] as const)
    answer(name);
  vi.spyOn(backgroundTracking, 'getStatus').mockImplementation((done) =>
    done({ ServiceRunning: isRunning, RegisteredForBootStart: true }),
  );
  vi.spyOn(backgroundTracking, 'setConfiguration').mockImplementation((configuration, done) => {
    calls.push(Object.keys(configuration).join());
    done?.();
  });
  vi.spyOn(backgroundTracking, 'enableTimer').mockImplementation((_, done, fail) =>
    hasTimer ? done() : fail(),
  );
  return calls;
}

test('a browser has no such service: it refuses, and lets nobody wait', () => {
  const refused = [handle.getIsRunning(), handle.start(), handle.stop(), handle.startNavigation()];
  expect(refused.map((outcome) => outcome.state())).toEqual(refused.map(() => 'rejected'));
  const length = vi.fn();
  handle.getPointsLength().done(length);
  expect(length).toHaveBeenCalledWith(0);
  expect(handle.release(true).state()).toBe('resolved');
});

test('a service that is started is told where positions go', () => {
  const calls = installService();
  expect(handle.start().state()).toBe('resolved');
  expect(calls).toEqual(['startService', 'url,imei,path,fileName,sendInterval']);
  expect(vi.mocked(backgroundTracking.setConfiguration).mock.calls[0][0]).toMatchObject({
    path: 'corvane',
    fileName: 'coords.json',
  });
});

test('one that runs is left alone, and one that can not work is stopped again', () => {
  expect(installService({ isRunning: true })).toEqual([]);
  expect(handle.start().state()).toBe('resolved');
  const calls = installService({ hasTimer: false });
  expect(handle.start().state()).toBe('rejected');
  expect(calls.at(-1)).toBe('stopService');
});

test('a release ends the session before the service', () => {
  const calls = installService({ isRunning: true });
  handle.release(true);
  expect(calls).toEqual([
    'enableNavigation,closeSession',
    'disableTimer',
    'stopService',
    'deregisterForBootStart',
  ]);
});
