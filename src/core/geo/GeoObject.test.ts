import { expect, test } from 'vitest';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { Geographic, GeoObject } from './GeoObject';

test('a move keeps the last position, then calls the hook, then the watchers', () => {
  const calls: unknown[] = [];
  class Zone extends GeoObject {
    protected override onSetPos(...args: unknown[]): void {
      calls.push([this.m_prevPos, this.m_pos, ...args]);
    }
  }
  const zone = create(Zone, { lat: 1, lng: 2 });
  const [first, next] = [zone.getPos(), new GeoPoint(4, 3)];
  WatchHelper.addWatch('setPos', zone, ({ args }) => void calls.push(args));
  zone.setPos(next, true);
  zone.setPos(null);
  expect(calls).toEqual([[first, next, next, true], [next, true], [next, null, null], [null]]);
  expect(zone.isHasPos()).toBe(false);
});

test.each([
  [{ lat: 55, lng: 37 }, 55, true],
  [{ lat: 0, lng: 37 }, undefined, false],
  [undefined, undefined, false],
])('made with %o it stands at the latitude %s', (options, lat, isHasPos) => {
  const object = create(GeoObject, options);
  expect([object.getPos()?.lat, object.isHasPos()]).toEqual([lat, isHasPos]);
});

test('another class can have a place on the map, too', () => {
  class View extends Geographic(Date) {}
  const view = new View(5);
  view.setPos(new GeoPoint(37, 0));
  expect([view.getTime(), view.getPos()?.lng, view.isHasPos()]).toEqual([5, 37, false]);
  expect(Classes.is(view, 'core.geo.IGeoObject')).toBe(true);
});
