import { expect, test, vi } from 'vitest';
import { ArrayUtils } from './ArrayUtils';
import { ColorUtils } from './ColorUtils';
import { DateUtils } from './DateUtils';
import { generateUUID } from './generateUUID';
import { ItemSorter } from './ItemSorter';
import { StorageUtils } from './StorageUtils';
import { Utils } from './Utils';
import { withGetters } from './withGetters';

test.each<[unknown, unknown]>([
  [ColorUtils.intToHexStr(255), '#0000ff'],
  [ColorUtils.intToHexStr(ColorUtils.RGBAToInt('rgba(1,2,3,255)')), '#ff010203'],
  [ColorUtils.hexStrToInt('#fff'), 4095],
  [ColorUtils.hexStrToRGBA('#ff8000'), 'rgb(255,128,0)'],
  [ColorUtils.hexStrToRGBA('#ff8000', 0.5), 'rgba(255,128,0,0.5)'],
  [ColorUtils.convertToInt('rgb(1, 2, 3)'), 66051],
  [ColorUtils.convertToInt('#010203'), 66051],
  [ColorUtils.convertToInt('green'), null],
  [ColorUtils.generateColorBGInt('#ffffff'), 0xe9e9e9],
  [ColorUtils.generateColorBGInt('green'), 0xaaaaaa],
  [ColorUtils.interpolate(0x0000ff, 0xff0001, 0.5), 0x7f0080],
])('colour %#', (given, expected) => expect(given).toBe(expected));

test('a length of time is taken apart and put together again', () => {
  const parts = { weeks: 0, days: 1, hours: 1, minutes: 1, seconds: 1, milliseconds: 1 };
  expect(DateUtils.getTimeIntervalParts(90_061_001)).toEqual(parts);
  expect(DateUtils.timeIntervalFromParts(parts)).toBe(90_061_001);
  expect(DateUtils.timeIntervalFromParts({ weeks: 2 })).toBe(14 * 86_400_000);
});

test('dates compare by their calendar day', () => {
  const day = new Date(2020, 5, 15, 23);
  expect(DateUtils.compareDates(day, new Date(2020, 5, 15, 1))).toBe(0);
  expect(DateUtils.compareDates(day, new Date(2020, 6, 1))).toBeLessThan(0);
  expect(DateUtils.compareDates(day, new Date(2019, 11, 31))).toBeGreaterThan(0);
});

test('arrays are searched by what a field or a getter gives, be it a number or its text', () => {
  const items = [
    { id: 5, getName: () => 'a' },
    { id: 6, getName: () => 'b' },
  ];
  expect(ArrayUtils.findByValue(items, 'id', '6')).toBe(items[1]);
  expect(ArrayUtils.findByGetter(items, 'getName', 'b')).toBe(items[1]);
  expect(ArrayUtils.findByValue(items, 'id', 7)).toBeNull();
  expect(ArrayUtils.findByGetter(undefined as typeof items | undefined, 'getName', 'b')).toBeNull();
  expect(ArrayUtils.areArraysEqual([1, null], ['1', undefined])).toBe(true);
  expect(ArrayUtils.areArraysEqual([1], [1, 2])).toBe(false);
  expect(ArrayUtils.areArraysEqual([], null)).toBe(false);
  expect(ArrayUtils.areArraysEqual(undefined, null)).toBe(true);
});

test('bytes are written as text', () => {
  const bytes = new Uint8Array([10, 31, 255]);
  expect(ArrayUtils.uint8ArrayJoin(bytes)).toBe('0a 1f ff');
  expect(ArrayUtils.uint8ArrayJoin(bytes, '', 10)).toBe('1031255');
  expect(ArrayUtils.uint8ArrayJoin(null)).toBe('');
});

test('items are sorted by the rank of their value', () => {
  const items = [{ state: 'off' }, { state: 'on' }, { state: 'idle' }] as const;
  const sorted = items.toSorted(ItemSorter.reorderedEnum('state', { on: 0, idle: 1, off: 2 }));
  expect(sorted.map(({ state }) => state)).toEqual(['on', 'idle', 'off']);
});

test('outside settings go over a table: a function is asked, a missing value takes the member away', () => {
  const target = { table: { kept: 1, changed: 1, gone: 1 } };
  const source = { table: { changed: () => 2, gone: null, added: 3 } };
  Utils.copyTo(source, target, Utils.constsMemberCopyCallback);
  expect(target).toEqual({ table: { kept: 1, changed: 2, added: 3 } });
});

test('XML is escaped once', () => {
  expect(Utils.escapeXml(`a<b & 'c'?&amp;`)).toBe('a&lt;b &amp; &apos;c&apos;&#x3F;&amp;amp;');
});

test('an identifier has the form of a random one and differs each time', () => {
  const made = Array.from({ length: 50 }, generateUUID);
  expect(new Set(made).size).toBe(50);
  for (const id of made)
    expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89a-f][\da-f]{3}-[\da-f]{12}$/);
});

test('data of one user are kept apart, and a full storage is answered', () => {
  const key = { userId: '7', section: 'zones' };
  expect(StorageUtils.getLocalData(key)).toBeNull();
  expect(StorageUtils.setLocalData(key, 'text')).toBe(true);
  expect(localStorage.getItem('7/zones')).toBe('text');
  expect(StorageUtils.getLocalData({ ...key, userId: '8' })).toBeNull();
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  expect(StorageUtils.setLocalData(key, 'more')).toBe(false);
  full.mockRestore();
  expect(StorageUtils.getLocalData(key)).toBe('text');
  expect(StorageUtils.removeLocalData(key)).toBe(true);
  expect(StorageUtils.getLocalData(key)).toBeNull();
});

test('what is noted in one record is in no other', () => {
  class Item extends withGetters({ name: 'new' }, { getName: 'name' }) {
    setName(name: string): void {
      this.m_entry.name = name;
    }
  }
  new Item().setName('old');
  expect(new Item().getName()).toBe('new');
});
