import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import { maps } from '#core/geo/maps/google/mapApi.fixture';
import { Strings } from '#core/resources/Strings';
import '#core/resources/defaultStrings';
import '#core/resources/imageTable';
import '#core/resources/localeTables';
import { Route } from '#core/routes/Route';
import type { Button } from '#core/ui/common/Button';
import { build, tapControl } from '#core/ui/common/page.fixture';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/more/Popup';
import '#core/ui/common/Scroll';
import '#core/ui/common/Spinner';
import '#core/ui/common/TextInput';
import { putApp } from '#core/user/putApp.fixture';
import { settings } from '#platform/settings';
import type { GoogleMapControl } from './GoogleMapControl';
import './GoogleMapControl';
import './googleMapControl.css';
import './GoogleMapTypeSwitcher';
import './SearchControl';

import.meta.glob(['./*.html', '../common/*.html', '../common/more/*.html'], { eager: true });

let control: GoogleMapControl;

beforeEach(async () => {
  localStorage.clear();
  putApp();
  await Strings.setLocale('en_US');
  Object.assign(settings, { mapProvider: '', mapTiles: 'data:,', googleMapKey: '', googleMapVersion: '' });
  [control] = build<GoogleMapControl>('<div id="map" data-class="GoogleMapControl"></div>');
  control.get$Dom().height(400);
});

const isShown = (id: string) => $(`#${id}`).is(':visible');
const getType = () => control.getMapTypeManager()!.getSelected()?.getId();

/** What the user can choose, with a mark at what is chosen. */
const readTypes = () =>
  $('#googleMapTypeSwitcher [role=option]')
    .get()
    .map((row) => `${row.getAttribute('aria-selected') === 'true' ? '*' : ''}${$(row).find('#name').text()}`);

test('the map that needs no provider has one type, names its source and lacks what it has no button for', async () => {
  await control.load();
  expect(getType()).toBe('OSM_ROADMAP');
  expect(control.findJQ('.leaflet-tile-pane').length).toBe(1);
  const ids = [
    'googleMapTypeSwitcherButton',
    'trafficButton',
    'streetViewCloseButton',
    'mapDataTermsContainer',
  ];
  await expect.poll(() => ids.filter(isShown)).toEqual(['mapDataTermsContainer']);
  expect([control.getStreetViewVisible(), control.getLayerManager().getCollection().getLength()]).toEqual([
    false,
    1,
  ]);
});

test("a provider's map that fails is loaded by the next call; it has types to choose from, and traffic on some", async () => {
  Object.assign(settings, { mapProvider: 'localhost:1', googleMapKey: 'key 1', googleMapVersion: '3.58' });
  localStorage.setItem('mapTypeId', 'YANDEX_ROADMAP');
  const failed = control.load();
  expect(control.load()).toBe(failed);
  await expect.poll(() => failed.state()).toBe('rejected');
  settings.mapProvider = document.location.host;
  await control.load();
  const { src } = document.querySelector<HTMLScriptElement>('script[src*="/maps/api/js"]')!;
  expect(src).toMatch(/\?callback=\w+&language=de_CH&key=key\+1&v=3\.58$/);
  const map = maps.at(-1)!;
  expect(readTypes()).toEqual(['*Google', 'Google satellite', 'Google hybrid', 'OSM']);
  const traffic = control.ui<Button>('trafficButton')!;
  tapControl(traffic);
  await expect.poll(() => [traffic.getPressed(), map.things.size]).toEqual([true, 1]);

  control.getMapTypeManager()!.setSelected('OSM_ROADMAP');
  expect([map.typeId, map.things.size, readTypes().at(-1)]).toEqual(['OSM_ROADMAP', 0, '*OSM']);
  expect(localStorage.getItem('mapTypeId')).toBe('OSM_ROADMAP');
  await expect.poll(() => isShown('trafficButton')).toBe(false);
  control.getMapTypeManager()!.setSelected('GOOGLE_HYBRID');
  expect([map.typeId, isShown('trafficButton'), traffic.getPressed()]).toEqual(['hybrid', true, false]);

  control.setStreetViewVisible(true);
  expect(isShown('streetViewCloseButton')).toBe(true);
});

test('where no tiles are set the only map is that of the provider', async () => {
  Object.assign(settings, { mapProvider: document.location.host, mapTiles: '' });
  await control.load();
  expect(readTypes()).toEqual(['*Google', 'Google satellite', 'Google hybrid']);
});

test('a route is shown as a whole, an empty one from afar, and goes again', async () => {
  await control.load();
  const route = new Route();
  control.showRoute(route);
  await expect.poll(() => control.getCamera()!.getZoom()).toBe(10);
  control.removeRoute();
  route.loadFromData({
    imei: '1',
    p: [53.5, 53.6].map((lat, index) => ({
      state: 0,
      pt: { time: { gps_time: index + 1 }, gps: { lat, lon: 10 } },
    })),
  });
  control.showRoute(route);
  await expect.poll(() => control.getCamera()!.getCenter().lat).toBeCloseTo(53.55, 2);
  expect(control.findJQ('.leaflet-marker-icon').length).toBe(2);
  control.removeRoute();
  control.removeRoute();
  expect([control.findJQ('.leaflet-marker-icon').length, control.getRouteView()]).toEqual([0, undefined]);
});
