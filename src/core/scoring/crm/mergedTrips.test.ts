import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { ApplicationEvent } from '#core/application/IApplication';
import { appDomain } from '#core/system/appDomain';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { ScoreCrmScoringManager } from './ScoreCrmScoringManager';

const TRIPS = 'contracttrips.aspx';
const SCORES = 'vehicle_trips.json';

let account: Account;
let van: ITracker;
let manager: ScoreCrmScoringManager;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  // It is parked, so that no trip joins while a test runs.
  van = account.trackerManager.getTrackers().toArray()[1]!;
  account.selected.tracker = van;
  manager = new ScoreCrmScoringManager();
});

const answerNext = (path: string, body: object) =>
  commands.breakNext(account.service, path, { body: JSON.stringify(body) });
const readFields = async (path: string) =>
  (await commands.readRequests(account.service, path)).map(({ fields }) => fields);
const readIds = () =>
  manager
    .getOrCreateScore()
    .getDetails()
    .toArray()
    .map((trip) => trip.getTripId());

const START = 1_700_000_000;
const crmTrip = (id: number | string, more = {}) => ({
  id: START,
  trip_id: id,
  time_start: START,
  time_end: START + 600,
  mileage: 4000,
  contract_id: 70_002,
  position_start: { lon: 10, lat: 53, address: { city: 'Hamburg' } },
  position_end: { lon: 11, lat: 54 },
  ...more,
});
const scoredTrip = (id: number | string, scoring_events = {}) => ({
  id,
  time_start: START,
  time_end: START + 600,
  mileage: 4.2,
  duration: 10,
  start_point: { lon: 10.5, lat: 53.5 },
  end_point: { lon: 11, lat: 54 },
  scoring: { acc_score: 80, scoring_events },
});

test('the trips are those that both services know, page by page', async () => {
  const score = manager.getOrCreateScore();
  await score.loadCrmDetails(10, undefined, undefined, undefined, true);
  const first = readIds();
  await score.loadCrmDetails(10);
  const [crm, next] = await readFields(TRIPS);
  expect([crm!.offset, next!.offset, crm!.contractid]).toEqual(['0', '10', undefined]);
  expect((await readFields(SCORES))[0]).toMatchObject({ ext_crm_id: String(van.getProfileId()) });
  // The driver's trips with his other vehicles are left out.
  const trips = score.getDetails().toArray();
  expect(new Set(trips.map((trip) => trip.getImei()))).toEqual(new Set([van.getImei()]));
  expect([trips.length > first.length, new Set(readIds()).size]).toEqual([true, trips.length]);
  const [trip] = trips;
  expect([trip!.getStartCity(), trip!.getAccScore()! >= 0]).toEqual(['Hamburg', true]);
  const day = trips.filter((one) => one.getDateOfTrip() === trip!.getDateOfTrip());
  const distance = day.reduce((sum, one) => sum + one.getMileage(), 0);
  expect(score.getDayDetails(trip!.getTimeStart())!.mileage).toBeCloseTo(distance);
});

test('a trip is filled from both, and the scoring service is right where both tell the same', async () => {
  const score = manager.getOrCreateScore();
  await answerNext(TRIPS, { trips: [crmTrip('7'), crmTrip(8)] });
  await answerNext(SCORES, { trips: [scoredTrip(7, { acc3: 2 }), scoredTrip(9)] });
  await score.loadCrmDetails(5);
  expect(readIds()).toEqual([7]);
  const [trip] = score.getDetails().toArray();
  expect([trip!.getMileage(), trip!.getDuration(), trip!.getStartPoint().lat]).toEqual([4.2, 600, 53.5]);
  expect([trip!.getStartCity(), trip!.getContractId()]).toEqual(['Hamburg', 70_002]);

  await answerNext(TRIPS, { trips: [crmTrip(7)] });
  await answerNext(SCORES, { trips: [scoredTrip(7, { acc1: 5 })] });
  await score.loadCrmDetails(5);
  expect((await readFields(TRIPS))[1]!.offset).toBe('2');
  expect(score.getDetails().toArray()).toEqual([trip]);
  expect([trip!.getAccScoreCount(), trip!.getAccScoreMaxLevel()]).toEqual([5, 3]);

  await commands.breakNext(account.service, SCORES, { status: 500 });
  await readFailure(score.loadCrmDetails(5, undefined, undefined, undefined, true));
  expect(readIds()).toEqual([7]);
  await answerNext(TRIPS, { trips: [] });
  await score.loadCrmDetails(5, undefined, undefined, undefined, true);
  expect(readIds()).toEqual([]);
});

test('the pages go on behind what came with the score, and skip no trip', async () => {
  const score = manager.getOrCreateScore();
  await manager.load(van);
  expect([score.getTotalScore()! > 0, readIds().length]).toEqual([true, 5]);
  await score.loadCrmDetails(3);
  await score.loadCrmDetails(30);
  const ids = readIds();
  await score.loadCrmDetails(33, undefined, undefined, undefined, true);
  expect([ids, ids.length > 5]).toEqual([readIds(), true]);
});

test('a trip loads its report, changes its type, and can be hidden', async () => {
  const score = manager.getOrCreateScore();
  await manager.load(van);
  await score.loadCrmDetails(30, undefined, undefined, undefined, true);
  const trips = [...score.getDetails().toArray()];
  const trip = trips.slice(1).find((one) => one.getTripEvents().getLength())!;
  const events = trip.getTripEvents().getLength();
  const braked = trip.getDrgScoreCount();
  await trip.getTripReport();
  expect([trip.getTripEvents().getLength(), trip.getDrgScoreCount()]).toEqual([events, braked]);

  const type = trip.getTripType() ? 0 : 1;
  await trip.updateTripType(type);
  await manager.deleteTrip(trips[0]!);
  await score.loadCrmDetails(30, undefined, undefined, undefined, true);
  expect(readIds()).not.toContain(trips[0]!.getTripId());
  expect(score.getDetails().getItem(trip.getTripId())!.getTripType()).toBe(type);

  appDomain.app.trigger(ApplicationEvent.TRACKER_CHANGED, null);
  expect([readIds(), score.getTotalScore()]).toEqual([[], 0]);
});

test('a time or a period is asked for as each service knows it', async () => {
  const score = manager.getOrCreateScore();
  const from = new Date(2026, 11, 1);
  await score.loadCrmDetails(5, from, undefined, 1, true);
  await score.loadCrmDetails(5, undefined, undefined, undefined, true, 12);
  await score.loadCrmScoringDetails(5, from);
  const [time, period, alone] = await readFields(TRIPS);
  expect(time).toMatchObject({ limit: '1000', datestart: `${+from / 1000}`, trip_flags: '1' });
  expect(period).toMatchObject({ limit: '100', periodid: '12' });
  expect([period!.datestart, alone!.limit, alone!.locale]).toEqual([undefined, '10000', undefined]);
  const [timeScores, periodScores] = await readFields(SCORES);
  expect([timeScores!.time_start, timeScores!.offset]).toEqual([`${+from / 1000}`, undefined]);
  expect([periodScores!.limit, periodScores!.offset]).toEqual(['1000', '0']);
});
