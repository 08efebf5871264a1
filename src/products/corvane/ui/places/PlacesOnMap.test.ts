import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { rejected } from '#core/base/Deferred';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import { CANCELLED } from '#core/net/cancelled';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import { tapControl } from '#core/ui/common/page.fixture';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { TrackerStatusControl } from '#core/ui/trackers/TrackerStatusControl';
import {
  isOpen,
  open,
  selectTracker,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import { onMapOpened } from './onMapOpened';

const { service, app, container } = await startApplication(
  { mapPage: 'Map', optionsPage: 'Page', trackerCommandListPage: 'TrackerCommandList' },
  ['places'],
);
const getPage = () => container.getPage('mapPage') as unknown as BaseUIControl;
const getMap = () => getPage().ui<GoogleMapControl>('map')!.getMap()!;

const press = (control: BaseUIControl | undefined) => {
  tapControl(control!);
  return settle();
};
const pressIn = (panelId: string, id: string) => press(getPage().ui(panelId)!.ui(id));
const isShown = (selector: string) => $(selector)[0]?.checkVisibility() ?? false;
const readTexts = (selector: string) =>
  $(selector)
    .get()
    .filter((one) => one.checkVisibility())
    .map((one) => one.textContent);
const readList = () => readTexts('#zoneList #name');

/** The buttons that something covers at their upper or lower edge. */
const findCovered = (selector = '.halvern-Map-Buttons .halvern-ButtonMap-Container') =>
  $(selector)
    .get()
    .filter((one) => one.checkVisibility())
    .filter((one) => {
      const { x, width, top, bottom } = one.getBoundingClientRect();
      return [top + 4, bottom - 4].some((y) => !one.contains(document.elementFromPoint(x + width / 2, y)));
    })
    .map(({ id }) => id);

const readWorld = async () => Object.values((await commands.readWorld(service)).zones)[0]!;

/** Touches a place of the map, as a finger does. */
const touchMap = ({ lat, lng }: LatLng) => getMap().trigger('click', { lat, lng });

await signIn('anna.berg');
selectTracker(0);

beforeEach(async () => {
  await open('optionsPage');
  await open('mapPage');
  await settle();
  await expect.poll(() => isShown('#placesButton')).toBe(true);
});

test('a person draws a zone corner by corner, names and colours it', async () => {
  // The rows are never seen with the buttons of an edit.
  let hasOffered = false;
  const observer = new MutationObserver(() => {
    hasOffered ||= isShown('#zoneList #removeButton');
  });
  observer.observe(getPage().ui('zoneList')!.get$Dom()[0], { childList: true, subtree: true });
  await press(getPage().ui('placesButton'));
  await expect.poll(readList).toEqual(['Harbour', 'Home', 'Old town', 'School']);
  observer.disconnect();
  expect(hasOffered).toBe(false);
  await pressIn('zoneList', 'addButton');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  await expect.poll(() => isShown('#placesSheet')).toBe(false);
  const save = getPage().ui('zonePanel')!.ui('commitButton')!;
  const { lat, lng } = getMap().getCenter() as LatLng;
  touchMap({ lat, lng });
  touchMap({ lat, lng: lng + 0.01 });
  expect(save.getDisabled()).toBe(true);
  touchMap({ lat: lat + 0.01, lng });
  expect(save.getDisabled()).toBe(false);
  $('[title="Corner"]')[0]!.click();
  await press($('#closeContourButton').iui());
  expect(readTexts('#hintLabel')).toEqual(['Drag the corners. A tap on an edge adds one.']);
  $('#zonePanel #nameInput').val('').trigger('input');
  await expect.poll(() => save.getDisabled()).toBe(true);
  $('#zonePanel #nameInput').val('Meadow').trigger('input');
  await expect.poll(() => save.getDisabled()).toBe(false);
  await expect.element($('#zonePanel [role=listbox]')[0]).toHaveAccessibleName('Colours');
  await press(getPage().ui('zonePanel')!.findUI('[aria-label="Colour 4"]')[0]);
  await commands.breakNext(service, 'gz_geozone_set', 'late');
  await press(save);
  expect(getComputedStyle(save.get$Dom()[0]).opacity).toBe('0.5');
  await commands.repair(service);
  await expect.poll(() => readTexts('#zonePanel #nameLabel')).toEqual(['Meadow']);
  const zones = await readWorld();
  expect(zones.at(-1)).toMatchObject({ name: 'Meadow', color: 0xd93d00 });
  expect(zones.at(-1)!.points).toHaveLength(3);
});

test('whoever leaves a zone as it was finds it so, and one that was never saved is gone', async () => {
  const { length } = await readWorld();
  await press(getPage().ui('placesButton'));
  await expect.poll(readList).toHaveLength(length);
  await pressIn('zoneList', 'showButton');
  await expect.poll(() => readTexts('#zonePanel #nameLabel')).toEqual(['Harbour']);
  await pressIn('zonePanel', 'editButton');
  $('#zonePanel #nameInput').val('Elsewhere').trigger('input');
  await pressIn('zonePanel', 'closeButton');
  await expect.poll(() => readTexts('#zonePanel #nameLabel')).toEqual(['Harbour']);
  await pressIn('zonePanel', 'editButton');
  expect($('#zonePanel #nameInput').val()).toBe('Harbour');
  await pressIn('zonePanel', 'closeButton');

  await press(getPage().ui('placesButton'));
  await pressIn('zoneList', 'addButton');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  await pressIn('zonePanel', 'closeButton');
  await expect.poll(() => isShown('#zonePanel')).toBe(false);
  expect(app.getZoneManager!().getCollection().getLength()).toBe(length);
  expect((await readWorld()).map(({ name }) => name)).not.toContain('Elsewhere');
});

test('whoever comes back to a zone that he edits finds it in sight, and the map at rest', async () => {
  const isFollowed = () => getPage().ui<Button>('watchTrackerButton')!.getPressed();
  await expect.poll(isFollowed).toBe(true);
  await press(getPage().ui('placesButton'));
  await expect.poll(readList).toContain('Harbour');
  await pressIn('zoneList', 'editButton');
  await expect.poll(isFollowed).toBe(false);
  const { lat, lng } = getMap().getCenter() as LatLng;
  await open('optionsPage');
  await open('mapPage');
  await settle();
  await expect.poll(isFollowed).toBe(false);
  const center = getMap().getCenter() as LatLng;
  expect([center.lat - lat, center.lng - lng].every((way) => Math.abs(way) < 0.002)).toBe(true);
  await pressIn('zonePanel', 'closeButton');
});

test.each([
  ['zone', 'School', 'polygonClick'],
  ['poi', 'Garage', 'vclick'],
])(
  'a %s that is tapped while something else is edited can be opened afterwards',
  async (kind, name, event) => {
    const tapIt = async () => {
      $('.halvern-ZoneView, .halvern-PoiView')
        .filter((_, view) => view.textContent!.includes(name))
        .trigger(event);
      await settle();
      return readTexts(`#${kind}Panel #nameLabel`);
    };
    await press(getPage().ui('placesButton'));
    await pressIn('zoneList', 'editButton');
    await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
    expect(await tapIt()).toEqual([]);
    await pressIn('zonePanel', 'closeButton');
    expect(await tapIt()).toEqual([name]);
  },
);

test('a zone is found by its name, and deleted', async () => {
  const search = getPage().ui<BaseUIControl>('map')!.ui('searchControl')!;
  await press(search.ui('openButton'));
  search.findJQ('input').val('old to').trigger('input');
  await expect.poll(() => readTexts('#searchControl [role=option] #name')).toContain('Old town');
  await press(search.findUI('[role=option]')[0]);
  await expect.poll(() => readTexts('#zonePanel #nameLabel')).toEqual(['Old town']);
  await press(search.ui('openButton'));
  await pressIn('zonePanel', 'editButton');
  await pressIn('zonePanel', 'removeButton');
  document.querySelector<HTMLElement>('dialog button')!.click();
  await expect.poll(() => isShown('#zonePanel')).toBe(false);
  expect((await readWorld()).map(({ name }) => name)).not.toContain('Old town');
});

test('all vehicles stand on the map, and a tap on one leads to its commands', async () => {
  const readVehicles = () => readTexts('.halvern-TrackerView #name');
  const button = getPage().ui<BaseUIControl>('allTrackersButton')!;
  const camera = getPage().ui<GoogleMapControl>('map')!.getCamera()!;

  // The followed vehicle brings its own zoom as soon as it has a place.
  await expect.poll(() => camera.getZoom()).toBe(15);
  // Whoever does not wait for them is left where he is.
  camera.setZoom(20);
  tapControl(button);
  await press(button);
  const [other] = app.getTrackerManager().getTrackers().toArray().slice(1);
  other.setMonitoringEnabled(true);
  await expect.poll(() => other.isHasPos()).toBe(true);
  other.setMonitoringEnabled(false);
  expect(camera.getZoom()).toBe(20);

  // The bubble of a single one would be cut off.
  const readBubble = () => $('.leaflet-popup-content').text();
  $('.leaflet-marker-icon').trigger('click');
  await expect.poll(readBubble).toContain('Silver estate');
  await press(button);
  await expect.poll(readVehicles).toContain('Delivery van 2');
  await expect.poll(() => camera.getZoom()).toBeLessThan(20);
  expect(readBubble()).toBe('');

  const view = $('.halvern-TrackerView').filter((_, one) => one.textContent === other.getName());
  view.find('#trackerViewContainer').trigger('vclick');
  await expect.poll(() => readTexts('.halvern-TrackerViewControl #nameLabel')).toEqual([other.getName()]);
  expect(view.find('#trackerViewContainer').attr('aria-expanded')).toBe('true');
  const sheet = $('.halvern-TrackerViewControl')[0];
  sheet.style.minHeight = '60%';
  // It grows as its answers come, and the vehicle stays above it.
  await expect
    .poll(() => view[0].getBoundingClientRect().bottom - sheet.getBoundingClientRect().top)
    .toBeLessThan(1);
  sheet.style.minHeight = '';
  // On a phone that lies it stands beside it.
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(844, 390);
  await expect
    .poll(() => view[0].getBoundingClientRect().left - sheet.getBoundingClientRect().right)
    .toBeGreaterThan(0);
  await screen.viewport(390, 844);

  // Nor does it tell of another vehicle than the one that the map follows.
  await press(getPage().ui('watchTrackerButton'));
  await expect.poll(() => isShown('.halvern-TrackerViewControl')).toBe(false);
  view.find('#trackerViewContainer').trigger('vclick');
  await expect.poll(() => isShown('.halvern-TrackerViewControl')).toBe(true);
  expect(getPage().ui<Button>('watchTrackerButton')!.getPressed()).toBe(false);

  await press(button);
  await expect.poll(() => isShown('.halvern-TrackerViewControl')).toBe(false);
  const status = $('.halvern-TrackerViewControl #trackerShortStatusControl').iui<TrackerStatusControl>()!;
  expect([readVehicles(), status.getAutoReload()]).toEqual([[], false]);

  await press(button);
  await expect.poll(readVehicles).toContain(other.getName());
  view.find('#trackerViewContainer').trigger('vclick');
  await press($('#trackerCommandsButton').iui());
  await isOpen('trackerCommandListPage');
  expect(app.getTracker()).toBe(other);
});

test('whoever looks around before all vehicles are there is left where he is', async () => {
  const camera = getPage().ui<GoogleMapControl>('map')!.getCamera()!;
  const button = getPage().ui<Button>('allTrackersButton')!;
  if (button.getPressed()) await press(button);
  const trackers = app.getTrackerManager().getTrackers().toArray();
  const others = trackers.filter((one) => one !== app.getTracker());
  const routes = app.getCurrentRouteManager().getRoutes();
  for (const other of others) {
    other.setRoutePoint(undefined);
    // Who was watched a moment ago would only be asked for news, which one that stands has none of.
    routes.getItem(other.getImei())!.data.alreadyBeginnings = false;
  }
  for (const _ of [1, 2]) await commands.breakNext(service, 'gr_get_route_syn', 'late');
  await press(button);
  getMap().trigger('dragstart');
  getMap().trigger('idle');
  camera.setZoom(20);
  await commands.repair(service);
  await expect.poll(() => others.some((other) => other.getGeoPos())).toBe(true);
  await settle();
  expect(camera.getZoom()).toBe(20);
  await press(button);
});

test('a person sets a place in the middle of the map, names and moves it, and deletes it', async () => {
  const readPois = async () => Object.values((await commands.readWorld(service)).pois)[0]!;
  const { length } = await readPois();
  await press(getPage().ui('placesButton'));
  await press(getPage().ui('poisButton'));
  await expect.poll(() => isShown('#zoneList')).toBe(false);
  const { lat, lng } = getMap().getCenter() as LatLng;
  await pressIn('poiList', 'addButton');
  await expect.poll(() => isShown('#poiPanel #nameInput')).toBe(true);
  expect((await readPois()).at(-1)).toMatchObject({ place: { lat, lng } });
  // Who looks for the place can zoom: the sheet leaves the buttons free.
  const zoomOut = document.querySelector('#mapPage .leaflet-control-zoom-out')!;
  await expect
    .poll(() => {
      const { left, bottom } = zoomOut.getBoundingClientRect();
      return zoomOut.contains(document.elementFromPoint(left + 24, bottom - 9));
    })
    .toBe(true);
  $('#poiPanel #nameInput').val('Allotment').trigger('input');
  touchMap({ lat: lat + 0.01, lng });
  await pressIn('poiPanel', 'commitButton');
  await expect.poll(() => readTexts('#poiPanel #nameLabel')).toEqual(['Allotment']);
  expect((await readPois()).at(-1)).toMatchObject({ name: 'Allotment', place: { lat: lat + 0.01, lng } });

  // A map that is only looked at moves nothing.
  touchMap({ lat, lng });
  await pressIn('poiPanel', 'editButton');
  await pressIn('poiPanel', 'removeButton');
  document.querySelector<HTMLElement>('dialog button')!.click();
  await expect.poll(() => isShown('#poiPanel')).toBe(false);
  expect(await readPois()).toHaveLength(length);
});

test('on a slow network a place is set once, and stands where it was saved', async () => {
  const readPois = async () => Object.values((await commands.readWorld(service)).pois)[0]!;
  const { length } = await readPois();
  await press(getPage().ui('placesButton'));
  await press(getPage().ui('poisButton'));
  await commands.breakNext(service, 'gz_poi_set', 'late');
  await pressIn('poiList', 'addButton');
  await pressIn('poiList', 'addButton');
  await commands.repair(service);
  await expect.poll(() => isShown('#poiPanel #nameInput')).toBe(true);
  expect(await readPois()).toHaveLength(length + 1);
  // Nothing else can be edited meanwhile.
  await press(getPage().ui('placesButton'));
  expect(isShown('#placesSheet')).toBe(false);

  const { lat, lng } = getMap().getCenter() as LatLng;
  touchMap({ lat: lat + 0.01, lng });
  await commands.breakNext(service, 'gz_poi_set', 'late');
  await pressIn('poiPanel', 'commitButton');
  const readPin = () => $('.leaflet-marker-draggable')[0]!.getBoundingClientRect().y;
  const pinnedAt = readPin();
  touchMap({ lat: lat + 0.02, lng });
  expect(readPin()).toBe(pinnedAt);
  await commands.repair(service);
  await expect.poll(() => isShown('#poiPanel #nameInput')).toBe(false);
  const [{ place }] = (await readPois()).slice(-1);
  expect(place).toEqual({ lat: lat + 0.01, lng });
  expect(app.getPoiManager!().getCollection().toArray().at(-1)!.getPos()).toMatchObject(place);
});

test('nobody is told of a new place whose session is over', async () => {
  const alert = vi.spyOn(app.getUIManager(), 'alert');
  vi.spyOn(app.getPoiManager!(), 'addPoi').mockReturnValueOnce(rejected(...CANCELLED));
  await press(getPage().ui('placesButton'));
  await press(getPage().ui('poisButton'));
  await pressIn('poiList', 'addButton');
  expect(alert).not.toHaveBeenCalled();
  await press(getPage().ui('closeListButton'));
});

test('whoever only looked at the list gets back to the vehicle', async () => {
  const isInFront = (selector: string) => {
    const { x, y, width, height } = $(selector)[0]!.getBoundingClientRect();
    return $(selector)[0]!.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  await press(getPage().ui('placesButton'));
  expect([isInFront('#placesButton'), isInFront('#closeListButton')]).toEqual([false, true]);
  await press(getPage().ui('closeListButton'));
  expect([isInFront('#placesButton'), isInFront('#trackerPosInfo')]).toEqual([true, true]);
});

test('on a phone that lies the rows of a list leave room for the button that adds one', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(568, 320);
  await press(getPage().ui('placesButton'));
  await expect.poll(() => readTexts('#placesSheet #name').length).toBeGreaterThan(2);
  expect(findCovered('#placesSheet #addButton')).toEqual([]);
  await press(getPage().ui('closeListButton'));
});

test('on a phone that lies each button of the map can be tapped, also the one that takes a route away', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(667, 300);
  getPage().ui('removeRouteButton')!.setVisible(true);
  expect(findCovered()).toEqual([]);
  getPage().ui('removeRouteButton')!.setVisible(false);
});

