import { expect, test } from 'vitest';
import { getDevice } from './device';

test.each([
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36', 'Pixel 8', '14'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1', 'iPhone', '17.4'],
  ['Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36', 'X11', ''],
])('%s', (userAgent, name, osVersion) => {
  const device = getDevice(userAgent);
  expect(device).toMatchObject({ name, osVersion });
  expect(getDevice(userAgent).uniqueId).toBe(device.uniqueId);
});
