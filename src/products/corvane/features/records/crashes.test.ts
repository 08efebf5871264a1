import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { resolved } from '#core/base/Deferred';
import { CrashEvents } from '#core/crash/CrashEvents';
import type { Page } from '#core/ui/common/Page';
import type { CrashListControl } from '#core/ui/crash/CrashListControl';
import {
  isOpen,
  open,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const { app, service, container } = await startApplication({}, ['records']);
const getPage = () => container.getPage<Page>('crashListPage')!;
const getControl = () => getPage().ui<CrashListControl>('crashListControl')!;

const asked = (path: string) => commands.readRequests(service, path);
const rows = () => getPage().jq('rows').children().get();
const tap = (name: string, row = 0) =>
  screen.elementLocator(rows()[row]!).getByRole('button', { name }).click();
const answer = (name: string) => screen.getByRole('alertdialog').getByRole('button', { name }).click();

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  await open('dashboardPage');
  await open('crashListPage');
  await expect.poll(() => rows().length).toBeGreaterThan(2);
});
afterEach(() => commands.repair(service));

test('the driver denies a crash that he has confirmed, once for two taps, and takes that back', async () => {
  const isLit = (id: string) => !rows()[2]!.querySelector<HTMLElement>(`#${id}`)!.hidden;
  const states = () => [isLit('confirmedCrashIconGreen'), isLit('notConfirmedCrashIconRed')];
  expect(states()).toEqual([true, false]);
  await tap('Deny', 2);
  await answer('No');
  expect(await asked('markcrashasfalse.aspx')).toHaveLength(0);
  await tap('Deny', 2);
  await answer('Yes');
  await expect.poll(states).toEqual([false, true]);
  expect(await asked('markcrashasfalse.aspx')).toHaveLength(1);
  await answer('OK');

  await commands.breakNext(service, 'confirmcrash.aspx', { status: 500 });
  await tap('Confirm', 2);
  await answer('Yes');
  await expect.element(screen.getByText('Error while processing!')).toBeVisible();
  expect(states()).toEqual([false, true]);
  await answer('OK');
  await tap('Confirm', 2);
  await answer('Yes');
  await expect.poll(states).toEqual([true, false]);
  await answer('OK');
});

test('a crash of another vehicle than the selected one is described under its own contract', async () => {
  await tap('Describe', 1);
  await answer('Yes');
  await isOpen('crashDescriptionPage');
  await screen.getByRole('textbox', { name: 'What happened' }).fill('A deer & a <fence>');
  await screen.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => asked('crashupdate.aspx')).toHaveLength(1);
  const van = app.getTrackerManager().getTrackers().toArray()[1]!;
  const [update] = await asked('crashupdate.aspx');
  expect(update!.fields).toMatchObject({
    contractid: String(van.getProfileId()),
    description: 'A deer & a <fence>',
  });
  const manager = app.getCrashManager();
  await manager.load();
  const crash = manager
    .getCrashes()
    .toArray()
    .find((one) => String(one.getContractId()) === String(van.getProfileId()));
  expect(crash!.getCrashDesc()).toBe('A deer & a <fence>');
  expect(crash!.getReportUrl()).toContain(`TrackerProfileId=${van.getProfileId()}`);
});

test('with a tracker only its crashes are listed, and a crash that goes on is the same record', async () => {
  const [estate] = app.getTrackerManager().getTrackers().toArray();
  const manager = app.getCrashManager();
  getControl().setTracker(estate!);
  getControl().load();
  await expect.poll(() => rows().length).toBe(2);
  const known = manager.getCrashes(estate!).toArray()[0];
  const info = { latitude: 53.5, longitude: 9.9, address: 'Here', eventdate: 1_700_000_000, description: '' };
  await manager.addCrash(info, estate);
  await manager.load(estate);
  expect(manager.getCrashes(estate!).getLength()).toBe(3);
  expect(manager.getCrashes(estate!).toArray()[0]).toBe(known);
  expect(manager.getCrashes(estate!).getItem(String(manager.getActiveCrash()))!.getAddress()).toBe('Here');
  getControl().setTracker(null);
});

test('another user sees neither the crashes nor how many wait, also when his own are slow or fail', async () => {
  const news = () => container.getPage<Page>('dashboardPage')!.jq('list').text();
  await open('dashboardPage');
  await expect.poll(news).toContain('Crashes2');
  app.changeUser();
  expect(rows()).toHaveLength(0);
  await signIn('paul.lind');
  selectTracker(0);
  await commands.breakNext(service, 'crashescountunconfirmed.aspx', 'late');
  await open('crashListPage');
  await open('dashboardPage');
  await expect.poll(news).not.toContain('Crashes2');
});

test('how many crashes wait for an answer is asked again and again, until the user leaves', async () => {
  const manager = app.getCrashManager();
  const onCount = vi.fn();
  manager.on(CrashEvents.UNCONFIRMED_CRASH_COUNT_UPDATED, onCount);
  const count = async () => (await asked('crashescountunconfirmed.aspx')).length;
  const before = await count();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  manager.startAutoReloadUnconfirmed();
  await expect.poll(() => onCount.mock.calls.length).toBe(1);
  expect(manager.getCountUnreadMessages()).toBe(2);
  vi.advanceTimersByTime(180_000);
  await expect.poll(() => onCount.mock.calls.length).toBe(2);
  app.changeUser();
  vi.advanceTimersByTime(1_000_000);
  vi.useRealTimers();
  await signIn('anna.berg');
  expect(await count()).toBe(before + 2);
});

test('a failure that lasts is told once, and not to somebody who has left', async () => {
  const manager = app.getCrashManager();
  const alert = vi.spyOn(app.getUIManager(), 'alert').mockReturnValue(resolved());
  const count = async () => (await asked('crashescountunconfirmed.aspx')).length;
  const before = await count();
  await commands.breakEvery(service, 'crashescountunconfirmed.aspx', { status: 500 });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  manager.startAutoReloadUnconfirmed();
  await vi.waitFor(async () => {
    vi.advanceTimersByTime(180_000);
    expect(await count()).toBeGreaterThan(before + 3);
  });
  expect(alert).toHaveBeenCalledOnce();
  const last = manager.loadUnconfirmed()!;
  manager.stopAutoReloadUnconfirmed();
  await expect.poll(() => last.state()).toBe('rejected');
  vi.useRealTimers();
  expect(alert).toHaveBeenCalledOnce();
  alert.mockRestore();
});

test('a crash without a time has none', async () => {
  const crash = { crashlogid: 1, address: 'X', longitude: '1', latitude: '2', contractid: 3 };
  await commands.breakNext(service, 'crashesget.aspx', { body: JSON.stringify({ crashes: { crash } }) });
  getControl().load();
  await expect.poll(() => rows().length).toBe(1);
  expect(rows()[0]!.querySelector('#date')!.checkVisibility()).toBe(false);
  await tap('Describe');
  await answer('Yes');
  await screen.getByRole('textbox', { name: 'What happened' }).fill('Nobody saw it');
  await screen.getByRole('button', { name: 'Save' }).click();
  const readUpdate = async () => (await asked('crashupdate.aspx')).at(-1)!.fields;
  await expect.poll(readUpdate).toMatchObject({ description: 'Nobody saw it' });
  expect((await readUpdate()).eventdate).toBeFalsy();
});