test('on a phone that lies no sheet covers a vehicle below its bubble, nor the middle of the map for who draws', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(568, 320);
  const mark = '.leaflet-marker-icon';
  await expect.poll(() => isShown(mark)).toBe(true);
  $(mark).trigger('click');
  await expect.poll(() => isShown('.leaflet-popup')).toBe(true);
  const { bottom } = $(mark)[0].getBoundingClientRect();
  expect($('#mapPage #trackerPosInfo')[0].getBoundingClientRect().top).toBeGreaterThan(bottom);
  await press(getPage().ui('placesButton'));
  await pressIn('zoneList', 'addButton');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  expect(getMap().getDiv().contains(document.elementFromPoint(284, 160))).toBe(true);
  await pressIn('zonePanel', 'closeButton');
});

test('an address that was found can be taken off the map, also by whoever has looked at his vehicle again', async () => {
  const control = getPage().ui<GoogleMapControl>('map')!;
  const { lat, lng } = getMap().getCenter();
  control
    .getMarkerLayer()!
    .addMarker({ id: 'found', skin: 'searchResultMarkerView', selected: true, lat, lng });
  const cross = '.halvern-MarkerView #closeButton';
  for (const _ of ['off', 'on']) await press(getPage().ui('watchTrackerButton'));
  expect(isShown(cross)).toBe(true);
  $(cross)[0].click();
  await expect.poll(() => isShown('.halvern-MarkerView')).toBe(false);
  control.getMarkerLayer()!.removeAllMarkers();
});

