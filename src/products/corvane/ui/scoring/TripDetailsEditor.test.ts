import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import type { Page } from '#core/ui/common/Page';
import type { TextInput } from '#core/ui/common/TextInput';
import { hurryUntil } from '#platform/answers.fixture';
import {
  getPageId,
  readDialog,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { TripDetailsEditor } from './TripDetailsEditor';

const UPDATE = 'TripUpdate.aspx';

let running: Awaited<ReturnType<typeof startApplication>>;
let trip: ScoreDetailsCrm;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    pinPage: 'Page',
    tripScoringPage: 'Page',
    tripDetailsEditorPage: 'TripDetailsEditor',
  });
  await signIn('anna.berg');
  selectTracker(2);
  const score = running.app.getTripScoreManager().getOrCreateScore();
  await score.loadDetails(1);
  [trip] = score.getDetails().toArray();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
afterEach(async () => {
  await commands.repair(running.service);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});
afterAll(() => {
  vi.useRealTimers();
});

/** Seconds go by at once. */
const wait = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);

const find = (id: string) => (running.container.getActivePage() as Page).ui<TextInput>(id)!;
const countUpdates = async () => (await commands.readRequests(running.service, UPDATE)).length;

const open = () => {
  running.container.setActivePageId('mainMenuPage');
  wait(1);
  running.container.getPage<TripDetailsEditor>('tripDetailsEditorPage')!.setTrip(trip);
  running.container.setActivePageId('tripDetailsEditorPage');
  wait(1);
  expect(getPageId()).toBe('tripDetailsEditorPage');
};

const type = (text: string) => {
  const input = find('nameInput').getInput();
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  wait(0.01);
};

const tap = (role: 'button' | 'checkbox', name: string) => {
  (screen.getByRole(role, { name }).element() as HTMLElement).click();
  wait(1);
};

const isTicked = () => screen.getByRole('checkbox').element().ariaChecked === 'true';

test('a name is shorter than 1024 letters, and may be missing', () => {
  open();
  expect(find('nameInput').get$Dom().attr('aria-invalid')).toBe('false');
  const verdicts = ['x'.repeat(1024), 'x'.repeat(1023), ''].map((name) => {
    type(name);
    return [find('saveButton').getDisabled(), find('nameInput').getError()];
  });
  expect(verdicts).toEqual([
    [true, false],
    [false, false],
    [false, true],
  ]);
});

test('a new name and type are saved once and told of, and can be taken back', async () => {
  const wasBusiness = trip.getTripType() === 1;
  open();
  expect([find('nameInput').getText(), isTicked()]).toEqual(['', wasBusiness]);
  for (const [index, name] of ['<i>Fair</i>', ''].entries()) {
    type(name);
    tap('checkbox', 'Set as a business trip');
    tap('button', 'Save');
    await screen.elementLocator(find('saveButton').get$Dom()[0]).click({ force: true });
    await hurryUntil(() => expect(readDialog()).toBe('Editing completed successfully'));
    await hurryUntil(() => expect(getPageId()).toBe('mainMenuPage'));
    document.querySelector('dialog')!.close();
    expect(await countUpdates()).toBe(index + 1);
    const score = running.app.getTripScoreManager().getOrCreateScore();
    await score.loadDetails(1, undefined, undefined, true);
    [trip] = score.getDetails().toArray();
    open();
    expect([find('nameInput').getText(), isTicked()]).toEqual([name, index ? wasBusiness : !wasBusiness]);
  }
});

test('what is refused stays in the form, and the trip as it was', async () => {
  open();
  type('Work');
  await commands.breakNext(running.service, UPDATE, { status: 500 });
  tap('button', 'Save');
  await hurryUntil(() => expect(readDialog()).toBe('Error while processing!'));
  expect([getPageId(), find('nameInput').getText(), trip.getComment()]).toEqual([
    'tripDetailsEditorPage',
    'Work',
    '',
  ]);
});

test('what is typed outlasts the PIN lock, but no other way out', () => {
  const texts = ['pinPage', 'mainMenuPage'].map((pageId) => {
    open();
    type('Work');
    running.container.setActivePageId(pageId);
    wait(1);
    running.app.getPinManager().validate('1234');
    running.container.setActivePageId('tripDetailsEditorPage');
    wait(1);
    return find('nameInput').getText();
  });
  expect(texts).toEqual(['Work', '']);
});

test('another vehicle takes the trip away', () => {
  open();
  type('Work');
  const input = find('nameInput');
  running.container.setActivePageId('mainMenuPage');
  wait(1);
  selectTracker(0);
  running.container.setActivePageId('tripDetailsEditorPage');
  wait(1);
  expect([getPageId(), input.getText()]).toEqual(['mainMenuPage', '']);
});

test('a trip that is taken away while it is edited can not be saved; the list shows those of the new vehicle', () => {
  const [car, , parked] = running.app.getTrackerManager().getTrackers().toArray();
  running.app.setTracker(parked);
  open();
  type('Work');
  expect(find('saveButton').getDisabled()).toBe(false);
  running.app.setTracker(null);
  expect(find('saveButton').getDisabled()).toBe(true);
  running.app.setTracker(car);
  wait(1);
  expect(getPageId()).toBe('tripScoringPage');
});
