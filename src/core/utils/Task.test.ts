import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { Task } from './Task';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('the pause counts from the end of a run, and a failure goes to the error function', () => {
  const runs: Deferred[] = [];
  const errorFunc = vi.fn();
  const func = () => {
    runs.push(new Deferred());
    return runs.at(-1);
  };
  const task = new Task({ func, timeout: 30_000, errorFunc });
  task.start(true);
  expect(runs).toHaveLength(1);
  vi.advanceTimersByTime(60_000);
  expect(task.callNow()).toBe(runs[0]);
  expect(runs).toHaveLength(1);
  runs[0].reject('httpError', 500);
  expect(errorFunc).toHaveBeenCalledWith('httpError', 500);
  vi.advanceTimersByTime(29_999);
  expect(runs).toHaveLength(1);
  vi.advanceTimersByTime(1);
  expect(runs).toHaveLength(2);
  task.stop();
  runs[1].resolve();
  vi.advanceTimersByTime(60_000);
  expect(runs).toHaveLength(2);
});

test('a run asked for now leaves the schedule as it was; a new pause replaces the old one', () => {
  const func = vi.fn(() => undefined);
  const task = new Task({ func, timeout: 100 });
  task.callNow();
  vi.advanceTimersByTime(500);
  expect(func).toHaveBeenCalledTimes(1);
  task.start();
  vi.advanceTimersByTime(50);
  task.callNow();
  vi.advanceTimersByTime(50);
  expect(func).toHaveBeenCalledTimes(3);
  task.setTimeout(10);
  vi.advanceTimersByTime(20);
  expect(func).toHaveBeenCalledTimes(5);
});

test('a run that ends leaves a later one in flight', () => {
  const runs: Deferred[] = [];
  const func = () => {
    runs.push(new Deferred());
    return runs.at(-1);
  };
  const task = new Task({ func, timeout: 100 });
  task.start();
  task.callNow();
  vi.advanceTimersByTime(100);
  runs[0].resolve();
  expect(task.callNow()).toBe(runs[1]);
  expect(runs).toHaveLength(2);
  task.stop();
});

test('a job that throws is run again', () => {
  const func = vi.fn(() => {
    throw new Error('broken');
  });
  const task = new Task({ func, timeout: 10 });
  task.start();
  expect(() => vi.advanceTimersByTime(10)).toThrow('broken');
  expect(() => vi.advanceTimersByTime(10)).toThrow('broken');
  expect(func).toHaveBeenCalledTimes(2);
  task.stop();
});
