import $ from 'jquery';
import { beforeAll, beforeEach, expect, onTestFinished, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { RouteLoaderManager } from '#core/routes/RouteLoaderManager';
import { tapControl } from '#core/ui/common/page.fixture';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { DateTimePicker } from '#core/ui/pickers/DateTimePicker';
import {
  isOpen,
  open,
  readDialog,
  rest,
  selectTracker,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { IMap } from './Map';
import type { IRouteRequest } from './RouteRequest';

const HOUR = 3_600_000;
const YESTERDAY_AT_EIGHT = new Date(Date.now() - 24 * HOUR).setHours(8, 0, 0, 0);

// How far an order is gets asked for at once.
Object.assign(RouteLoaderManager, { ROUTE_LIST_UPDATE_INTERVAL_ACTIVE: 100 });

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    loginPage: 'Page',
    pinPage: 'Pin',
    mapPage: 'Map',
    routeRequestPage: 'RouteRequest',
  });
});

beforeEach(async () => {
  const { app, service } = running;
  await commands.repair(service);
  await signIn('anna.berg');
  selectTracker(1);
  app.getPinManager().validate('1234');
  await open('mapPage');
  await open('routeRequestPage');
});

const getPage = () => running.container.getPage<IRouteRequest>('routeRequestPage')!;
const getMap = () => running.container.getPage<IMap>('mapPage')!;
/** The route on the map, by its period. */
const readRoute = () => {
  const route = getMap().ui<GoogleMapControl>('map')!.getRouteView()?.getRoute();
  return route && [route.getStartInterval(), route.getEndInterval(), route.getPoints().length > 0];
};
const ROUTE = [YESTERDAY_AT_EIGHT, YESTERDAY_AT_EIGHT + 2 * HOUR, true];

const isWaiting = () => $('#routeRequestPage #spinner').is(':visible');

function ask(): void {
  getPage().ui<DateTimePicker>('fromDateTimePicker')!.setDate(YESTERDAY_AT_EIGHT, { trigger: true });
  tapControl(getPage().ui('nextButton')!);
}

async function order(): Promise<void> {
  ask();
  await expect.poll(isWaiting).toBe(true);
}

/** The service has prepared what was ordered, and the application has fetched it. */
async function finish(changes: object = {}): Promise<void> {
  const readOrders = async () => Object.keys((await commands.readWorld(running.service)).routeOrders);
  await expect.poll(readOrders).toHaveLength(1);
  const [id] = await readOrders();
  await commands.changeWorld(running.service, { routeOrders: { [id]: { placed: 0, ...changes } } });
  await expect.poll(readOrders).toHaveLength(0);
}

test.each([8, 13, 20])(
  '%i:00 stays in sight with the hour before it, also when the phone is turned',
  async (hour) => {
    const picker = getPage().ui<DateTimePicker>('fromDateTimePicker')!;
    // The page begins with the present hour, which may be any.
    for (const one of [0, hour]) picker.setDate(YESTERDAY_AT_EIGHT + (one - 8) * HOUR);
    const isSeen = () => {
      const row = document.querySelector('#timeList [aria-selected="true"]')!;
      return [row, row.previousElementSibling!].every((one) => {
        const { left, bottom } = one.getBoundingClientRect();
        return one.contains(document.elementFromPoint(left + 9, bottom - 9));
      });
    };
    await expect.poll(isSeen).toBe(true);
    onTestFinished(() => screen.viewport(390, 844));
    await screen.viewport(844, 390);
    await expect.poll(isSeen).toBe(true);
  },
);

test('a route of two hours is shown on the map, also when the lock covered the page meanwhile', async () => {
  await order();
  await finish();
  await isOpen('mapPage');
  await expect.poll(readRoute).toEqual(ROUTE);

  await open('routeRequestPage');
  await order();
  expect(readRoute()).toBeUndefined();
  running.uiManager.showPin();
  await isOpen('pinPage');
  await finish();
  await rest();
  await isOpen('pinPage');
  running.app.getPinManager().validate('1234');
  // It leads on as soon as it stands.
  running.container.setActivePageId('routeRequestPage');
  await isOpen('mapPage');
  await expect.poll(readRoute).toEqual(ROUTE);
});

test('a route without a single place is told of on the map', async () => {
  await order();
  const tomorrow = Math.round(Date.now() / 1000) + 86_400;
  await finish({ from: tomorrow, to: tomorrow + 1 });
  await expect.poll(readDialog).toBe('No data');
  expect(document.querySelector('dialog h2')!.textContent).toMatch(/^\d\d\/\d\d\/\d\d 08:00 - 10:00$/);
  document.querySelector<HTMLElement>('dialog button')!.click();
  await isOpen('mapPage');
});

test('who has left hears no more of his route', async () => {
  await order();
  await open('mapPage');
  await finish();
  await open('routeRequestPage');
  await rest();
  expect([running.container.getActivePageId(), isWaiting()]).toEqual(['routeRequestPage', false]);
});

test('a route that fails is told, and can be asked for again', async () => {
  await commands.breakNext(running.service, 'gr_get_route', { status: 500 });
  ask();
  await expect.poll(readDialog).toBe('Error while processing!');
  document.querySelector<HTMLElement>('dialog button')!.click();
  await settle();
  expect([isWaiting(), getPage().ui('nextButton')!.getDisabled()]).toEqual([false, false]);
});

test('an order that ends with the session is no failure', async () => {
  await order();
  running.app.changeUser({ createNewUser: false });
  await rest();
  expect([isWaiting(), readDialog()]).toEqual([false, undefined]);
});
