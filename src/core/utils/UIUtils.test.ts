import $ from 'jquery';
import { afterEach, expect, test } from 'vitest';
import { UIUtils } from './UIUtils';

afterEach(() => {
  document.body.replaceChildren();
});

const box = (left: number, top: number) =>
  $('<div>').css({ position: 'absolute', left, top, width: 10, height: 10 }).appendTo('body');

test('elements that overlap or touch intersect', () => {
  const middle = box(50, 50);
  const places = [box(55, 45), box(60, 50), box(50, 40), box(61, 50), box(50, 39)];
  expect(places.map((place) => UIUtils.uiIsIntersects(middle, place))).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
});

test('only the way to the page counts what is scrolled away', () => {
  const element = box(20, 300);
  box(0, 5000);
  document.documentElement.scrollTop = 100;
  const pos = { x: 1, y: 2 };
  UIUtils.uiLocalToGlobal(pos, element);
  expect(pos).toEqual({ x: 21, y: 302 });
  UIUtils.uiGlobalToLocal(pos, element[0]);
  expect(pos).toEqual({ x: 1, y: 102 });
});

test('a control is seen when all above it are visible', () => {
  const control = (isVisible: boolean, parent?: Parameters<typeof UIUtils.isAllParentVisible>[0]) => ({
    getVisible: () => isVisible,
    getParent: () => parent,
  });
  const hidden = control(false, control(true));
  expect([UIUtils.isAllParentVisible(hidden), UIUtils.isAllParentVisible(hidden, true)]).toEqual([
    true,
    false,
  ]);
  expect(UIUtils.isAllParentVisible(control(true, hidden))).toBe(false);
});
