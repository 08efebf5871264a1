import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HashTable } from '#core/system/HashTable';
import { StringUtils } from '#core/utils/StringUtils';
import { BaseCollectionViewProvider } from './BaseCollectionViewProvider';
import { Collection } from './Collection';
import { CollectionView } from './CollectionView';
import { CollectionViewHelper } from './CollectionViewHelper';
import { HashTableCollection } from './HashTableCollection';
import type { ICollectionView } from './ICollectionView';
import { watchFor } from './watchFor';

class Place {
  constructor(private m_name: string) {}
  getId(): string {
    return this.m_name;
  }
  getName(): string {
    return this.m_name;
  }
  setName(name: string): void {
    this.m_name = name;
  }
}

const nothing = () => false;
const descending = (a: string, b: string) => StringUtils.compare(b, a);

const listen = (view: ICollectionView): number[] => {
  const flags: number[] = [];
  view.onCBChange((change) => void flags.push(change));
  return flags;
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a view follows its collection and tells what came, went and moved', () => {
  const base = new Collection(['a', 'b', 'c']);
  const view = new CollectionView(base);
  const flags = listen(view);
  expect(view.getLength()).toBe(3);
  base.removeItem('b');
  base.push('d');
  base.addItemAt('e', 0);
  expect(view.toArray()).toEqual(['e', 'a', 'c', 'd']);
  expect(flags).toEqual([6, 1, 5]);
  view.addFilter(nothing);
  view.addFilter(nothing);
  base.push('f');
  expect(view.toArray()).toEqual([]);
  view.removeFilter(nothing);
  expect(view.getLength()).toBe(5);
  expect(flags.slice(3)).toEqual([10, 1]);
});

test('a sorted view stays sorted; equal items stand as in the collection', () => {
  const base = new Collection(['b1', 'a', 'b2']);
  const view = new CollectionView(base);
  const flags = listen(view);
  const byLetter = (a: string, b: string) => StringUtils.compare(a[0], b[0]);
  view.addSort(byLetter);
  view.addSort(byLetter);
  base.addItemAt('b0', 0);
  expect(view.toArray()).toEqual(['a', 'b0', 'b1', 'b2']);
  view.invalidate();
  expect(flags).toEqual([4, 5, 4]);
  view.addSort(descending);
  expect(view.toArray()).toEqual(['a', 'b2', 'b1', 'b0']);
  view.removeAllSorts();
  expect(view.toArray()).toEqual(['b0', 'b1', 'a', 'b2']);
});

test('a filter sees what was kept before', () => {
  const view = new CollectionView(new Collection(['a', 'b', 'c', 'd']));
  view.addFilter((_, kept, index) => index > 0 && kept.length < 2);
  expect(view.toArray()).toEqual(['b', 'c']);
});

test('while blocked all changes wait for one refresh', () => {
  const base = new Collection<string>();
  const view = new CollectionView(base);
  const flags = listen(view);
  const sortsChanged = vi.fn(() => expect(flags).toHaveLength(1));
  view.onCBSortsChange(sortsChanged);
  view.unblockAutoRefresh();
  view.blockAutoRefresh();
  view.blockAutoRefresh();
  for (const item of ['a', 'b', 'c']) base.push(item);
  view.addSort(descending);
  view.unblockAutoRefresh();
  expect([view.getLength(), sortsChanged.mock.calls.length]).toEqual([0, 0]);
  view.unblockAutoRefresh();
  expect(view.toArray()).toEqual(['c', 'b', 'a']);
  expect(flags).toEqual([5]);
  expect(sortsChanged).toHaveBeenCalledTimes(1);
});

test('a record that takes the place of another is shown and watched at once', () => {
  const base = new HashTableCollection<Place>();
  base.addItem(1, new Place('a'));
  const view = new CollectionView(base);
  const flags = listen(view);
  const watcher = vi.fn();
  view.addItemsWatch(['getName'], watcher);
  const next = new Place('a');
  base.addItem(1, next);
  expect(view.toArray()).toEqual([next]);
  expect(flags).toEqual([3]);
  next.setName('a key of its own');
  vi.advanceTimersByTime(10);
  view.invalidate();
  next.setName('b');
  vi.advanceTimersByTime(10);
  expect(watcher).toHaveBeenCalledTimes(2);
});

