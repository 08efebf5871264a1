import $ from 'jquery';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { ITracker } from '#core/trackers/ITracker';
import type { RateChooserControl } from '#core/ui/choosers/RateChooserControl';
import type { RateInfoControl } from '#core/ui/choosers/RateInfoControl';
import { UIFactory } from '#core/ui/common/UIFactory';
import { settle, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;
let estate: ITracker;
let van: ITracker;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'Page' });
  await import('#core/ui/choosers/index');
  await signIn('anna.berg');
  [estate, van] = running.app.getTrackerManager().getTrackers().toArray();
});
beforeEach(() => {
  $('#shown').remove();
  return commands.repair(running.service);
});

function show<T>(className: string): T {
  const $control = $('<div>', { id: 'shown', 'data-class': className }).appendTo(document.body);
  return UIFactory.createControl($control, running.uiManager) as unknown as T;
}

const readRows = () =>
  $('#shown #name')
    .get()
    .map((name) => name.textContent);
const readSelected = () => $('#shown [aria-selected=true] #name').text();
const tap = (role: 'button' | 'option', name: string) =>
  (screen.getByRole(role, { name, exact: true }).element() as HTMLElement).click();
const answer = async (question: string, label: string) => {
  const dialog = screen.getByRole('alertdialog').filter({ hasText: question });
  await dialog.getByRole('button', { name: label, exact: true }).click();
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
};

test('a vehicle changes to another of its tariffs when its user says so', async () => {
  const manager = running.app.getRateManager();
  const info = show<RateInfoControl>('RateInfoControl');
  const readInfo = () => $('#shown dd:visible').text();
  info.setTracker(estate);
  const before = readInfo();
  expect(before).toMatch(/^Complete01\.\d\d\.\d{4}$/);
  await manager.switchEnabledRate(estate, manager.getEnabledRate(van)!);
  await running.app.getUser().load();
  expect(readInfo()).toBe(before.replace('Complete', 'Essential'));
  const isButtonOff = () => info.ui('rateChangeButton')!.getDisabled();
  expect(isButtonOff()).toBe(false);
  vi.spyOn(running.app.getUser().getUserLoader(), 'getIsOnline').mockReturnValueOnce(false);
  info.setTracker(estate);
  expect([readInfo(), isButtonOff()]).toEqual([before.replace('Complete', 'Essential'), true]);
  info.setTracker(null);
  expect([readInfo(), isButtonOff()]).toEqual(['', true]);

  $('#shown').remove();
  const chooser = show<RateChooserControl>('RateChooserControl');
  const told: unknown[] = [];
  chooser.on('BEGIN_RATE_SWITCHING END_RATE_SWITCHING', ({ type }, isDone) => void told.push(type, isDone));
  chooser.setTracker(van);
  expect([readRows(), $('#shown #notice').is(':visible')]).toEqual([[], true]);
  chooser.setTracker(estate);
  await settle();
  expect(readRows()).toEqual(['Complete']);
  const ask = () => tap('button', 'Complete');
  ask();
  await answer('Change the tariff to “Complete”?', 'No');
  expect(told).toEqual([]);

  await commands.breakNext(running.service, 'TrackerChangeRate.aspx', { status: 500 });
  ask();
  await answer('“Complete”', 'Yes');
  await expect
    .poll(() => told.slice(-4))
    .toEqual(['BEGIN_RATE_SWITCHING', undefined, 'END_RATE_SWITCHING', false]);
  ask();
  await answer('“Complete”', 'Yes');
  await expect
    .poll(() => told.slice(-4))
    .toEqual(['BEGIN_RATE_SWITCHING', undefined, 'END_RATE_SWITCHING', true]);
  await chooser.loadFullRates();
  expect([manager.getEnabledRate(estate)!.getName(), readRows()]).toEqual(['Complete', []]);
});

test('each language has one row, and another one starts the application again', async () => {
  const setLocale = vi.spyOn(running.app, 'setLocale').mockReturnValue();
  show('LocaleChooserControl');
  await expect.poll(readRows).toHaveLength(29);
  expect(new Set(readRows()).size).toBe(29);
  expect(readSelected()).toBe('English (United States)');
  tap('option', 'Deutsch');
  await expect.poll(() => setLocale.mock.calls).toEqual([['de_DE']]);
});

test('dark colours come with a tap on their sample, and go with one on the name of the others', async () => {
  await import('#products/corvane/skins/darkTheme');
  const readScheme = () => getComputedStyle(document.documentElement).colorScheme;
  const light = readScheme();
  show('ThemeChooserControl');
  expect([readRows(), readSelected()]).toEqual([['Light', 'Dark'], '']);
  $('#shown #themeExampleContainerDark')[0].click();
  await expect.poll(readScheme).toBe('dark only');
  expect(readSelected()).toBe('Dark');
  tap('option', 'Light');
  await expect.poll(readScheme).toBe(light);
  expect(running.app.getColorTheme()).toBe('Light');
});
