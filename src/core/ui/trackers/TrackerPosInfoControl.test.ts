import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Strings } from '#core/resources/Strings';
import { RoutePoint } from '#core/routes/RoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import { appDomain } from '#core/system/appDomain';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import type { IPageContainer } from '#core/ui/common/IPageContainer';
import { build } from '#core/ui/common/page.fixture';
import '#core/resources/defaultStrings';
import '#core/resources/imageTable';
import '#core/resources/localeTables';
import '#core/ui/common/Label';
import { answered } from '#platform/answers.fixture';
import type { TrackerPosInfoControl } from './TrackerPosInfoControl';
import './TrackerPosInfoControl';
import trackerPosInfoControl from './trackerPosInfoControl.html?raw';

const { MOVEMENT, PARKING } = RoutePointState;
const ADDRESS = /^\D+, \d+, Hamburg$/;

let account: Account;
let car: ITracker;
let van: ITracker;
let panel: TrackerPosInfoControl;

beforeAll(async () => {
  appDomain.skins = { trackerPosInfoControl };
  account = await openAccount();
  await Strings.setLocale('en_US');
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
});
beforeEach(() => {
  [panel] = build('<div data-class="TrackerPosInfoControl" data-movement-visible="true"></div>');
  car.setMonitoringEnabled(true);
});
afterEach(() => car.setMonitoringEnabled(false));

const drive = (state: number, lat = 53.5489) =>
  car.setRoutePoint(
    Object.assign(new RoutePoint(), {
      state,
      lat,
      lng: 9.9872,
      speed: 54,
      gpsTime: new Date(2027, 0, 31, 8, 5, 9).getTime() / 1000,
    }),
  );

/** The text of each label that is seen. */
const read = (...ids: string[]) => {
  const elements = ids.map((id) => panel.jq(id)[0]);
  return elements.map((element) => (element.checkVisibility() ? element.textContent : ''));
};
const readNow = () => read('currentMovement', 'speedLabel', 'lastPosPointTimeLabel');
const readAddress = () => read('addressLabel')[0];

test('the panel follows its tracker on the road, into the car park and out of sight', async () => {
  panel.setTracker(car);
  expect(readNow()).toEqual(['No data', '', '']);
  drive(MOVEMENT);
  expect(readNow()).toEqual(['Moves', '54.0 km/h', '08:05:09 31/01/27']);
  await vi.waitFor(() => expect(readAddress()).toMatch(ADDRESS));
  drive(PARKING);
  await vi.waitFor(() => expect(readNow()).toEqual(['Parking', '', '08:05:09 31/01/27']));
  let isStaying = false;
  panel.findPageContainer = () => ({ isStaying: () => isStaying }) as unknown as IPageContainer;
  car.setMonitoringEnabled(false);
  expect(readNow()[0]).toBe('Parking');
  car.setMonitoringEnabled(true);
  isStaying = true;
  car.setMonitoringEnabled(false);
  expect([...readNow(), readAddress()]).toEqual(['Monitoring disabled', '', '', '']);
  car.setMonitoringEnabled(true);
  expect(readNow()[0]).toBe('Parking');
  car.setMonitoringBlocked(true);
  expect([...readNow(), readAddress()]).toEqual(['Monitoring blocked', '', '', '']);
  car.setMonitoringBlocked(false);
});

test('only the address of the latest place is shown, and none of another tracker', async () => {
  panel.setTracker(car);
  await commands.breakNext(account.service, 'geocoding/', { pause: 100 });
  drive(MOVEMENT, 50);
  drive(MOVEMENT, 53.56);
  await vi.waitFor(() => expect(readAddress()).toMatch(ADDRESS));
  await answered();
  expect(readAddress()).toMatch(ADDRESS);

  await commands.breakNext(account.service, 'geocoding/', { pause: 50 });
  drive(MOVEMENT, 53.57);
  panel.setTracker(van);
  await answered();
  expect([readNow()[0], readAddress()]).toEqual(['Monitoring disabled', '']);
  drive(PARKING);
  expect(readNow()[0]).toBe('Monitoring disabled');
});

test('a place without an address says so, as does one whose address is not to be had for a while', async () => {
  panel.setTracker(car);
  drive(PARKING, 50.1);
  await vi.waitFor(() => expect(readAddress()).toBe('Address not specified'));
  drive(PARKING, 53.55);
  await vi.waitFor(() => expect(readAddress()).toMatch(ADDRESS));
  await commands.breakNext(account.service, 'geocoding/', 'cut');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  drive(PARKING, 53.555);
  await vi.waitFor(() => expect(readAddress()).toBe('Address not specified'));
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(readAddress()).toMatch(ADDRESS));
});

test('an address that is not to be had is no more searched for when the page is left', async () => {
  const countSearches = async () => (await commands.readRequests(account.service, 'geocoding/')).length;
  panel.findPageContainer = () => ({ isStaying: () => false }) as unknown as IPageContainer;
  panel.setTracker(car);
  await commands.breakNext(account.service, 'geocoding/', 'cut');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  drive(PARKING, 53.5777);
  await vi.waitFor(() => expect(readAddress()).toBe('Address not specified'));
  const count = await countSearches();
  car.setMonitoringEnabled(false);
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
  await answered();
  expect([readNow()[0], await countSearches()]).toEqual(['Parking', count]);
});
