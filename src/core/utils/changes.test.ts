import { expect, test, vi } from 'vitest';
import { AvailabilityWatcher } from './AvailabilityWatcher';
import { BaseChangable } from './BaseChangable';

test('a change listener is kept once', () => {
  const changable = new BaseChangable();
  const listener = () => undefined;
  expect([changable.onCBChange(listener), changable.onCBChange(listener)]).toEqual([true, false]);
  expect([changable.offCBChange(listener), changable.offCBChange(listener)]).toEqual([true, false]);
});

test('a watched flag tells of changes only, as often as a callback was added', () => {
  const watcher = new AvailabilityWatcher(false);
  const callback = vi.fn();
  watcher.promise().addCallback(callback);
  watcher.promise().addCallback(callback);
  watcher.setAvailable(false);
  expect(callback).not.toHaveBeenCalled();
  watcher.setAvailable(true);
  expect(callback.mock.calls).toEqual([[true], [true]]);
  watcher.promise().removeCallback(callback);
  watcher.setAvailable(false);
  expect(callback).toHaveBeenCalledTimes(2);
});
