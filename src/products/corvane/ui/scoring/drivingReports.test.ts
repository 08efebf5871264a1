import $ from 'jquery';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { UIFactory } from '#core/ui/common/UIFactory';
import type { PolicyListDetailsControl } from '#core/ui/driving_reports/PolicyListDetailsControl';
import type { ScoringPeriodReportControl } from '#core/ui/driving_reports/ScoringPeriodReportControl';
import type { ScoringTotalReportControl } from '#core/ui/driving_reports/ScoringTotalReportControl';
import type { TripScoringShortControl } from '#core/ui/driving_reports/TripScoringShortControl';
import type { TripScoringTrafficControl } from '#core/ui/driving_reports/TripScoringTrafficControl';
import type { ScoringReportControl } from '#core/ui/scoring/ScoringReportControl';
import { selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'Page' });
  await import('#core/ui/driving_reports/index');
  await signIn('anna.berg');
  selectTracker(0);
});
beforeEach(() => commands.repair(running.service));

function show<T extends { setTracker(tracker: unknown): void }>(className: string): T {
  $('#shown').remove();
  const $control = $('<div>', { id: 'shown', 'data-class': className }).appendTo(document.body);
  const control = UIFactory.createControl($control, running.uiManager) as unknown as T;
  control.setTracker(running.app.getTracker());
  return control;
}

const read = (...ids: string[]) => ids.map((id) => $(`#shown #${id}:visible`).text());
const answerNext = (path: string, body: object) =>
  commands.breakNext(running.service, path, { body: JSON.stringify(body) });

const driving = {
  mileage: 100_000,
  trips: 3,
  score_report: { total_score: 31, score_parameters: { name: 'country_road_km', value: 33.5 } },
  scoring_events: { name: 'drg2', quantity: 4 },
  mileage_percents: { category: 'daylight', percent: 80.2 },
};