test('a filter that names operations is asked again when one is called, on hidden items too', () => {
  const [near, far] = [new Place('near'), new Place('far')];
  const view = new CollectionView(new Collection([near, far]));
  const isNear = watchFor(['getName'], (place: Place) => place.getName() === 'near');
  const byName = watchFor<Place>(['getName'], () => 0);
  view.addFilter(isNear);
  view.addSort(byName);
  view.removeSort(byName);
  far.setName('near');
  near.setName('far');
  vi.advanceTimersByTime(10);
  expect(view.toArray()).toEqual([far]);
});

test('a disposed view leaves its collection and the items alone', () => {
  const place = new Place('a');
  const base = new Collection([place]);
  const view = new CollectionView(base);
  const [flags, watcher] = [listen(view), vi.fn()];
  view.addItemsWatch(['getName'], watcher);
  view.addFilter(watchFor<Place>(['getName'], () => true));
  place.setName('b');
  view.dispose();
  expect(base.getWatched()).toBe(false);
  base.push(new Place('c'));
  place.setName('d');
  vi.advanceTimersByTime(50);
  expect(view.toArray()).toEqual([place]);
  expect(flags).toEqual([]);
  expect(watcher).not.toHaveBeenCalled();
});

test('a view of a view shows what both keep, and its watches count for the collection', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((name) => new Place(name));
  const base = new Collection([a, b, c]);
  const inner = new CollectionView(base);
  const view = new CollectionView(inner);
  const watcher = vi.fn();
  inner.addFilter((place) => place !== a);
  view.addFilter((place) => place !== b);
  view.addItemsWatch(['getName'], watcher);
  expect(view.toArray()).toEqual([c]);
  c.setName('d');
  vi.advanceTimersByTime(10);
  expect(watcher).toHaveBeenCalledTimes(1);
  view.dispose();
  inner.dispose();
  expect(base.getWatched()).toBe(false);
});

test('anything can be shown as a list', () => {
  const { createCollection, createCollectionView } = CollectionViewHelper;
  const base = new Collection(['a']);
  const view = createCollectionView(base);
  expect(view.getBasedCollection()).toBe(base);
  expect(createCollectionView(view)).toBe(view);
  expect(createCollection(base)).toBe(base);
  expect(createCollectionView(null).getLength()).toBe(0);
  expect(createCollectionView(['x', 'y']).toArray()).toEqual(['x', 'y']);
  expect(createCollectionView({ one: 1, two: 2 }).toArray()).toEqual([1, 2]);
  const table = new HashTable<string>();
  const ofTable = createCollectionView(table);
  table.addItem('key', 'item');
  expect(ofTable.getLength()).toBe(0);
  ofTable.invalidate();
  expect(ofTable.toArray()).toEqual(['item']);
});

test('a provider moves its sorts and filters to each new view', () => {
  class Provider extends BaseCollectionViewProvider<string> {
    override fire(view?: ICollectionView<string>): void {
      super.fire(view);
    }
  }
  const provider = new Provider();
  const [first, second] = ['abc', 'xyz'].map((text) => new CollectionView(new Collection([...text])));
  const own = () => 0;
  first.addSort(own);
  provider.addSort(descending);
  provider.addFilter((letter) => letter !== 'b' && letter !== 'y');
  const shown: unknown[] = [];
  provider.onCBNewCollectionView((view) => void shown.push(view?.toArray()));
  const flags = listen(first);
  provider.fire(first);
  provider.fire(second);
  provider.fire();
  expect(shown).toEqual([['c', 'a'], ['z', 'x'], undefined]);
  expect(first.toArray()).toEqual(['a', 'b', 'c']);
  expect(first.getSorts()).toEqual([own]);
  expect(flags).toHaveLength(2);
});
