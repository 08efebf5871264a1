import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { ScorePeriodReport } from './ScorePeriodReport';
import { ScorePeriodReportManager } from './ScorePeriodReportManager';
import { ScoreReport } from './ScoreReport';
import { ScoreReportManager } from './ScoreReportManager';
import { ScoreStatReportManager } from './ScoreStatReportManager';

const WEEK = 604_800;

let account: Account;
let car: ITracker;
let van: ITracker;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
  account.selected.tracker = car;
});

const readLast = async (path: string) => (await commands.readRequests(account.service, path)).at(-1)!.fields;

test('a report is of the vehicle that was named, over all its time or the last days', async () => {
  const manager = new ScoreReportManager();
  await manager.load(van);
  const report = manager.getScoreReport(van.getImei())!;
  const [trips, score] = [report.getTripsCount()!, report.getTotalScore()!];
  expect([report.getImei(), manager.getScoreReport(car.getImei())]).toEqual([van.getImei(), undefined]);
  expect(trips).toBeGreaterThan(100);
  expect(score).toBeGreaterThan(0);
  expect(report.getScoreGroup().map(({ name }) => name)).toContain('Braking');
  expect(Object.keys(await readLast('vehicle_report.json'))).not.toContain('time_since');

  const asked = toSeconds(now());
  await manager.load(van, WEEK, true);
  const answered = toSeconds(now());
  expect(manager.getScoreReport(van.getImei())).toBe(report);
  expect(report.getTripsCount()).toBeLessThan(trips / 10);
  const { time_since, time_till, ext_crm_id, sections } = await readLast('vehicle_report.json');
  const [since, till] = [time_since, time_till].map((time) => Date.parse(time!) / 1000);
  expect(till).toBeGreaterThanOrEqual(asked);
  expect(till).toBeLessThanOrEqual(answered);
  expect([till! % 1, till! - since!, ext_crm_id, sections]).toEqual([
    0,
    WEEK,
    `${van.getProfileId()}`,
    'drive_report,scoring_events,mileage_percent,score_report,trips_percent',
  ]);
  expect(report.getDaylight() + report.getNight()).toBeCloseTo(100, -1);
});

test('a report that could not be loaded changes nothing', async () => {
  const manager = new ScoreReportManager();
  await commands.breakNext(account.service, 'vehicle_report.json', { status: 500 });
  await readFailure(manager.load(car));
  expect(manager.getScoreReport(car.getImei())).toBeUndefined();
});

test('a report that nobody can read has not been loaded', async () => {
  vi.spyOn(window, 'reportError').mockReturnValue();
  vi.spyOn(ScoreReport.prototype, 'loadFromData').mockImplementationOnce(() => {
    throw new Error('unreadable');
  });
  expect(await readFailure(new ScoreReportManager().load(car))).toEqual(['exception', 'Error', 'unreadable']);
  vi.restoreAllMocks();
});

test('a report weighs what the service tells, and keeps nothing of the last reply', () => {
  const report = new ScoreReport(car);
  const groups = [
    ['Braking', 1, 7],
    ['Speed', 91, 9],
    ['Corners', 60, 9],
    ['Nothing', 0, 0],
  ] as const;
  report.loadFromData({
    vehicle_report: {
      drive_report: { mileage: 200_000 },
      scoring_events: [
        { name: 'acc_speed2', quantity: 3 },
        { name: 'speed1', quantity: '4' },
        { quantity: 5 },
        { name: 'crash', quantity: 9 },
      ],
      mileage_percents: { category: 'night', percent: 12 },
      score_report: {
        score_groups: groups.map(([name, score_value, impact]) => ({ name, score_value, impact })),
        advises: [
          { comment: 'first', impact: 7 },
          { comment: 'second', impact: 7 },
          { comment: 'third', impact: 3 },
        ],
        score_parameters: [
          { name: 'speed3_km', value: 15 },
          { name: 'country_road_km', value: 50 },
        ],
      },
    },
  });
  expect(report.getScoreGroup().map(({ percentValue }) => percentValue)).toEqual([13, 91, 87, 0]);
  expect([report.getMaxImpactScore()?.name, report.getMaxImpactAdvise()]).toEqual(['Speed', 'second']);
  expect([report.getAccScoreCount(), report.getSpeedScoreCount()]).toEqual([3, 7]);
  expect([report.getInCity(), report.getNight(), report.getIsHasLargeAcc()]).toEqual([75, 12, true]);

  report.loadFromData({ vehicle_report: { score_report: { advises: [{ comment: 'never', impact: -1 }] } } });
  expect([report.getScoreGroup(), report.getMaxImpactScore(), report.getMaxImpactAdvise()]).toEqual([
    [],
    undefined,
    undefined,
  ]);
  expect([report.getSpeedScoreCount(), report.getInCity(), report.getNight()]).toEqual([0, 0, 0]);
});

