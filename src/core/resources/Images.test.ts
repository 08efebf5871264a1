import $ from 'jquery';
import { expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import { ImageDesc } from './ImageDesc';
import { Images } from './Images';

test('an id without pictures takes those of the default id for good', () => {
  appDomain.images = { CommandDefault: { faIcon: { style: 'gear' } } };
  expect(Images.get('CommandHorn')).toBeNull();
  expect(Images.get('constructor')).toBeNull();
  const tileset = Images.get('CommandHorn', 'CommandDefault');
  expect(tileset?.faIcon?.style).toBe('gear');
  expect(tileset?.ui).toBeUndefined();
  expect(Images.get('CommandHorn')).toBe(tileset);
});

test.each([
  [
    { offset: { x: 390, y: 0 }, w: 30, h: 30, url: 'res/images/a.png' },
    "background-image: url('res/images/a.png');background-position-x: -390px; background-position-y: 0px;width: 30px;height: 30px;",
  ],
  [{ w: 5, h: 6 }, 'width: 5px;height: 6px;'],
  [{}, ''],
])('the style of %j', (fields, style) => {
  expect(new ImageDesc(fields).getStyle()).toBe(style);
});

test('an address cannot leave its place in the style or the markup', () => {
  const url = `https://x.test/a'); color: red; b: url('\\"><img>\n`;
  const element = $(new ImageDesc({ url }).getDiv());
  expect(element).toHaveLength(1);
  expect(element.children()).toHaveLength(0);
  expect(element[0].style).toHaveLength(1);
  expect(element[0].style.backgroundImage).toContain('color: red');
});
