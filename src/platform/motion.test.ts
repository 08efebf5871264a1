import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askForMotion, getMotion } from './motion';

/** Whom the browser asks for leave, which takes it a while. */
const ask = vi.fn<() => Promise<PermissionState>>();

beforeEach(() => {
  ask.mockReset().mockResolvedValue('granted');
  for (const event of [DeviceMotionEvent, DeviceOrientationEvent])
    Object.defineProperty(event, 'requestPermission', { value: ask, configurable: true });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A watch begins when the browser has said whether it may. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

const move = (accelerationIncludingGravity: { x: number; y: number; z: number } | null) =>
  window.dispatchEvent(
    new DeviceMotionEvent(
      'devicemotion',
      accelerationIncludingGravity ? { accelerationIncludingGravity } : {},
    ),
  );

test.each([
  ['Google Inc.', 9.81],
  ['Apple Computer, Inc.', -9.81],
])('a phone on its back reads the same by a browser of %s', async (vendor, z) => {
  vi.spyOn(navigator, 'vendor', 'get').mockReturnValue(vendor);
  const told = vi.fn();
  const stop = getMotion().watchAcceleration(0, told, vi.fn());
  await settle();
  move({ x: 0, y: 0, z });
  stop();
  move({ x: 1, y: 1, z });
  expect(told.mock.calls).toEqual([
    [{ x: expect.closeTo(0), y: expect.closeTo(0), z: 9.81, timestamp: expect.any(Number) }],
  ]);
  expect(Math.abs(told.mock.calls[0][0].timestamp - Date.now())).toBeLessThan(1000);
});

test('readings come in their period, however fast the phone sends them', async () => {
  const told = vi.fn();
  let time = 1000;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const stop = getMotion().watchAcceleration(40, told, vi.fn());
  await settle();
  for (; time < 2000; time += 16) move({ x: 0, y: 0, z: 0 });
  stop();
  expect(told).toHaveBeenCalledTimes(25);
});

test('where the phone points is told by whatever the browser knows of it', async () => {
  const told = vi.fn();
  const stop = getMotion().watchHeading(0, told, vi.fn());
  await settle();
  const turned = { absolute: true, alpha: 90, beta: 0, gamma: 0 };
  window.dispatchEvent(new DeviceOrientationEvent('deviceorientationabsolute', turned));
  stop();
  expect(told).toHaveBeenCalledWith(expect.objectContaining({ magneticHeading: 270, headingAccuracy: 0 }));
});

test('a phone without the sensor says so, or says nothing', async () => {
  const [failed, failedToo] = [vi.fn(), vi.fn()];
  getMotion().watchAcceleration(40, vi.fn(), failed);
  await settle();
  move(null);
  expect(failed.mock.calls).toEqual([['missing']]);
  vi.useFakeTimers();
  getMotion().watchOrientation(vi.fn(), failedToo);
  await vi.advanceTimersByTimeAsync(3000);
  expect(failedToo.mock.calls).toEqual([['missing']]);
  expect(failed).toHaveBeenCalledOnce();
});

test('who has to be asked first can refuse', async () => {
  ask.mockRejectedValueOnce(new DOMException('no tap', 'NotAllowedError'));
  const failed = vi.fn();
  getMotion().watchAcceleration(40, vi.fn(), failed);
  await settle();
  expect(failed.mock.calls).toEqual([['refused']]);
  expect(await askForMotion()).toBe(true);
});
