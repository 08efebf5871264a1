import $ from 'jquery';
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Deferred, rejected } from '#core/base/Deferred';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import { Images } from '#core/resources/Images';
import { RoutePoint } from '#core/routes/RoutePoint';
import type { ITracker } from '#core/trackers/ITracker';
import { EventLog } from '#core/trackers/log/EventLog';
import { tapControl } from '#core/ui/common/page.fixture';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import { settings } from '#platform/settings';
import {
  isOpen,
  open,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { IMap } from './Map';

let running: Awaited<ReturnType<typeof startApplication>>;
let page: IMap;
let car: ITracker;
let van: ITracker;

beforeAll(async () => {
  running = await startApplication({ mapPage: 'Map', optionsPage: 'Page', pinPage: 'Pin' });
  settings.simulatedDrive.corners = [];
  // The vehicles drive where the tests want them.
  await commands.breakEvery(running.service, 'gr_get_route_syn', 'cut');
  page = running.container.getPage<IMap>('mapPage')!;
  await signIn('anna.berg');
  [car, van] = running.app.getTrackerManager().getTrackers().toArray();
});
beforeEach(async () => {
  running.app.setTracker(car);
  await open('optionsPage');
});
afterEach(() => void vi.restoreAllMocks());

const tapOn = (id: string) => {
  tapControl(page.ui(id, true)!);
  return settle();
};
const getMap = () => page.ui<GoogleMapControl>('map')!;
/** Other pages have a button of the same name. */
const isShown = (id: string) =>
  $(`[id=${id}]`)
    .get()
    .some((element) => element.checkVisibility());
const readPressed = () =>
  $('[aria-pressed=true]')
    .get()
    .map(({ id }) => id);
const readMarks = () =>
  $('.leaflet-marker-icon')
    .get()
    .map(({ title }) => title);
const readInfos = () =>
  $('.leaflet-popup-content')
    .get()
    .map(({ textContent }) => textContent);
const readCenter = () => {
  const { lat, lng } = getMap().getCamera()!.getCenter();
  return [lat!.toFixed(3), lng!.toFixed(3)];
};

const drive = (tracker: ITracker, lat: number, lng: number) =>
  tracker.setRoutePoint(Object.assign(new RoutePoint(), { lat, lng, state: 0, gpsTime: Date.now() / 1000 }));

test('a map that could not be loaded says so, and is there at the second try', async () => {
  vi.spyOn(getMap(), 'load').mockReturnValueOnce(rejected());
  const absent = vi.spyOn(getMap(), 'getMap').mockReturnValue(undefined);
  await open('mapPage');
  await expect.poll(() => isShown('retryButton')).toBe(true);
  expect(['watchSelfButton', 'searchControl'].filter(isShown)).toEqual([]);
  // The panel needs no map.
  drive(car, 53.5, 10);
  expect(page.ui('trackerPosInfo')!.get$Dom().text()).toContain('Moves');
  absent.mockRestore();
  await tapOn('retryButton');
  await expect.poll(readMarks).toEqual(['Silver estate']);
  await expect.poll(() => isShown('retryButton')).toBe(false);
});

test('the panel tells of the vehicle as soon as it is seen', async () => {
  running.app.setTracker(van);
  drive(van, 53.5, 10);
  const seen: string[] = [];
  const look = () => void seen.push(page.ui('trackerPosInfo')!.get$Dom().text());
  running.container.addCBPageChange(look);
  await open('mapPage');
  running.container.removeCBPageChange(look);
  expect(seen).toEqual([expect.stringContaining('Moves')]);
});

test('who has to wait for the map sees it', async () => {
  const loaded = new Deferred<[], []>();
  vi.spyOn(getMap(), 'load').mockReturnValue(loaded);
  await open('mapPage');
  const [spinner] = getMap().ui('spinner')!.get$Dom();
  await expect.poll(() => spinner.checkVisibility({ opacityProperty: true })).toBe(true);
  loaded.resolve();
});

test('a map that comes after its user has signed out shows nobody', async () => {
  const [report, loaded] = [vi.spyOn(window, 'reportError').mockReturnValue(), new Deferred<[], []>()];
  vi.spyOn(getMap(), 'load').mockReturnValue(loaded);
  await open('mapPage');
  running.app.setTracker(null);
  loaded.resolve();
  await settle();
  expect([report.mock.calls, readMarks()]).toEqual([[], []]);
});

test('the vehicle is kept in view until the user looks elsewhere, and watched until he leaves', async () => {
  await open('mapPage');
  await expect.poll(readPressed).toEqual(['watchTrackerButton']);
  drive(car, 53.5, 10);
  await expect.poll(readCenter).toEqual(['53.500', '10.000']);
  drive(car, 53.501, 10.001);
  await expect.poll(readCenter).toEqual(['53.501', '10.001']);
  getMap().getMap()!.trigger('dragstart');
  getMap().getMap()!.setCenter({ lat: 53, lng: 9 });
  expect(readPressed()).toEqual([]);
  drive(car, 53.502, 10.002);
  expect(readCenter()).toEqual(['53.000', '9.000']);
  await open('optionsPage');
  // Who comes back sees it at once.
  expect([car.getMonitoringEnabled(), readMarks()]).toEqual([false, ['Silver estate']]);
  drive(car, 53.503, 10.003);
  await open('mapPage');
  await expect.poll(readCenter).toEqual(['53.503', '10.003']);
  expect(readMarks()).toEqual(['Silver estate']);
  await open('optionsPage');
  expect(page.get$Dom().html()).toContain('Silver estate');
  running.app.setTracker(null);
  expect(page.get$Dom().html()).not.toContain('Silver estate');
});

test('nobody sees the surroundings of the last vehicle when he opens the map of another', async () => {
  drive(car, 53.5, 10);
  await open('mapPage');
  await expect.poll(readMarks).toEqual(['Silver estate']);
  await open('optionsPage');
  running.app.setTracker(van);
  drive(van, 54, 11);
  const { postPageTransition } = page;
  const seen: string[][] = [];
  vi.spyOn(page, 'postPageTransition').mockImplementation(() => {
    postPageTransition.call(page);
    seen.push(readCenter());
  });
  await open('mapPage');
  expect(seen).toEqual([['54.000', '11.000']]);
});

test('a vehicle that was renamed has its new name on the map', async () => {
  drive(car, 53.5, 10);
  await open('mapPage');
  await expect.poll(readMarks).toEqual(['Silver estate']);
  await open('optionsPage');
  car.__setName('Family car');
  await open('mapPage');
  await expect.poll(readMarks).toEqual(['Family car']);
  car.__setName('Silver estate');
});

test('a tap on the vehicle tells where it is, also when it has driven on', async () => {
  await open('mapPage');
  drive(car, 53.55, 9.95);
  await expect.poll(readMarks).toHaveLength(1);
  $('.leaflet-marker-icon').trigger('click').trigger('click');
  await expect
    .poll(readInfos)
    .toEqual([expect.stringMatching(/^Silver estateAddress: .+, HamburgCoords: 53º 33' 0" N, 9º 57' 0" E$/)]);
  drive(car, 53.5, 9.95);
  await expect.poll(readInfos).toEqual([expect.stringContaining('53º 30')]);
  const mark = $('.leaflet-marker-icon')[0]!;
  expect(mark.ariaExpanded).toBe('true');
  $('.leaflet-popup-close-button')[0]!.click();
  expect([readInfos(), mark.ariaExpanded, document.activeElement]).toEqual([[], 'false', mark]);
});

test.each([
  { isBlocked: false, hasRoutes: true, buttons: ['watchTrackerButton', 'menuRouteButton'] },
  { isBlocked: true, hasRoutes: true, buttons: ['menuRouteButton'] },
  { isBlocked: true, hasRoutes: false, buttons: [] },
])('blocked: $isBlocked, routes: $hasRoutes', async ({ isBlocked, hasRoutes, buttons }) => {
  car.setMonitoringBlocked(isBlocked);
  car.setRouteEnabled(hasRoutes);
  await open('mapPage');
  const ids = ['watchTrackerButton', 'menuRouteButton', 'removeRouteButton'];
  await expect.poll(() => ids.filter(isShown)).toEqual(buttons);
  expect(car.getMonitoringEnabled()).toBe(!isBlocked);
  await open('optionsPage');
  car.setMonitoringBlocked(false);
  car.setRouteEnabled(true);
});

test('who chooses another vehicle on the map sees that one, with its live line', async () => {
  await open('mapPage');
  await tapOn('watchRouteButton');
  expect([car.getWatch(), van.getWatch()]).toEqual([true, false]);
  running.app.setTracker(van);
  expect([car.getWatch(), van.getWatch()]).toEqual([false, true]);
  expect([car.getMonitoringEnabled(), van.getMonitoringEnabled()]).toEqual([false, true]);
  drive(van, 53.5, 10);
  await expect.poll(readMarks).toContain('Delivery van 2');
  expect(readMarks()).not.toContain('Silver estate');
  await open('optionsPage');
  expect([van.getWatch(), readPressed()]).toEqual([false, []]);
});

test('a vehicle that is chosen twice at once stands on the map once', async () => {
  await open('mapPage');
  for (const tracker of [van, car, van]) running.app.setTracker(tracker);
  await expect.poll(readMarks).toEqual(['Delivery van 2']);
  await settle();
  expect(readMarks()).toEqual(['Delivery van 2']);
});

test('the phone is followed; one that may not tell its place is told of once a try', async () => {
  const { geolocation } = navigator;
  const alert = vi.spyOn(running.uiManager, 'alert');
  const refuse = (_: PositionCallback, fail?: PositionErrorCallback | null) =>
    void setTimeout(() => fail!({ code: 1 } as GeolocationPositionError));
  const ask = vi.spyOn(geolocation, 'getCurrentPosition').mockImplementation(refuse);
  const watch = vi.spyOn(geolocation, 'watchPosition').mockImplementation((success, fail) => {
    refuse(success, fail);
    return 1;
  });
  await open('mapPage');
  for (const count of [1, 2]) {
    await tapOn('watchSelfButton');
    await expect.poll(() => alert.mock.calls.length).toBe(count);
    expect(readPressed()).toEqual([]);
  }
  ask.mockReturnValue();
  watch.mockImplementation((success) => {
    const coords = { latitude: 53.6, longitude: 10.1, accuracy: 5 };
    setTimeout(() => success({ coords, timestamp: 0 } as GeolocationPosition));
    return 1;
  });
  await tapOn('watchSelfButton');
  await expect.poll(readCenter).toEqual(['53.600', '10.100']);
  expect(alert).toHaveBeenCalledTimes(2);
  const clear = vi.spyOn(geolocation, 'clearWatch');
  await open('optionsPage');
  expect(clear).toHaveBeenCalledWith(1);
});

const createEvent = (name: string) => {
  const event = new EventLog();
  event.loadFromData({ name, time: 1_700_000_000, longitude: '9.95', latitude: '53.55' });
  event.setTypeIcons(Images.get('EventTypeDefault')!);
  return event;
};

test('an event shows its name and address, and a way back', async () => {
  page.showEventLog(createEvent('<b>Door</b> open'));
  await open('mapPage');
  const readButtons = () => ['backButton', 'mainMenuButton'].filter(isShown);
  await expect.poll(readButtons).toEqual(['backButton']);
  await expect.poll(readCenter).toEqual(['53.550', '9.950']);
  expect(readPressed()).toEqual([]);
  await expect
    .poll(readInfos)
    .toEqual([expect.stringMatching(/^<b>Door<\/b> open\. .+Address: .+, Hamburg$/)]);
  await open('optionsPage');
  await open('mapPage');
  await expect.poll(readButtons).toEqual(['mainMenuButton']);
  expect(readInfos()).toEqual([]);
});

test('who asks for the live line before the map is up to date gets it as well', async () => {
  await open('mapPage');
  await open('optionsPage');
  const tapAtOnce = () => tapControl(page.ui('watchRouteButton', true)!);
  running.container.addCBPageChange(tapAtOnce);
  await open('mapPage');
  running.container.removeCBPageChange(tapAtOnce);
  await expect.poll(() => car.getWatch()).toBe(true);
  expect(readPressed()).toContain('watchRouteButton');
  await open('optionsPage');
});

const lockAndUnlock = async () => {
  running.uiManager.showPin();
  await isOpen('pinPage');
  running.app.getPinManager().validate('1234');
  await open('mapPage');
};

test('the live line, and who looked elsewhere, are as they were after the lock, but not at the next visit', async () => {
  await open('mapPage');
  await tapOn('watchRouteButton');
  await lockAndUnlock();
  await expect.poll(readPressed).toEqual(['watchTrackerButton', 'watchRouteButton']);
  expect(car.getWatch()).toBe(true);
  await tapOn('watchTrackerButton');
  await lockAndUnlock();
  await expect.poll(readPressed).toEqual(['watchRouteButton']);
  await open('optionsPage');
  await open('mapPage');
  await expect.poll(readPressed).toEqual(['watchTrackerButton']);
});

test('who follows the vehicle from an event or a past route still does after the lock', async () => {
  const route = running.app.getHistoryRouteManager().createRoute(car);
  const watchRoute = vi.spyOn(getMap(), 'watchRoute');
  drive(car, 53.4, 10);
  for (const show of [() => page.showEventLog(createEvent('Door open')), () => page.showRoute(route)]) {
    show();
    await open('mapPage');
    await tapOn('watchRouteButton');
    // Nobody is followed yet, so the whole line comes into view.
    expect(watchRoute).toHaveBeenLastCalledWith(expect.anything(), true);
    await tapOn('watchTrackerButton');
    await lockAndUnlock();
    await expect.poll(readPressed).toEqual(['watchTrackerButton', 'watchRouteButton']);
    await settle();
    expect(readCenter()).toEqual(['53.400', '10.000']);
    await open('optionsPage');
  }
});

test('what was looked at is there again after the lock, and not at the next visit', async () => {
  const route = running.app.getHistoryRouteManager().createRoute(car);
  const isThere = () => [isShown('backButton'), isShown('removeRouteButton')];
  for (const [show, buttons] of [
    [() => page.showEventLog(createEvent('Door open')), [true, false]],
    [() => page.showRoute(route), [false, true]],
  ] as const) {
    show();
    await open('mapPage');
    await expect.poll(isThere).toEqual(buttons);
    await lockAndUnlock();
    await expect.poll(isThere).toEqual(buttons);
    await open('optionsPage');
    await open('mapPage');
    await expect.poll(isThere).toEqual([false, false]);
    await open('optionsPage');
  }
});

test('an address that comes after the page was left opens nothing', async () => {
  const event = createEvent('Door open');
  const address = new Deferred<[IGeocoderResult]>();
  vi.spyOn(event, 'getAddress').mockReturnValue(address);
  page.showEventLog(event);
  await open('mapPage');
  await open('optionsPage');
  address.reject();
  expect(readInfos()).toEqual([]);
});

test('the buttons are explained for ten seconds', async () => {
  await open('mapPage');
  await expect.poll(readPressed).toEqual(['watchTrackerButton']);
  const readHints = () =>
    $('[data-description-label]')
      .get()
      .filter((hint) => hint.checkVisibility())
      .map((hint) => hint.textContent);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  tapControl(page.ui('descriptionButton')!);
  vi.advanceTimersByTime(1000);
  expect(readHints()).toEqual(['Vehicle position', 'Your position', 'Route menu', 'Search']);
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  expect([readHints(), readPressed()]).toEqual([[], ['watchTrackerButton']]);
});

test('in a language of many words, no hint covers the one beside it', async () => {
  await open('mapPage');
  await tapOn('descriptionButton');
  onTestFinished(() => tapOn('descriptionButton'));
  const texts = {
    '#watchTrackerButton + span': 'Follow the vehicle',
    '#openButton + span': 'Find an address or object',
  };
  const [hint, searchHint] = Object.entries(texts).map(([selector, text]) => {
    const $hint = $(`#mapPage ${selector}`);
    const ownText = $hint.text();
    onTestFinished(() => void $hint.text(ownText));
    return $hint.text(text)[0]!.getBoundingClientRect();
  });
  expect(searchHint!.left).toBeGreaterThan(hint!.right);
});
