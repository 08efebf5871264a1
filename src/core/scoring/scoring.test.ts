import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { ApplicationEvent } from '#core/application/IApplication';
import { HistoryRouteManager } from '#core/routes/HistoryRouteManager';
import { appDomain } from '#core/system/appDomain';
import { System } from '#core/system/System';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { ScoreCrmManager } from './crm/ScoreCrmManager';
import type { ScoreDetailsCrm } from './crm/ScoreDetailsCrm';
import { ScorePeriodReportCrmManager } from './crm/ScorePeriodReportCrmManager';
import { ScoreReportCrmManager } from './report/ScoreReportCrmManager';
import { ScoreDetailsEditorCrm } from './trips/ScoreDetailsEditorCrm';

let account: Account;
let scores: ScoreCrmManager;
let reports: ScoreReportCrmManager;
let periods: ScorePeriodReportCrmManager;
let car: ITracker;
let van: ITracker;

function select(tracker: ITracker): void {
  account.selected.tracker = tracker;
  appDomain.app.trigger(ApplicationEvent.TRACKER_CHANGED, tracker);
}

beforeEach(async () => {
  account = await openAccount();
  scores = new ScoreCrmManager();
  reports = new ScoreReportCrmManager();
  periods = new ScorePeriodReportCrmManager();
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
  // It is parked, so that no trip joins while a test runs.
  select(van);
});
afterEach(() => void vi.useRealTimers());

const getTrips = (): readonly ScoreDetailsCrm[] => scores.getOrCreateScore().getDetails().toArray();

const sum = (trips: readonly ScoreDetailsCrm[], figure: (trip: ScoreDetailsCrm) => number | undefined) =>
  trips.reduce((total, trip) => total + (figure(trip) ?? 0), 0);

const edit = (trip: ScoreDetailsCrm) =>
  new ScoreDetailsEditorCrm({ trip, tracker: van, user: appDomain.app.getUser() });

test('trips come page by page, the newest first, with the sums of their days and months', async () => {
  const score = scores.getOrCreateScore();
  for (const _ of Array(3)) await score.loadDetails(5);
  const trips = getTrips();
  expect(trips).toHaveLength(15);
  const starts = trips.map((trip) => trip.getTimeStart().getTime());
  expect(starts).toEqual([...starts].sort((a, b) => b - a));

  const date = trips[6].getTimeStart();
  const ofDay = trips.filter((trip) => trip.getTimeStart().toDateString() === date.toDateString());
  expect(score.getDayDetails(date)).toEqual({
    date: new Date(date.getFullYear(), date.getMonth(), date.getDate()),
    mileage: expect.closeTo(sum(ofDay, (trip) => trip.getMileage())),
    duration: sum(ofDay, (trip) => trip.getDuration()),
  });
  expect(trips.map((trip) => Boolean(trip.getDateFlags()! & 0x04)).lastIndexOf(true)).toBeGreaterThan(0);

  await score.loadDetails(5, undefined, undefined, true);
  expect(getTrips()).toHaveLength(5);
});

test('a phone whose clock is slow shows the latest trip, too', async () => {
  const score = scores.getOrCreateScore();
  const findNewest = async () => {
    await score.loadDetails(5, undefined, undefined, true);
    return getTrips()[0].getTimeEnd().getTime();
  };
  const newest = await findNewest();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(newest - 3_600_000);
  const onSlowPhone = await findNewest();
  clock.mockRestore();
  expect(onSlowPhone).toBe(newest);
});

test('older trips that come after the list was begun anew leave no gap', async () => {
  const score = scores.getOrCreateScore();
  await score.loadDetails(5);
  await score.loadDetails(5);
  const newest = getTrips()
    .slice(0, 5)
    .map((trip) => trip.getId());
  await commands.breakNext(account.service, 'contracttrips.aspx', 'late');
  const late = score.loadDetails(5);
  await score.loadDetails(5, undefined, undefined, true);
  await commands.repair(account.service);
  expect(await readFailure(late)).toEqual([-1, 'cancelled']);
  expect(getTrips().map((trip) => trip.getId())).toEqual(newest);
});

