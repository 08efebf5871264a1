import { expect, test } from 'vitest';
import { ExponentialMA } from './ExponentialMA';
import { SimpleMA } from './SimpleMA';

const feed = (average: ExponentialMA | SimpleMA, values: number[]) =>
  values.map((value) => {
    average.process(value);
    return average.getLast();
  });

test('an exponential average follows its values by its length', () => {
  const average = new ExponentialMA(5);
  expect(feed(average, [3, 6])).toEqual([3, 4]);
  average.setLength(2);
  expect(feed(average, [10])).toEqual([8]);
  average.clear();
  expect([average.getIsReady(), average.getLast(), average.getProcessedCount()]).toEqual([false, null, 0]);
  expect(feed(average, [7])).toEqual([7]);
});

test('a simple average stands when its window is full', () => {
  const average = new SimpleMA(3);
  expect(feed(average, [1, 2])).toEqual([null, null]);
  expect(average.getIsReady()).toBe(false);
  expect(feed(average, [3, 4])).toEqual([2, 3]);
  expect([average.getIsReady(), average.getProcessedCount()]).toEqual([true, 4]);
  average.clear();
  expect(feed(average, [9])).toEqual([null]);
});
