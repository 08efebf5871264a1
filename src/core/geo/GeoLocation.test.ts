import { afterEach, expect, test, vi } from 'vitest';
import { create } from '#core/system/create';
import { GeoLocation } from './GeoLocation';
import { GeoLocationEmulator } from './GeoLocationEmulator';
import type { IGeoLocationPoint } from './IGeoLocationPoint';

afterEach(() => vi.restoreAllMocks());

/** The device's own watch, which the test feeds. */
function watchDevice() {
  let send: PositionCallback = () => undefined;
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockReturnValue();
  const watch = vi.spyOn(navigator.geolocation, 'watchPosition').mockImplementation((success) => {
    send = success;
    return 0;
  });
  const clear = vi.spyOn(navigator.geolocation, 'clearWatch').mockReturnValue();
  return {
    send: (seconds: number, latitude: number, speed: number | null = null) =>
      send({
        coords: { latitude, longitude: 10, accuracy: 5, speed },
        timestamp: seconds * 1000,
      } as GeolocationPosition),
    countWatches: () => watch.mock.calls.length - clear.mock.calls.length,
  };
}

test('all listeners share one watch, which tells the speed where the device does not', () => {
  const device = watchDevice();
  const phone = create(GeoLocation, { timeout: 1000 });
  const found: IGeoLocationPoint[] = [];
  const listen = (point: IGeoLocationPoint) => void found.push(point);
  const listenToo = () => undefined;
  phone.addCBWatchPosition(listen);
  phone.addCBWatchPosition(listenToo);
  expect(device.countWatches()).toBe(1);
  device.send(0, 45.123456789);
  device.send(10, 45.124356);
  device.send(10, 45.2);
  device.send(20, 45.2, 10);
  expect(found.map(({ lat, speed }) => [lat, speed && Math.round(speed)])).toEqual([
    ['45.12346', undefined],
    ['45.12436', 36],
    ['45.20000', undefined],
    ['45.20000', 36],
  ]);

  phone.removeCBWatchPosition(listen);
  phone.removeCBWatchPosition(listenToo);
  expect(device.countWatches()).toBe(0);
  device.send(30, 46);
  phone.addCBWatchPosition(listen);
  device.send(40, 47);
  expect(found.slice(4).map(({ lat, speed }) => [lat, speed])).toEqual([['47.00000', undefined]]);
});

test('a refusal reaches whoever asks', async () => {
  const refusal = { code: 1, message: 'denied' } as GeolocationPositionError;
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, fail) => fail!(refusal));
  vi.spyOn(navigator.geolocation, 'watchPosition').mockReturnValue(0);
  const phone = create(GeoLocation);
  const told: unknown[] = [];
  phone.getCurrentPosition().fail((error) => void told.push(error));
  phone.addCBWatchPosition(
    () => undefined,
    (error) => void told.push(error),
  );
  expect(told).toEqual([refusal, refusal]);
});

test('the emulator walks round', async () => {
  vi.useFakeTimers();
  const phone = create(GeoLocationEmulator, { timeout: 1000 });
  const accuracies: unknown[] = [];
  phone.addCBWatchPosition(({ accuracy }) => void accuracies.push(accuracy));
  vi.advanceTimersByTime(5000);
  phone.release();
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  expect(accuracies).toEqual([100, 300, 10, 65, 100]);
});