test('the bubble of a vehicle can still be closed on a phone that was turned', async () => {
  const [mark, cross] = ['.leaflet-marker-icon', '.leaflet-popup-close-button'];
  await expect.poll(() => isShown(mark)).toBe(true);
  $(mark).trigger('click');
  await expect.poll(() => isShown(cross)).toBe(true);
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(568, 320);
  await expect.poll(() => findCovered(cross)).toEqual([]);
  $(cross)[0].click();
});

test('what is built only when the map is open already hears of it all the same', async () => {
  const job = vi.fn();
  onMapOpened(getPage().ui<GoogleMapControl>('map')!, job);
  await expect.poll(() => job.mock.calls.length).toBe(1);
});

test('large letters on a small phone leave each button of the map free, and half of it to whoever draws', async () => {
  await screen.viewport(320, 568);
  document.documentElement.style.fontSize = '200%';
  onTestFinished(async () => {
    document.documentElement.style.fontSize = '';
    await screen.viewport(390, 844);
  });
  await press(getPage().ui('placesButton'));
  await pressIn('zoneList', 'addButton');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  const { top } = getPage().ui('zonePanel')!.get$Dom()[0].getBoundingClientRect();
  expect(top).toBeGreaterThan(568 * 0.4);
  await pressIn('zonePanel', 'closeButton');
  await expect.poll(() => isShown('#zonePanel')).toBe(false);
  expect(findCovered()).toEqual([]);

  // Names that would lie across others are left out.
  const readNames = () =>
    $('.halvern-ZoneView #name, .halvern-PoiView #name')
      .get()
      .filter((one) => one.checkVisibility({ opacityProperty: true }));
  const findOverlaps = () => {
    const boxes = readNames().map((one) => one.getBoundingClientRect());
    return boxes.filter((a) =>
      boxes.some(
        (b) => a !== b && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom,
      ),
    );
  };
  getPage().ui<GoogleMapControl>('map')!.getCamera()!.setZoom(11);
  await expect.poll(findOverlaps).toEqual([]);
  expect(readNames().length).toBeGreaterThan(1);
});

