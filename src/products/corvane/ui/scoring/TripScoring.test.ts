import { afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Deferred } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { Page } from '#core/ui/common/Page';
import type { Scroll } from '#core/ui/common/Scroll';
import {
  isOpen,
  open,
  readDialog,
  rest,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const TRIPS = 'contracttrips.aspx';
const NOON = Date.UTC(2027, 0, 1, 12) / 1000 + new Date(2027, 0, 1).getTimezoneOffset() * 60;

/** A vehicle that stands, so that no trip joins while a test runs. */
const PARKED = 2;
const OTHER = 0;

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    tripScoringPage: 'TripScoring',
    tripScoringDetailsPage: 'Page',
  });
  await signIn('anna.berg');
  selectTracker(PARKED);
});
afterEach(async () => {
  await commands.repair(running.service);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

/** Opens the page anew, with these answers in place of the service's own. */
const visit = async (replies: Record<string, object> = {}) => {
  await open('mainMenuPage');
  for (const [path, reply] of Object.entries(replies))
    await commands.breakNext(running.service, path, { body: JSON.stringify(reply) });
  await open('tripScoringPage');
};

const find = (selector: string) => document.querySelector<HTMLElement>(`#tripScoringPage ${selector}`)!;
const rows = () => [...document.querySelectorAll<HTMLElement>('#tripScoringPage #rows > *')];
const countRows = () => rows().length;
const countLoads = async () => (await commands.readRequests(running.service, TRIPS)).length;
/** What can be seen in an element, part by part. */
const read = (element: Element): string[] =>
  [...element.children]
    .filter((part) => part.checkVisibility())
    .flatMap((part) => (part.children.length ? read(part) : [part.textContent.trim()]))
    .filter(Boolean);

const scrollToEnd = () => {
  const scroll = (running.container.getActivePage() as Page).ui<Scroll>('scroll')!;
  scroll.scrollTo(0, scroll.getMaxScrollY());
  scroll.get$Dom().trigger('scroll');
};

/** At the end of a list that is still loading, nothing more is asked for. */
const scrollUntil = (count: number) =>
  expect
    .poll(() => {
      if (countRows() < count) scrollToEnd();
      return countRows();
    })
    .toBe(count);

const writeTrip = (index: number, fields: object = {}) => ({
  id: index,
  trip_id: index,
  time_start: NOON - 3600 * index - 600,
  time_end: NOON - 3600 * index,
  position_start: { lat: 53.5, lon: 10 },
  position_end: { lat: 53.6, lon: 10, address: { fulladdress: `Street ${index}` } },
  trip_type: '1',
  ...fields,
});

test('a trip tells when and where it ended, its figures, and what happened', async () => {
  const happen = (trip_event: string, level: number, time = 0) => ({
    trip_event,
    level,
    time,
    lat: 1,
    lon: 1,
  });
  const trips = [
    writeTrip(1, { mileage: 400, duration: 150, adj_score: 30 }),
    writeTrip(0, {
      mileage: 30_400,
      duration: 2700,
      adj_score: 71,
      comment: '<b>Fair</b>',
      trip_type: '0',
      trip_events: [happen('Deceleration', 2), happen('Speed', 1), happen('OverSpeed', 3)],
    }),
    writeTrip(2, { mileage: 100, duration: 59, adj_score: 30.6000000000001 }),
    writeTrip(4, { time_start: undefined, time_end: undefined }),
    writeTrip(3, { mileage: 100, duration: 60 }),
  ];
  await visit({ [TRIPS]: { trips } });
  await expect.poll(countRows).toBe(5);
  const calm = ['Acceleration', 'Braking', 'Cornering', 'Speed', 'Distance'];
  expect(rows().map(read)).toEqual([
    // biome-ignore format: a line for each line of the row
    [
      '12:00 01/01/27', '71', 'Street 0', '<b>Fair</b>',
      '30.40 km', '45 m', '40.0 km/h', 'Business trip',
      'Acceleration', 'Braking', '1', 'Cornering', 'Speed', '2', 'Distance',
    ],
    ['11:00 01/01/27', '30', 'Street 1', '0.40 km', '2 m', '10.0 km/h', ...calm],
    ['10:00 01/01/27', '31', 'Street 2', '0.10 km', '59 s', ...calm],
    ['09:00 01/01/27', 'Street 3', '0.10 km', '1 m', '6.0 km/h', ...calm],
    ['Street 4', '0.00 km', ...calm],
  ]);
  const colours = [...document.querySelectorAll('#tripScoreLabel')].map((pill) =>
    pill.getAttribute('data-color'),
  );
  expect(colours).toEqual(['green', 'red', 'yellow', null, null]);
  const plates = [...find('.halvern-Plates').querySelectorAll('[data-color]')];
  const levels = plates.map((plate) => plate.getAttribute('data-color'));
  expect(levels).toEqual(['0', '2', '0', '3', '0']);
});

test.each([
  [
    { score: 81.7, trips: 61, mileage: 1_284_000 },
    [40, 39],
    ['82', '1284.00 km', '61', 'Better than last month'],
    'green',
  ],
  [
    { score: 30, trips: 1, mileage: 0 },
    [40, 40],
    ['30', '0.00 km', '1', 'Not better than last month'],
    'red',
  ],
  [{ score: 0, trips: 0, mileage: 0 }, [40], ['0', '0.00 km', '0'], 'default'],
  [{ score: '0', trips: '3', mileage: '1000' }, [], ['0', '1.00 km', '3'], 'default'],
])('the figures %o with the months %o', async (figures, months, shown, colour) => {
  await visit({
    'ContractStatistics.aspx': { contractStatistics: figures },
    'ContractStatPeriods.aspx': { periods: months.map((score, id) => ({ id, time_start: 0, score })) },
  });
  const readFigures = () => [
    find('#totalScoring').textContent.trim(),
    find('#mileageValueLabel').textContent,
    find('#tripsCountValueLabel').textContent,
    ...(find('#dynamicsContainer').checkVisibility() ? [find('#dynamicsContainer').ariaLabel] : []),
  ];
  await expect.poll(readFigures).toEqual(shown);
  expect(find('#totalScoringContainer').dataset.color).toBe(colour);
});

test('older trips follow at the end, but not after a failure, until the list is loaded anew', async () => {
  await visit();
  await scrollUntil(10);
  await commands.breakNext(running.service, TRIPS, { status: 500 });
  scrollToEnd();
  await expect.poll(readDialog).toMatch(/^Connection error/);
  document.querySelector('dialog')!.close();
  const count = await countLoads();
  scrollToEnd();
  await rest();
  expect([countRows(), await countLoads()]).toEqual([10, count]);
  await screen.getByRole('button', { name: 'Update' }).click();
  await expect.poll(countRows).toBe(5);
  await scrollUntil(10);
});

test('who has left hears no more of a score that can not be had', async () => {
  const { app } = running;
  const load = new Deferred<[], RequestFailure>();
  vi.spyOn(app.getScoreReportManager(), 'loadContractStatistics').mockReturnValueOnce(load);
  vi.spyOn(app.getScorePeriodReportManager(), 'load').mockReturnValueOnce(load as never);
  await visit();
  await open('mainMenuPage');
  load.reject(undefined, 'httpError');
  await rest();
  expect(readDialog()).toBeUndefined();
});

test('a window that grows is filled with older trips', async () => {
  await visit();
  await expect.poll(countRows).toBe(5);
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(1440, 900);
  await expect.poll(countRows).toBeGreaterThan(5);
});

test('after fifty trips no others follow', async () => {
  await visit({ [TRIPS]: { trips: Array.from({ length: 50 }, (_, index) => writeTrip(index)) } });
  await expect.poll(countRows).toBe(50);
  const count = await countLoads();
  scrollToEnd();
  await rest();
  expect(await countLoads()).toBe(count);
});

test('a tap on a trip opens its map or closes it, a tap on the map leads to the trip', async () => {
  const setScoringDetails = vi.fn();
  Object.assign(running.container.getPage('tripScoringDetailsPage')!, { setScoringDetails });
  // An open map leads to the end of the list, where more is asked for.
  const body = JSON.stringify({ trips: [writeTrip(0), writeTrip(1)] });
  await commands.breakEvery(running.service, TRIPS, { body });
  await visit();
  await expect.poll(countRows).toBe(2);
  const readMaps = () => rows().map((row) => row.querySelector('#map')!.checkVisibility());
  const [first, second] = ['Street 0', 'Street 1'].map((name) => screen.getByRole('button', { name }));
  await second!.click();
  await expect.poll(readMaps).toEqual([false, true]);
  await first!.click();
  await expect.poll(readMaps).toEqual([true, false]);
  await first!.click();
  await expect.poll(readMaps).toEqual([false, false]);
  await second!.click();
  await expect.poll(() => find('.halvern-Map-Letter')).toBeTruthy();
  await screen.getByRole('button', { name: 'Trips details' }).click();
  await isOpen('tripScoringDetailsPage');
  expect(setScoringDetails.mock.calls.map(([trip]) => trip.getTripId())).toEqual([1]);
});

test('who comes back from a trip finds the list where he left it, and at the next visit its top', async () => {
  await visit();
  await scrollUntil(10);
  const readPlace = () => [countRows(), find('#scroll').scrollTop];
  find('#scroll').scrollTop = 300;
  await open('tripScoringDetailsPage');
  await open('tripScoringPage');
  await expect.poll(readPlace).toEqual([10, 300]);
  await rest();
  expect(readPlace()).toEqual([10, 300]);
  await scrollUntil(15);
  await commands.breakNext(running.service, TRIPS, 'late');
  await visit();
  expect(readPlace()).toEqual([15, 0]);
  await commands.repair(running.service);
  await expect.poll(readPlace).toEqual([5, 0]);
});

test('an open trip stays open when the list is loaded anew', async () => {
  await visit({ [TRIPS]: { trips: [writeTrip(1)] } });
  await screen.getByRole('button', { name: 'Street 1' }).click();
  await expect.poll(() => find('#map').checkVisibility()).toBe(true);
  const body = JSON.stringify({ trips: [writeTrip(0), writeTrip(1)] });
  await commands.breakNext(running.service, TRIPS, { body });
  await screen.getByRole('button', { name: 'Update' }).click();
  await expect.poll(countRows).toBe(2);
  expect(rows().map((row) => row.querySelector('#map')!.checkVisibility())).toEqual([false, true]);
});

test('another vehicle takes the place of the one before it, figures and all', async () => {
  await visit();
  await expect.poll(countRows).toBe(5);
  await expect.poll(() => find('#tripsCountValueLabel').textContent).toBeTruthy();
  selectTracker(OTHER);
  expect([
    countRows(),
    find('#tripsCountValueLabel').textContent,
    find('#totalScoring').textContent.trim(),
  ]).toEqual([0, '', '']);
  await expect.poll(countRows).toBe(5);
  selectTracker(PARKED);
});
