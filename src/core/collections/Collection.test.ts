import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { HashTable } from '#core/system/HashTable';
import { Collection } from './Collection';
import { HashTableCollection } from './HashTableCollection';
import type { ItemCall } from './IWatchableCollectionView';
import { updateRecords } from './updateRecords';

class Sensor {
  constructor(
    private m_id: number,
    private m_value = 0,
  ) {}
  getId(): number {
    return this.m_id;
  }
  setId(id: number): void {
    this.m_id = id;
  }
  getValue(): number {
    return this.m_value;
  }
  setValue(value: number): void {
    this.m_value = value;
  }
}

const listen = (collection: Collection<unknown> | HashTableCollection<unknown>): number[] => {
  const flags: number[] = [];
  collection.onCBChange((change) => void flags.push(change));
  return flags;
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a list is changed by position, with a notice of each real change', () => {
  const list = new Collection(['a', 'b', 'c', 'd']);
  const flags = listen(list);
  list.addItem(2, 'x');
  list.addItem('y');
  list.setItemAt('B', 1);
  list.removeItem('a');
  expect(list.toArray()).toEqual(['B', 'x', 'c', 'd', 'y']);
  expect(flags).toEqual([1, 1, 3, 2]);
  list.setItemAt('B', 0);
  list.setItemAt('z', 9);
  list.removeItem('none');
  list.removeItemAt(5);
  expect(flags).toHaveLength(4);
  expect(list.slice(1, -1).toArray()).toEqual(['x', 'c', 'd']);
  list.removeAllItems();
  list.removeAllItems();
  expect(flags.slice(4)).toEqual([10, 10]);
});

test('a batch gives one notice at its outermost end', () => {
  const list = new Collection<string>();
  const flags = listen(list);
  list.endChange();
  list.beginChange();
  list.push('a');
  list.removeItemAt(0);
  list.beginChange();
  list.push('b');
  list.endChange();
  expect(flags).toEqual([]);
  list.endChange();
  expect(flags).toEqual([3]);
  list.beginChange();
  list.endChange();
  list.push('c');
  expect(flags).toEqual([3, 1]);
});

test('records are brought up to date at once, and a broken entry does not silence their collection', () => {
  class Named {
    name = '';
    loadFromData({ name }: { name: string }): void {
      this.name = name;
    }
  }
  const records = new HashTableCollection<Named>();
  const flags = listen(records);
  const update = (...entries: { name: string }[]) =>
    updateRecords(records, entries, { getKey: ({ name }) => name, make: () => new Named() });
  update({ name: 'a' }, { name: 'b' });
  const [, b] = records.toArray();
  update({ name: 'c' }, { name: 'b' });
  expect(records.toArray()).toEqual([b, { name: 'c' }]);
  expect(() => update({ name: 'd' }, null as never)).toThrow();
  records.removeAllItems();
  expect(flags).toEqual([1, 3, 1, 10]);
});

test.each([() => new HashTable<string>(), () => new HashTableCollection<string>()])(
  'a keyed table keeps the order of its keys, and a number stands for its text (%#)',
  (make) => {
    const table = make();
    for (const key of [3, '1', '2']) table.addItem(key, `item ${key}`);
    table.addItem('3', 'new');
    expect(table.replaceItem(4, 'none')).toBe(false);
    expect(table.toArray()).toEqual(['new', 'item 1', 'item 2']);
    expect(table.getItem(3)).toBe('new');
    const onRemove = vi.fn();
    expect(table.leaveItems([1, '3'], onRemove)).toBe(true);
    expect(table.leaveItems([1, 3])).toBe(false);
    expect(onRemove.mock.calls).toEqual([['item 2', '2']]);
    table.removeItem(3);
    table.removeItem('none');
    table.addItem('3', 'last');
    expect(table.toArray()).toEqual(['item 1', 'last']);
    const other = make();
    other.addItem(1, 'x');
    expect([table.isKeyEqualTo(table), table.isKeyEqualTo(other), table.isKeyEqualTo(null)]).toEqual([
      true,
      false,
      false,
    ]);
    other.addItem(3, 'y');
    expect(table.isKeyEqualTo(other)).toBe(true);
    table.removeAllItems();
    expect([table.getLength(), table.getItem(1)]).toEqual([0, undefined]);
  },
);

test('a keyed collection gives notice of what really changed', () => {
  const records = new HashTableCollection<string>();
  const flags = listen(records);
  records.addItem(7, 'a');
  records.addItem('7', 'b');
  records.addItem(7, 'b');
  records.addItem(8, 'c');
  expect(flags).toEqual([1, 3, 1]);
  records.leaveItems([]);
  records.leaveItems([]);
  records.removeItem(7);
  expect(flags).toEqual([1, 3, 1, 2]);
});

test('calls on the items reach the watcher in one batch, as long as they belong to the list', () => {
  const [first, second, third] = [new Sensor(1), new Sensor(2), new Sensor(3)];
  const list = new Collection([first]);
  const batches: [number, unknown][][] = [];
  const watcher = (calls: ItemCall<Sensor>[]) =>
    void batches.push(calls.map(({ currentTarget, args }) => [currentTarget.getId(), args[0]]));
  list.addItemsWatch(['getValue', 'getValue'], watcher);
  list.addItemsWatch(['getValue'], watcher);
  list.push(second);
  first.setValue(5);
  second.setValue(6);
  first.setValue(7);
  list.setItemAt(third, 0);
  first.setValue(8);
  vi.advanceTimersByTime(10);
  expect(batches).toEqual([
    [
      [1, 5],
      [2, 6],
      [1, 7],
    ],
  ]);
  third.setValue(9);
  list.removeItemsWatch(['getValue'], watcher);
  third.setValue(10);
  vi.advanceTimersByTime(50);
  expect(batches.slice(1)).toEqual([[[3, 9]]]);
  expect(list.getWatched()).toBe(false);
});

test('a collection knows whether it is of interest, and tells of each change of that', () => {
  const list = new Collection([new Sensor(1)]);
  const states: unknown[] = [];
  WatchHelper.addWatch('getWatched', list, ({ args }) => void states.push(args[0]));
  const listener = () => undefined;
  list.onCBChange(listener);
  list.addItemsWatch(['getId'], listener);
  list.offCBChange(listener);
  expect(states).toEqual([true]);
  list.setWatchedItemFuncNamesFilter(['getValue']);
  list.addItemsWatch(['getValue'], listener);
  list.removeItemsWatch(['getValue', 'getId'], listener);
  expect(states).toEqual([true, false, true, false]);
});

test('an item is found by what its getter answers, a cached answer stands until the list changes', () => {
  const [first, second] = [new Sensor(5), new Sensor(6)];
  const list = new Collection([first, second]);
  expect(list.findFirst((sensor) => sensor.getId() > 5)).toBe(second);
  expect(list.findFirst('getId', '5', true)).toBe(first);
  first.setId(1);
  expect(list.findFirst('getId', '5', true)).toBe(first);
  expect(list.findFirst('getId', '5')).toBeNull();
  list.beginChange();
  list.push(new Sensor(7));
  expect(list.findFirst('getId', '5', true)).toBeNull();
  list.endChange();
});
