import $ from 'jquery';
import { afterEach, expect, test, vi } from 'vitest';
import { settings } from '#platform/settings';
import './dynamicList';
import './touched';

interface Sensor {
  name: string;
  read(): unknown;
}

const items: Sensor[] = [
  { name: 'Ignition', read: () => 'On' },
  { name: '<b>Odometer</b>', read: () => 84_213 },
  { name: 'Voltage', read: () => null },
];

afterEach(() => {
  settings.constants = {};
  vi.useRealTimers();
});

test('a dynamic list has a row for each item, made from the pattern for its place', () => {
  const patterns = ['first', 'middle', 'last'].map(
    (css) => `<div class="${css}" style="height: 30px"><i id="rowText text"></i><i id="value"></i></div>`,
  );
  const $scroller = $(`<div id="scroller"><div id="list">${patterns.join('')}</div></div>`);
  const $list = $scroller.appendTo(document.body).children();
  const see = () =>
    $list
      .children()
      .get()
      .map((row) => `${row.className}: ${row.textContent}`);
  const onSelected = vi.fn();

  $list.dynamicList<Sensor>({ data: items, textPropertyName: 'name', valuePropertyName: 'read', onSelected });
  expect(see()).toEqual(['first: IgnitionOn', 'middle: <b>Odometer</b>84213', 'last: Voltage']);
  expect([$list.height(), $scroller.height()]).toEqual([90, 110]);
  $list.children()[1]!.click();
  expect(onSelected.mock.calls).toEqual([[items[1]]]);

  $list.dynamicList<Sensor, 'data'>('option', 'data', items.slice(0, 1));
  expect([see(), $list.height()]).toEqual([['first last: IgnitionOn'], 30]);
  $list.children().css('height', 50);
  $list.dynamicList('invalidateSize');
  expect([$list.height(), $scroller.height()]).toEqual([50, 70]);
  $list.dynamicList<Sensor, 'data'>('option', 'data', null);
  expect($list.dynamicList<Sensor, 'data'>('option', 'data')).toEqual([items[0]]);

  $list.dynamicList();
  expect([see(), $list.css('visibility'), $list.height()]).toEqual([[], 'hidden', 50]);
  expect(() => $list.dynamicList('sort' as 'invalidateSize')).toThrow('sort');
});

test('a touch is told a moment later, and to nobody else', () => {
  vi.useFakeTimers();
  const [handler, other] = [vi.fn(), vi.fn()];
  const $button = $('<button type="button">')
    .appendTo(document.body)
    .touched(handler)
    .on('touchstart', other);
  $button.trigger('touchstart');
  vi.advanceTimersByTime(99);
  expect(handler).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect([handler.mock.calls[0]![0].type, other.mock.calls.length]).toEqual(['touchstart', 0]);

  settings.constants = { DEBUG: true, DEBUG_DISABLE_TOUCH: true };
  $('<button type="button">').touched(handler).trigger('click');
  expect(handler).toHaveBeenCalledTimes(2);
});
