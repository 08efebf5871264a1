import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { IUpdatable } from '#core/base/IUpdatable';
import { Log } from '#core/debug/Log';
import { Classes } from './Classes';
import { System } from './System';

class Counter implements IUpdatable {
  static {
    Classes.createClass(Counter, 'core.test.Counter');
  }
  deltas: number[] = [];
  update(delta: number): void {
    this.deltas.push(delta);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  System.setBackgroundMode(false);
});

afterEach(() => {
  System.setServerTime(0);
  vi.useRealTimers();
});

test('ticks reach each registered object once, and the server clock runs on when it is known', () => {
  const counter = new Counter();
  System.register(counter);
  System.register(counter);
  vi.advanceTimersByTime(300);
  expect(counter.deltas).toEqual([100, 100, 100]);
  expect(System.getServerTime()).toBe(0);
  System.setServerTime(1000);
  vi.advanceTimersByTime(100);
  expect(System.getServerTime()).toBe(1100);
  System.unRegister(counter);
  vi.advanceTimersByTime(100);
  expect(counter.deltas).toHaveLength(4);
});

test('a long pause is capped for the objects, and the phone clock does not matter', () => {
  const counter = new Counter();
  System.register(counter);
  System.setServerTime(1000);
  vi.setSystemTime(Date.now() - 3_600_000);
  const elapsed = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000);
  vi.advanceTimersByTime(100);
  expect(counter.deltas).toEqual([200]);
  expect(System.getServerTime()).toBe(6000);
  elapsed.mockRestore();
  System.unRegister(counter);
});

test('an error in one object is told once and leaves the others their tick; leaving during a tick is safe', () => {
  const log = vi.spyOn(Log, 'error');
  const [broken, leaving, last] = [new Counter(), new Counter(), new Counter()];
  broken.update = () => {
    throw new Error('broken');
  };
  leaving.update = () => System.unRegister(leaving);
  for (const one of [broken, leaving, last]) System.register(one);
  vi.advanceTimersByTime(200);
  expect(last.deltas).toEqual([100, 100]);
  expect(log.mock.calls).toEqual([
    [expect.stringMatching(/^core.test.Counter.update: Error: broken\n.*at /), 'System'],
  ]);
  for (const one of [broken, last]) System.unRegister(one);
});