test('a page is asked for as the service expects it', async () => {
  System.setServerTime(new Date(2027, 7, 31, 15, 30).getTime());
  const score = scores.getOrCreateScore();
  await score.loadDetails(5);
  await score.loadDetails(5, new Date(2027, 6, 1));
  const [page, period] = await commands.readRequests(account.service, 'contracttrips.aspx');
  expect(page.fields).toEqual({
    sessionid: account.user.getSessionId(),
    trip_data_flags: '2',
    offset: '0',
    locale: 'en_US',
    contractid: String(van.getProfileId()),
    o: 'json',
    limit: '5',
    datestart: String(new Date(2027, 2, 3).getTime() / 1000),
    dateend: String(new Date(2027, 7, 31, 15, 30).getTime() / 1000),
  });
  expect(period.fields).toMatchObject({
    limit: '10000',
    datestart: String(new Date(2027, 6, 1).getTime() / 1000),
  });
});

test('a hidden trip leaves the list and the sums, and does not come back', async () => {
  const score = scores.getOrCreateScore();
  await score.loadDetails(5);
  const [newest, next] = getTrips();
  const date = newest.getTimeStart();
  const before = score.getMonthDetails(date)!.mileage;
  await commands.breakNext(account.service, 'TripUpdate.aspx', { status: 500 });
  expect(await readFailure(scores.deleteTrip(newest))).toEqual(['httpError', 500, 'Internal Server Error']);
  expect(getTrips()).toHaveLength(5);

  await scores.deleteTrip(newest);
  const after = score.getMonthDetails(date)?.mileage ?? 0;
  expect(after).toBeCloseTo(before - newest.getMileage());
  await score.loadDetails(5, undefined, undefined, true);
  expect(getTrips()[0].getId()).toBe(next.getId());
});

test('with another vehicle everything starts anew, and late answers come to nothing', async () => {
  const score = scores.getOrCreateScore();
  await Promise.all([score.loadDetails(5), reports.loadContractStatistics(), periods.load()]);
  const [date] = getTrips().map((trip) => trip.getTimeStart());
  const late = [score.loadDetails(5), reports.load(), periods.load(2, 'WeekCalendar')].map(readFailure);
  select(car);
  expect([getTrips().length, score.getDayDetails(date)]).toEqual([0, undefined]);
  expect([reports.getScoreReport(), periods.getScorePeriodReport('Driver')]).toEqual([undefined, undefined]);
  for (const failure of late) expect(await failure).toEqual([-1, 'cancelled']);
  expect([getTrips().length, reports.getScoreReport()]).toEqual([0, undefined]);
});

test('a name and a type reach the trip once the service has them', async () => {
  await scores.getOrCreateScore().loadDetails(5);
  const [trip] = getTrips();
  const type = trip.getTripType();
  await edit(trip).updateTrip();
  expect(await commands.readRequests(account.service, 'TripUpdate.aspx')).toEqual([]);

  const editor = edit(trip);
  editor.setName('To the <harbour>');
  editor.setTripType(!type);
  await commands.breakNext(account.service, 'TripUpdate.aspx', { status: 500 });
  await readFailure(editor.updateTrip());
  expect([trip.getComment(), trip.getTripType()]).toEqual(['', type]);
  await editor.updateTrip();
  expect([trip.getComment(), trip.getTripType()]).toEqual(['To the <harbour>', 1 - type]);

  await trip.updateTripType(type);
  await scores.getOrCreateScore().loadDetails(1, undefined, undefined, true);
  const [again] = getTrips();
  expect([again.getComment(), again.getTripType()]).toEqual(['To the <harbour>', type]);
  const older = edit(again);
  older.setTripType(!type);
  await older.save();
  await scores.getOrCreateScore().loadDetails(1, undefined, undefined, true);
  expect(getTrips()[0].getTripType()).toBe(1 - type);
});

