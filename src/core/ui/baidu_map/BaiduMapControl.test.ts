import { beforeEach, expect, test } from 'vitest';
import { GeoObject } from '#core/geo/GeoObject';
import { maps } from '#core/geo/maps/baidu/baiduApi.fixture';
import { GeoPoint } from '#core/math/GeoPoint';
import { create } from '#core/system/create';
import '#core/ui/common/Container';
import { build } from '#core/ui/common/page.fixture';
import { putApp } from '#core/user/putApp.fixture';
import { settings } from '#platform/settings';
import type { BaiduMapControl } from './BaiduMapControl';
import './index';

const PALACE = { lat: 39.9163, lng: 116.3972 };

putApp();
Object.assign(settings, { baiduMapProvider: document.location.host, baiduMapKey: 'key 1' });

let control: BaiduMapControl;

beforeEach(() => {
  [control] = build<BaiduMapControl>('<div id="map" data-class="BaiduMapControl"></div>');
  control.get$Dom().height(400);
});

/** Where the map looks, to about ten metres. */
const readCenter = () => {
  const { lat, lng } = control.getCamera()!.getCenter();
  return [Number(lat!.toFixed(4)), Number(lng!.toFixed(4))];
};

test('a script that failed is run again, once for all maps', async () => {
  const [first, second] = build<BaiduMapControl>('<div data-class="BaiduMapControl"></div>'.repeat(2));
  settings.baiduMapProvider = 'localhost:1';
  const failed = first!.load();
  await expect.poll(() => failed.state()).toBe('rejected');
  expect([first!.getMap(), first!.getCamera()]).toEqual([undefined, undefined]);
  settings.baiduMapProvider = document.location.host;
  await Promise.all([first!.load(), second!.load()]);
  const scripts = document.querySelectorAll<HTMLScriptElement>('script[src*="/api?v=2.0"]');
  expect([...scripts].map(({ src }) => src)).toEqual([
    expect.stringMatching(/&callback=onMapScriptLoaded\d+&ak=key\+1$/),
  ]);
  expect(maps).toHaveLength(2);
});

test('its container says where the map looks at first, and a mark stands where satellites saw it', async () => {
  control.jq('mapContainer').dataset({ center: JSON.stringify(PALACE), zoom: 12 });
  await control.load();
  expect([readCenter(), control.getCamera()!.getZoom()]).toEqual([[PALACE.lat, PALACE.lng], 12]);
  const icon = { url: 'car.png', w: 20, h: 30, anchor: { x: 10, y: 30 } };
  const { lat, lng } = control.createMarker({ position: PALACE, icon }).getPosition();
  // This map has the palace more than a kilometre from there.
  expect([lat.toFixed(3), lng.toFixed(3)]).toEqual(['39.924', '116.410']);
});

test.each([
  ['Beijing', { lat: '39.9163', lng: '116.3972' }, false],
  ['Hamburg', { lat: '53.55', lng: '9.96' }, true],
])('the coordinates of %s are turned there and back', (_name, place, isSame) => {
  const there = control.wgsToBD(place);
  const back = control.bdToWGS(there);
  expect([back.lat, back.lng]).toEqual([
    expect.closeTo(Number(place.lat), 4),
    expect.closeTo(Number(place.lng), 4),
  ]);
  expect(there.lat === Number(place.lat)).toBe(isSame);
});

test('a car is followed until the user drags the map away from it', async () => {
  await control.load();
  const camera = control.getCamera()!;
  let given = 0;
  camera.on('clearWatch', () => given++);
  const car = create(GeoObject, PALACE);
  camera.watchObject(car, true, true, 17);
  expect([readCenter(), camera.getZoom()]).toEqual([[PALACE.lat, PALACE.lng], 17]);
  car.setPos(new GeoPoint(116.3982, 39.9173));
  expect(readCenter()).toEqual([39.9173, 116.3982]);
  camera.showRoute({ getBounds: () => null });
  expect(camera.getZoom()).toBe(17);
  maps.at(-1)!.drag(0.5);
  car.setPos(new GeoPoint(116.4, 39.92));
  expect([given, readCenter()[1]]).toEqual([1, expect.closeTo(116.898, 2)]);
});
