import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { MileageManager } from '#core/scoring/MileageManager';
import { ScoreStatReportManager } from '#core/scoring/report/ScoreStatReportManager';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { ScoreDetailsEditor } from './ScoreDetailsEditor';
import { ScoreManager } from './ScoreManager';

let account: Account;
let van: ITracker;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  // It is parked, so that no trip joins while a test runs.
  van = account.trackerManager.getTrackers().toArray()[1]!;
  account.selected.tracker = van;
});

const answerNext = (path: string, body: object) =>
  commands.breakNext(account.service, path, { body: JSON.stringify(body) });
const readLast = async (path: string) => (await commands.readRequests(account.service, path)).at(-1)!.fields;

test('a vehicle has its score with the latest trips, and the older ones page by page', async () => {
  const manager = new ScoreManager();
  await manager.load(van);
  const score = manager.getScore(van.getImei())!;
  expect([score.getImei(), score.getDetails().getLength()]).toEqual([van.getImei(), 5]);
  expect(score.getTotalScore()).toBeGreaterThan(0);
  await score.loadDetails();
  const trips = [...score.getDetails().toArray()];
  expect(trips).toHaveLength(10);
  const [trip] = trips;
  expect(score.getDayDetails(trip!.getTimeStart())!.mileage).toBeGreaterThanOrEqual(trip!.getMileage());

  const editor = new ScoreDetailsEditor({ trip: trip!, tracker: van, user: account.user });
  editor.setName('To the fair');
  await editor.save();
  await score.loadDetails(5, undefined, undefined, true);
  expect(score.getDetails().toArray()[0]!.getName()).toBe('To the fair');
  // It is a trip of the van, whatever vehicle is selected.
  account.selected.tracker = account.trackerManager.getTrackers().toArray()[0]!;
  await manager.deleteTrip(score.getDetails().toArray()[0]!);
  account.selected.tracker = van;
  expect(
    score
      .getDetails()
      .toArray()
      .map((one) => one.getTripId()),
  ).not.toContain(trip!.getTripId());

  await score.loadDetails(5, trips[9]!.getTimeStart());
  const { limit, time_start, time_end } = await readLast('vehicle_trips.json');
  expect([limit, time_start, time_end]).toEqual(['10000', `${+trips[9]!.getTimeStart() / 1000}`, undefined]);
});

test('a trip counts what happened by the names of the events', async () => {
  const score = new ScoreManager().getOrCreateScore(van);
  const happen = (event: string, time: number) => ({ event, time, lat: 1, lon: 2 });
  await answerNext('vehicle_trips.json', {
    trips: {
      id: 7,
      time_start: 1_500_000_000,
      time_end: 1_500_003_600,
      mileage: 12.5,
      duration: 60,
      scoring: { acc_score: 80, scoring_events: { acc2: 3, acc1: 1, speed_mileage3: 2, drg: 4 } },
      trip_events: [happen('drg', 9), happen('acc2', 5), happen('acc1', 5)],
    },
  });
  await score.loadDetails(5);
  const trip = score.getDetails().getItem('1500000000000_1500003600000')!;
  expect([trip.getMileage(), trip.getDuration(), trip.getAccScore()]).toEqual([12.5, 3600, 80]);
  expect([trip.getAccScoreCount(), trip.getAccMaxLevel()]).toEqual([4, 2]);
  expect([trip.getSpeedScoreCount(), trip.getMileageScoreCount(), trip.getMileageMaxLevel()]).toEqual([
    2, 2, 3,
  ]);
  expect([trip.getDrgScoreCount(), trip.getDrgMaxLevel()]).toEqual([4, 0]);
  const events = trip.getTripEvents().toArray();
  expect(events.map((event) => [event.getType(), event.getShift()])).toEqual([
    ['acc2', 0],
    ['acc1', 1],
    ['drg', 0],
  ]);
});

test('two weeks stand side by side, in rounded kilometres', async () => {
  const manager = new ScoreStatReportManager();
  await answerNext('weeks.json', {
    current_week: { business_mileage: 5678, private_mileage: 12_345, holiday_mileage: 123_456, idling: 1234 },
  });
  const report = await manager.load(van);
  expect([report.getCurBusinessMileage(), report.getCurPrivateMileage()]).toEqual([5.68, 12.3]);
  expect([report.getCurHolidayMileage(), report.getCurIdling(), report.getPrevIdling()]).toEqual([
    123, 1234, 0,
  ]);
  expect(await readLast('weeks.json')).toMatchObject({ limit: '', offset: '', imei: van.getImei() });
  await manager.load(van, true);
  expect(await commands.readRequests(account.service, 'weeks.json')).toHaveLength(1);
  await manager.load(van);
  expect(report.getPrevBusinessMileage()).toBeGreaterThan(0);
});

test('each day and month of a time has its distance, also when the vehicle stood', async () => {
  const manager = new MileageManager();
  const [from, to] = [new Date(2026, 9, 24, 15, 30), new Date(2026, 9, 26, 9)];
  await answerNext('mileage_grouped.json', { info: { mileage: { '25.10.2026': 12, '05.3.2016': 7 } } });
  const zone = vi.spyOn(Date.prototype, 'getTimezoneOffset').mockImplementation(function (this: Date) {
    return this.getMonth() === 9 ? -120 : -60;
  });
  const days = await manager.loadMileageGroupedByDay(from, to);
  zone.mockRestore();
  expect(days.map(({ from: day, mileage }) => [day.getTime(), mileage])).toEqual([
    [+new Date(2016, 2, 5), 7],
    [+new Date(2026, 9, 24), 0],
    [+new Date(2026, 9, 25), 12],
    [+new Date(2026, 9, 26), 0],
  ]);
  const { time_start, timezone_offset } = await readLast('mileage_grouped.json');
  expect([time_start, timezone_offset]).toEqual([`${+new Date(2026, 9, 24) / 1000}`, '120']);

  const [september, october] = await manager.loadMileageGroupedByMonth(new Date(2026, 8, 17), to);
  expect(september!.from).toEqual(new Date(2026, 8, 1));
  const whole = await manager.loadMileage(new Date(2026, 9, 1), new Date(2026, 10, 1));
  expect(october!.mileage).toBeCloseTo(whole.mileage, -1);
  // The service's vehicles stand at weekends, and their drives are known for half a year.
  const monday = new Date();
  monday.setDate(monday.getDate() - 7 - ((monday.getDay() + 6) % 7));
  const [day] = await manager.loadMileageGroupedByDay(monday, monday);
  expect((await manager.loadMileagePerDay(monday)).mileage).toBeCloseTo(day!.mileage, 0);
  expect(day!.mileage).toBeGreaterThan(0);
});