test('zones that could not be loaded are not told to be none', async () => {
  await open('optionsPage');
  app.changeUser();
  // Nor does another user read whose vehicle was looked at.
  expect($('#mapPage').text()).not.toContain('Delivery van 2');
  await commands.breakEvery(service, 'gz_geozone_get', { status: 500 });
  await signIn('anna.berg');
  selectTracker(0);
  await open('mapPage');
  await expect.poll(() => isShown('#placesButton')).toBe(true);
  await press(getPage().ui('placesButton'));
  await expect.poll(() => document.querySelector('dialog')).not.toBeNull();
  document.querySelector<HTMLElement>('dialog button')!.click();
  await commands.repair(service);
  await press(getPage().ui('placesButton'));
  await commands.breakNext(service, 'gz_geozone_get', 'late');
  await press(getPage().ui('placesButton'));
  await press(getPage().ui('zonesButton'));
  expect(isShown('#zoneList #spinner')).toBe(true);
  await commands.repair(service);
  await expect.poll(readList).toContain('Harbour');
  await expect.poll(() => isShown('#zoneList #spinner')).toBe(false);
});

test('what was changed elsewhere is seen when the list is opened', async () => {
  const [[accountId, zones]] = Object.entries((await commands.readWorld(service)).zones);
  await press(getPage().ui('placesButton'));
  await pressIn('zoneList', 'showButton');
  await expect.poll(() => readTexts('#zonePanel #nameLabel')).toEqual(['Harbour']);
  const changed = zones.map((zone) =>
    zone.name === 'Harbour' ? { ...zone, name: 'Haven', color: 0xff } : zone,
  );
  await commands.changeWorld(service, { zones: { [accountId]: changed } });
  await press(getPage().ui('placesButton'));
  await expect.poll(readList).toContain('Haven');
  await pressIn('zoneList', 'showButton');
  await expect.poll(() => $('#zonePanel #colorMark').css('background-color')).toBe('rgb(0, 0, 255)');
});

