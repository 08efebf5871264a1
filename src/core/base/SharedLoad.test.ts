import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from './Deferred';
import { SharedLoad } from './SharedLoad';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('who asks in the moment after a prepared load has failed hears of it, and whoever comes later tries again', () => {
  const tries: Deferred[] = [];
  const prepare = () => {
    const load = new SharedLoad(() => {
      tries.push(new Deferred());
      return tries.at(-1)!;
    });
    load.prepare();
    return load;
  };
  const soon = prepare();
  tries[0]!.reject();
  expect([soon.load().state(), soon.load().state(), tries.length]).toEqual(['rejected', 'pending', 2]);

  const meanwhile = prepare();
  const asked = meanwhile.load();
  tries[2]!.reject();
  expect([asked.state(), meanwhile.load().state(), tries.length]).toEqual(['rejected', 'pending', 4]);

  const later = prepare();
  tries[4]!.reject();
  vi.advanceTimersByTime(60_000);
  expect([later.load().state(), tries.length]).toEqual(['pending', 6]);
});