test('the way of a trip is loaded once, from its beginning to its end', async () => {
  await scores.getOrCreateScore().loadDetails(1);
  const [trip] = getTrips();
  await commands.breakNext(account.service, 'TripReport.aspx', { body: '{"trip":{}}' });
  expect(await readFailure(trip.getTripReport())).toEqual(['exception', 'Error', expect.any(String)]);
  await Promise.all([trip.getTripReport(), trip.getTripReport()]);
  expect(await commands.readRequests(account.service, 'TripReport.aspx')).toHaveLength(2);
  const points = trip.getRoute().getPoints();
  expect(points[0].gpsTime * 1000 - trip.getTimeStart().getTime()).toBeLessThan(5000);
  expect(points.at(-1)!.lat).toBeCloseTo(trip.getEndPoint().lat!, 2);
});

test('a way of one place, which stands alone, is a way too', async () => {
  await scores.getOrCreateScore().loadDetails(1);
  const [trip] = getTrips();
  const positions = { gps_time: 1_700_000_000, lat: 53, lon: 10 };
  await commands.breakNext(account.service, 'TripReport.aspx', {
    body: JSON.stringify({ trip: { route: { positions } } }),
  });
  await trip.getTripReport();
  expect(trip.getRoute().getPoints()).toHaveLength(1);
});

test('its way with the stops is ordered once, for the time of the trip', async () => {
  const manager = new HistoryRouteManager();
  manager.setParams(account);
  Object.assign(appDomain.app, { getHistoryRouteManager: () => manager });
  await scores.getOrCreateScore().loadDetails(1);
  const [trip] = getTrips();
  expect(trip.loadRoute()).toBe(trip.loadRoute());
  const readOrders = async () => Object.values((await commands.readWorld(account.service)).routeOrders);
  const [from, to] = [trip.getTimeStart(), trip.getTimeEnd()].map((time) => time.getTime() / 1000);
  await expect.poll(readOrders).toEqual([expect.objectContaining({ imei: van.getImei(), from, to })]);
  manager.release();
});

test('the events of a trip get their addresses', async () => {
  await scores.getOrCreateScore().loadDetails(20);
  const trip = getTrips().find((one) => one.getTripEvents().getLength())!;
  await trip.loadTripEventsDetails();
  const [event] = trip.getTripEvents().toArray();
  expect(event.getDetailedAddress()).toMatch(/^\D+ \d+, Hamburg$/);
  expect((await event.getAddress()).getFullAddress()).toContain('Hamburg');
});

test('all trips together, and month by month, come to what each of them tells', async () => {
  await scores.getOrCreateScore().loadDetails(0, new Date(0));
  const trips = getTrips();
  await reports.loadContractStatistics();
  const report = reports.getScoreReport()!;
  expect([report.getAccountId(), report.getTrips()]).toEqual([van.getProfileId(), trips.length]);
  expect(report.getMileage()).toBeCloseTo(1000 * sum(trips, (trip) => trip.getMileage()));
  expect(report.getMileageBusiness()! + report.getMileagePrivate()!).toBe(report.getMileage());
  expect(report.getDurationNonWorktime()! + report.getDurationWorktime()!).toBe(report.getDuration());

  const months = await periods.load(undefined, 'MonthCalendar');
  expect(periods.getScorePeriodReport('MonthCalendar')).toBe(months);
  const all = months.getPeriods().toArray();
  expect(all.reduce((total, month) => total + month.getTrips()!, 0)).toBe(trips.length);
  expect([months.getCurTrips(), months.getPrevTrips()]).toEqual(
    all.slice(0, 2).map((month) => month.getTrips()),
  );
});

test('months that do not come take the place of none', async () => {
  const months = await periods.load(2, 'MonthCalendar');
  await commands.breakNext(account.service, 'ContractStatPeriods.aspx', { status: 500 });
  expect(await readFailure(periods.load(2, 'MonthCalendar'))).toContain('httpError');
  expect(periods.getScorePeriodReport('MonthCalendar')).toBe(months);
});
