import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { whenDrawn } from './whenDrawn';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame', 'performance'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('after a long job the screen is drawn, and one that fails holds up no other', () => {
  const seen: string[] = [];
  let time = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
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
  const seen: string[] = [];
  let time = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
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
