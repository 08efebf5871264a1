import { expect, test } from 'vitest';
import { create } from '#core/system/create';
import { BaseCache } from './BaseCache';
import { UsageCache } from './UsageCache';

type Entry = { getId(): number };

const entry = (id: number): Entry => ({ getId: () => id });

const fill = <C extends BaseCache<Entry>>(cache: C, count: number): C => {
  for (let id = 0; id < count; id++) cache.addItem(id, entry(id));
  return cache;
};

test('a full cache gives up what was not used for longest, at once', () => {
  const cache = fill(new UsageCache<Entry>(), 100);
  const flags: number[] = [];
  cache.getHashTableCollection().onCBChange((change) => void flags.push(change));
  cache.getItem(0);
  cache.getItem('none');
  cache.addItem(5, entry(5));
  expect(cache.getHashTableCollection().getLength()).toBe(100);
  cache.addItem(100, entry(100));
  expect(cache.getHashTableCollection().getLength()).toBe(76);
  expect([0, 1, 5, 26, 27].filter((id) => cache.getItem(id))).toEqual([0, 5, 27]);
  expect(flags).toEqual([3, 1, 2]);
});

test.each([
  [{ maxSize: 200, cleanupSize: 0.3 }, 141],
  [{ maxSize: 200, cleanupSize: 10 }, 191],
  [{ maxSize: 200, cleanupSize: 0 }, 200],
])('%o leave %i of 201', (options, left) => {
  const cache = fill(create(UsageCache<Entry>, options), 201);
  expect(cache.getHashTableCollection().getLength()).toBe(left);
});

test('the base gives up nothing', () => {
  expect(fill(new BaseCache<Entry>(), 101).getHashTableCollection().getLength()).toBe(101);
});
