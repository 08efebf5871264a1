import { afterEach, beforeAll, expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import {
  open,
  rest,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const REPORT = 'vehicle_report.json';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    pinPage: 'Page',
    scoringReportPage: 'ScoringReport',
  });
  await signIn('anna.berg');
  selectTracker(0);
});
afterEach(async () => {
  await commands.repair(running.service);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});

const visit = async () => {
  await open('mainMenuPage');
  await open('scoringReportPage');
};

/** The next answer is a report with so many trips. */
const answerNext = (trips: number, score_report: object = { total_score: 82 }) =>
  commands.breakNext(running.service, REPORT, {
    body: JSON.stringify({ vehicle_report: { drive_report: { trips, mileage: 1999 }, score_report } }),
  });

const find = (id: string) => document.querySelector<HTMLElement>(`#scoringReportPage #${id}`)!;
const tap = (id: string) => find(id).click();
const readTrips = () =>
  find('tripsCountValueLabel').checkVisibility() && find('tripsCountValueLabel').textContent;
const readPressed = () => document.querySelector('#scoringReportPage [aria-pressed=true]')?.textContent;

test('the report tells of the time that was asked for last', async () => {
  await answerNext(61, {
    total_score: 30,
    score_groups: { name: '<b>Braking</b>', score_value: 60, impact: 40 },
    advises: { comment: 'Keep your distance', impact: 4 },
  });
  await visit();
  await expect.poll(readTrips).toBe('61');
  expect([find('totalScoring').textContent, find('totalScoringContainer').dataset.color]).toEqual([
    '30',
    'red',
  ]);
  expect(find('mileageValueLabel').textContent).toBe('1.00 km');
  expect(find('list').textContent).toBe('<b>Braking</b>Impact on the score: 4060');
  expect(find('listAdvises').textContent).toBe('Keep your distance4');

  // The answer for a week comes later than that for a month, which was asked for after it.
  await commands.breakNext(running.service, REPORT, 'late');
  tap('load7DaysButton');
  await expect.poll(async () => (await commands.readRequests(running.service, REPORT)).length).toBe(2);
  await answerNext(17);
  tap('load30DaysButton');
  await expect.poll(readTrips).toBe('17');
  await commands.repair(running.service);
  await rest();
  expect([readTrips(), readPressed()]).toEqual(['17', 'last 30 days']);
  tap('load30DaysButton');

  await open('pinPage');
  running.app.getPinManager().validate('1234');
  await answerNext(18);
  await open('scoringReportPage');
  await expect.poll(readTrips).toBe('18');
  expect(readPressed()).toBe('last 30 days');

  await answerNext(62);
  await visit();
  await expect.poll(readTrips).toBe('62');
  expect(readPressed()).toBe('Total');
  expect(await commands.readRequests(running.service, REPORT)).toHaveLength(5);
});

test('a message stands in the place of a score that there is not yet', async () => {
  await answerNext(2, { main_message: { label: 'Until your first score', value: 12, units: 'km' } });
  await visit();
  await expect.poll(readTrips).toBe('2');
  expect(find('mainMessageScoringContainer').textContent).toBe('Until your first score12km');
  await expect.poll(() => find('totalScoring').checkVisibility()).toBe(false);
});

test('who gets no report is told, and can try again', async () => {
  await commands.breakNext(running.service, REPORT, { status: 500 });
  await visit();
  const retry = screen.getByRole('button', { name: 'Try again' });
  await expect.element(retry).toBeVisible();
  await expect.poll(() => document.querySelector('dialog p')?.textContent).toBeTruthy();
  expect(readTrips()).toBe(false);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
  await answerNext(5);
  await retry.click();
  await expect.poll(readTrips).toBe('5');
});
