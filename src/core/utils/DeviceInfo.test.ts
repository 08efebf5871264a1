import { expect, test } from 'vitest';
import { DeviceInfo } from './DeviceInfo';

test.each([
  ['Mozilla/5.0 (Linux; U; Android 4.4.2; en-us)', 4.4],
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8)', 14],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X)', false],
])('the Android version in "%s"', (userAgent, version) => {
  expect(DeviceInfo.getAndroidVersion(userAgent)).toBe(version);
});
