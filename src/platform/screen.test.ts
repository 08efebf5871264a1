import { expect, test, vi } from 'vitest';
import { keepAwake } from './screen';

test('the screen stays on until it may go dark, also when the page was covered meanwhile', async () => {
  const release = vi.fn();
  const request = vi
    .spyOn(navigator.wakeLock, 'request')
    .mockImplementation(async () => ({ release }) as unknown as WakeLockSentinel);
  const uncover = () => document.dispatchEvent(new Event('visibilitychange'));

  keepAwake(true);
  keepAwake(true);
  expect(request).toHaveBeenCalledTimes(1);
  uncover();
  expect(request).toHaveBeenCalledTimes(2);
  keepAwake(false);
  await vi.waitFor(() => expect(release).toHaveBeenCalledTimes(1));
  uncover();
  expect(request).toHaveBeenCalledTimes(2);
});