test('dials tell how the latest period was driven, or the last days', async () => {
  const control = show<ScoringPeriodReportControl>('ScoringPeriodReportControl');
  const labels = ['periodScoringLabel', 'tripScoreCityLabel', 'tripScoreDayLabel', 'drgLabel', 'accLabel'];
  await answerNext('vehicle_periods.json', { periods: { id: 1, ...driving } });
  await control.load();
  expect(read(...labels)).toEqual(['31', '67%', '81%', '4', '0']);
  expect($('#shown #periodScoringContainer').attr('data-color')).toBe('yellow');

  await control.loadYearTypePeriod(7_776_000);
  expect(Number(read('drgLabel')[0])).toBeGreaterThan(4);
  await commands.breakNext(running.service, 'vehicle_report.json', { status: 500 });
  await new Promise((resolve) => control.loadYearTypePeriod().fail(resolve));
  expect(read('periodScoringLabel')).toEqual(['']);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

test('advice says what it is worth once there is a total', async () => {
  const control = show<ScoringReportControl>('ScoringReportControl');
  const load = async (total: object) => {
    const score_report = { ...total, advises: { comment: 'Brake less hard.', impact: 6 } };
    await answerNext('vehicle_report.json', { vehicle_report: { drive_report: { trips: 1 }, score_report } });
    await control.load();
    return read('commentAdviseLabel', 'impactAdviseLabel');
  };
  const message = { label: 'Until your first score', units: 'km', value: 12 };
  expect(await load({ main_message: message })).toEqual(['Brake less hard.', '']);
  expect(await load({ total_score: 80 })).toEqual(['Brake less hard.', '+6']);
});

test('a page can ask for a time without a button, and then none is pressed', async () => {
  const control = show<ScoringReportControl>('ScoringReportControl');
  const readPressed = () => $('#shown [aria-pressed=true]').text();
  await control.load(604_800);
  expect(readPressed()).toBe('last 7 days');
  await control.load(86_400 * 90);
  expect([readPressed(), Number(read('tripsCountValueLabel')[0]) > 0]).toEqual(['', true]);
});

test('the total stands beside the best and the worst period that are known', async () => {
  const control = show<ScoringTotalReportControl>('ScoringTotalReportControl');
  const manager = running.app.getVehiclePeriodReportManager();
  await answerNext('vehicle_periods.json', {
    periods: [
      { id: 1, ...driving, mileage: 12_999 },
      { id: 2, mileage: 12_999, score_report: { total_score: 90 } },
    ],
  });
  await manager.load(running.app.getTracker()!);
  const { mileage, trips, ...report } = driving;
  await answerNext('vehicle_report.json', {
    vehicle_report: { ...report, drive_report: { mileage, trips } },
  });
  await control.load();
  expect(read('totalScoringLabel', 'tripsLabel', 'maxLabel', 'minLabel')).toEqual(['31', '3', '90', '31']);
  expect(read('totalMileageLabel', 'avgMileageLabel')).toEqual(['100.00 km', '12.00 km']);
});

test('a few figures tell what all trips come to, and how far it is to the next service', async () => {
  const control = show<TripScoringShortControl>('TripScoringShortControl');
  const summary = {
    mileage: 12,
    trips_count: 2,
    total_scoring: 64,
    on_move: 7200,
    idling: 3600,
    avg_speed: 41,
  };
  await answerNext('drivertrips.aspx', summary);
  await control.load();
  await control.loadMaintenance();
  expect(read('mileageValueLabel', 'avgSpeedValueLabel', 'idlingTotalValueLabel')).toEqual([
    '12.00 km',
    '41.0 km/h',
    '1 h 0 m',
  ]);
  expect(read('totalScoreValueLabel', 'avgTripDurationValueLabel')).toEqual(['64', '1 h 0 m']);
  expect(read('maintenanceValueLabel')[0]).toMatch(/^\d+ km$/);
  control.setTracker(null);
  expect(read('mileageValueLabel', 'maintenanceValueLabel')).toEqual(['', '']);
});

test('two lights show the colours of the service, and give way to words after a failure', async () => {
  const control = show<TripScoringTrafficControl>('TripScoringTrafficControl');
  const read = () => [
    $('#shown p').is(':visible'),
    ...['total', 'last'].map((name) => $(`#shown #${name}ScoreTraffic:visible`).attr('aria-label')),
  ];
  await commands.breakNext(running.service, 'drivertrips.aspx', { status: 500 });
  await new Promise((resolve) => control.load().fail(resolve));
  await expect.poll(read).toEqual([true, undefined, undefined]);
  await answerNext('drivertrips.aspx', { total_color: 'red2' });
  await control.load();
  await expect.poll(read).toEqual([false, 'Red', 'No data']);
});

test.each([
  { limit: 100, mileage: 110_500, score: 71, color: 'green', shown: ['100.00 km', '+ 10.50 km'] },
  { limit: 100, mileage: 100_000, score: 70, color: 'yellow', shown: ['100 km', ''] },
  { limit: undefined, mileage: 110_500, score: 30, color: 'red', shown: ['110.5 km', ''] },
])(
  'a policy’s period of $mileage m with a limit of $limit km',
  async ({ limit, mileage, score, color, shown }) => {
    const period = {
      id: 9,
      start_date: '2026-03-01T00:00:00',
      end_date: '2026-03-31T00:00:00',
      rules: { mileage_limit: limit },
      period_attributes: { rate: 'Drive <b>well</b>', zone: 'Hamburg' },
      mileage,
      score_report: { total_score: score },
    };
    await answerNext('vehicle_periods.json', { periods: period });
    const manager = running.app.getVehiclePeriodReportManager();
    const tracker = running.app.getTracker()!;
    await manager.load(tracker);
    const control = show<PolicyListDetailsControl>('PolicyListDetailsControl');
    control.setPeriod(manager.getScorePeriodReport(tracker.getImei())!.getPeriods().getItem(9)!);
    control.fill();
    await expect.poll(() => read('mileageValueLabel', 'overMileageValueLabel')).toEqual(shown);
    expect(read('ratePlanLabel', 'startPeriodLabel', 'endPeriodLabel')).toEqual([
      'Drive <b>well</b>',
      '01.03.26',
      '31.03.26',
    ]);
    expect($('#shown #totalScoringContainer').attr('data-color')).toBe(color);
  },
);

test('whoever signs in next finds no report of the one before', async () => {
  const { app } = running;
  const tracker = app.getTracker()!;
  const imei = tracker.getImei();
  await app.getVehicleScoreManager().load(tracker);
  await app.getVehicleReportManager().load(tracker);
  await app.getVehiclePeriodReportManager().load(tracker);
  const find = () => [
    app.getVehicleScoreManager().getScore(imei),
    app.getVehicleReportManager().getScoreReport(imei),
    app.getVehiclePeriodReportManager().getScorePeriodReport(imei),
  ];
  expect(find()).not.toContain(undefined);
  app.changeUser();
  expect(find()).toEqual([undefined, undefined, undefined]);
});
