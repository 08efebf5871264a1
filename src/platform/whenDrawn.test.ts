import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { whenDrawn } from './whenDrawn';

let seen: string[];
/** What the work on this phone has taken. */
let time: number;

beforeEach(() => {
  [seen, time] = [[], 0];
  vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame', 'performance'] });
  vi.spyOn(performance, 'now').mockImplementation(() => time);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('after a long job the screen is drawn, and one that fails holds up no other', () => {
  whenDrawn(() => seen.push('first'));
  whenDrawn(() => {
    seen.push('long');
    time += 40;
    requestAnimationFrame(() => seen.push('frame'));
  });
  whenDrawn(() => {
    seen.push('failed');
    throw new Error('Nothing to see');
  });
  whenDrawn(() => seen.push('last'));
  expect(() => vi.advanceTimersByTime(1000)).toThrow('Nothing to see');
  vi.advanceTimersByTime(1000);
  expect(seen).toEqual(['first', 'long', 'frame', 'failed', 'last']);
});

test('a job waits until a frame was drawn quickly', () => {
  whenDrawn(() => seen.push('job'));
  requestAnimationFrame(() => {
    time += 40;
    requestAnimationFrame(() => seen.push('quick frame'));
  });
  vi.advanceTimersByTime(50);
  expect(seen).toEqual(['quick frame', 'job']);
});

test('a page that nobody sees draws nothing, and still goes on', () => {
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  const job = vi.fn();
  whenDrawn(job);
  vi.advanceTimersByTime(1000);
  expect(job).toHaveBeenCalledOnce();
});