/** A way that the service tells of. */
const createWay = (latitudes: number[]) => ({
  imei: app.getTracker()!.getImei(),
  p: latitudes.map((lat, index) => ({
    state: 0,
    pt: { time: { gps_time: index + 1 }, gps: { lat, lon: 10 } },
  })),
});

test('a past route is summed up, unless there was no way at all', async () => {
  const map = getPage().ui<GoogleMapControl>('map')!;
  const verdicts = [[], [53.5, 53.6]].map((latitudes) => {
    const route = app.getHistoryRouteManager().createRoute(app.getTracker()!);
    route.loadFromData(createWay(latitudes));
    map.removeRoute();
    map.showRoute(route);
    return isShown('#routePanel');
  });
  expect(verdicts).toEqual([false, true]);
  map.removeRoute();
});

test('a sheet that closes while its page goes leaves the buttons in their places', async () => {
  const readPlace = () => $('#placesButton')[0]!.getBoundingClientRect().bottom;
  const place = readPlace();
  const sheet = getPage().ui('poiPanel')!;
  sheet.get$Dom().height(200);
  sheet.setVisible(true);
  await expect.poll(readPlace).toBeLessThan(place);
  // Where pages move, this one is seen until the next has covered it.
  getPage().get$Dom().css('content-visibility', 'visible');
  await open('optionsPage');
  await settle();
  sheet.setVisible(false);
  await settle();
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  getPage().get$Dom().css('content-visibility', '');
  await open('mapPage');
  await expect.poll(readPlace).toBe(place);
  sheet.get$Dom().height('');
});

test('a live route is seen whole by whoever does not follow the vehicle', async () => {
  const route = app.getCurrentRouteManager().getRoutes().getItem(app.getTracker()!.getImei())!;
  await press(getPage().ui('watchTrackerButton'));
  const tracker = createWay([53.5, 53.6]);
  // Nobody knows which question is the first after the tap.
  await commands.breakEvery(service, 'gr_get_route_syn', { body: JSON.stringify({ tracker }) });
  await press(getPage().ui('watchRouteButton', true));
  // Where the vehicle was before, it drove elsewhere.
  const findWay = () => route.getPoints().filter(({ lng }) => lng === 10);
  await expect.poll(() => findWay().length).toBe(2);
  await expect.poll(() => findWay().every((place) => getMap().getBounds()!.contains(place))).toBe(true);
});
