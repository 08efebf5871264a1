import { afterEach, beforeEach, expect, test } from 'vitest';
import { GeoPoint } from '#core/math/GeoPoint';
import { Strings } from '#core/resources/Strings';
import '#core/resources/localeTables';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { build } from '#core/ui/common/page.fixture';
import '#core/ui/common/Label';
import '#core/ui/common/Spinner';
import { putApp } from '#core/user/putApp.fixture';
import { settings } from '#platform/settings';
import { GoogleStaticMapControl } from './GoogleStaticMapControl';
import './googleStaticMapControl.css';

import.meta.glob('./*.html', { eager: true });

const A = { pos: new GeoPoint(10, 53.5), color: '0xff3b30', label: () => 'A' };
const B = { pos: new GeoPoint(10.25, 53.5), color: '0xff3b30', label: () => 'B' };
const ICON = { pos: new GeoPoint(10, 53.5), icon: 'https://icons/car.png' };

let control: GoogleStaticMapControl;
let image: HTMLImageElement;
/** The addresses of the pictures that were asked for. */
let addresses: string[];

beforeEach(async () => {
  putApp();
  await Strings.setLocale('en_US');
  [control] = build<GoogleStaticMapControl>('<div data-class="GoogleStaticMapControl"></div>');
  image = control.findJQ('img')[0] as HTMLImageElement;
  addresses = [];
  new MutationObserver(() => addresses.push(image.src)).observe(image, { attributeFilter: ['src'] });
});
afterEach(() => {
  Object.assign(settings, { mapProvider: '', googleStaticMapKey: '' });
  Object.assign(GoogleStaticMapControl, { GOOGLE_STATIC_MAP_URL: '/maps/api/staticmap' });
});

const isWaiting = () => control.ui('spinner')!.getVisible();
const rest = () => expect.poll(isWaiting).toBe(false);

test.each([
  ['', [A, B], 'markers=color:0xff3b30%7Clabel:A%7C53.5,10&markers=color:0xff3b30%7Clabel:B%7C53.5,10.25'],
  ['key 1', [ICON], 'markers=icon:https://icons/car.png%7C53.5,10&key=key%201'],
])('with the key "%s" the provider is asked for a picture', async (key, markers, parameters) => {
  Object.assign(settings, { mapProvider: location.host, googleStaticMapKey: key });
  control.showMarkers(markers);
  expect(isWaiting()).toBe(true);
  await rest();
  const start = `${location.origin}/maps/api/staticmap?size=400x300&language=de_CH&v=3.34`;
  expect(addresses).toEqual([`${start}&${parameters}`]);
});

test('the same picture is fetched once, and again when it has failed', async () => {
  settings.mapProvider = location.host;
  for (const [path, count] of [
    ['/res/images/trackermarker.svg', 1],
    ['/nothing', 3],
  ] as const) {
    Object.assign(GoogleStaticMapControl, { GOOGLE_STATIC_MAP_URL: path });
    for (const _ of 'ab') {
      control.showMarkers([A]);
      await rest();
    }
    expect(addresses).toHaveLength(count);
  }
});

test('without a provider a map that stands still shows the ends of a route', async () => {
  const route = new Route();
  route.setPoints([A, B].map(({ pos }) => Object.assign(new RoutePoint(), pos)));
  control.showRoute(route);
  await expect.poll(() => control.findJQ('.halvern-Map-Letter').text()).toBe('AB');
  const box = control.get$Dom()[0].getBoundingClientRect();
  const places = control.findJQ('.halvern-Map-Letter').get();
  await expect
    .poll(() => places.map((mark) => Math.round(mark.getBoundingClientRect().y - box.y + 14)))
    .toEqual([box.height / 2, box.height / 2].map(Math.round));
  expect([addresses, control.get$Dom().text()]).toEqual([[], expect.stringContaining('© OpenStreetMap')]);
});