test('a vehicle of which the service knows nothing yet has an empty report', async () => {
  const answerNext = (path: string, body: object) =>
    commands.breakNext(account.service, path, { body: JSON.stringify(body) });
  const nothing = { score_report: null, scoring_events: null };
  const manager = new ScoreReportManager();
  for (const vehicle_report of [null, { ...nothing, drive_report: null }]) {
    await answerNext('vehicle_report.json', { vehicle_report });
    await manager.load(car);
    const report = manager.getScoreReport(car.getImei())!;
    expect([report.getTotalScore(), report.getTripsCount(), report.getScoreGroup()]).toEqual([
      undefined,
      undefined,
      [],
    ]);
  }
  await answerNext('vehicle_periods.json', { periods: [{ ...nothing, id: 1, rules: null }] });
  const periods = await new ScorePeriodReportManager().load(car);
  expect([periods.getPeriods().getLength(), periods.getMinScore()]).toEqual([1, undefined]);
  await answerNext('weeks.json', { current_week: { business_mileage: 5000 }, previous_week: null });
  const weeks = await new ScoreStatReportManager().load(car);
  expect([weeks.getCurBusinessMileage(), weeks.getPrevBusinessMileage()]).toEqual([5, 0]);
});

test('a report of periods tells of the latest, and keeps the earlier ones', () => {
  const report = new ScorePeriodReport(car);
  const period = (id: number, total_score: number, rate: string) => ({
    id,
    mileage: 1000 * id,
    period_attributes: { rate },
    score_report: {
      total_score,
      advises: { name: 'drg_score', comment: 'Brake less', impact: 4 },
      score_parameters: [
        { name: 'drg_score', value: id },
        { name: 'speed3_km', value: 20 },
      ],
    },
  });
  report.loadFromData({ periods: [period(3, 40, 'new'), period(1, 75, 'old'), period(2, 0, 'older')] });
  expect([report.getMileage(), report.getRate(), report.getWorstParameter()?.value]).toEqual([
    3000,
    'new',
    3,
  ]);
  expect([report.getMinScore(), report.getMaxScore(), report.getAvgMileagePeriods()]).toEqual([0, 75, 2000]);

  const third = report.getPeriods().getItem(3)!;
  report.loadFromData({ periods: [period(3, 0, 'newer'), period(4, 0, 'newest')] });
  expect(
    report
      .getPeriods()
      .toArray()
      .map((one) => one.getPeriodRate()),
  ).toEqual(['newer', 'old', 'older', 'newest']);
  expect([report.getPeriods().getItem(3), report.getRate()]).toEqual([third, 'newest']);
  expect([report.getMinScore(), report.getMaxScore()]).toEqual([0, undefined]);
});

test('periods come from the service once, unless somebody wants them anew', async () => {
  const manager = new ScorePeriodReportManager();
  const report = await manager.load(van, true, 3);
  expect(manager.getScorePeriodReport(van.getImei())).toBe(report);
  const [latest, before] = report.getPeriods().toArray();
  expect(latest!.getStartPeriod().getTime()).toBe(before!.getEndPeriod().getTime() + 1000);
  expect(report.getPeriods().getLength()).toBe(3);
  await manager.load(van, true);
  expect(await commands.readRequests(account.service, 'vehicle_periods.json')).toHaveLength(1);
  await manager.load(van);
  expect(report.getPeriods().getLength()).toBeGreaterThan(5);
});
