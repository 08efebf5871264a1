import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { Page } from '#core/ui/common/Page';
import { ParkingManager } from '#core/ui/parking/ParkingManager';
import { open, signIn, startApplication } from '#products/corvane/application/running.fixture';

const { app, service, container } = await startApplication({}, ['records']);
const getPage = () => container.getPage<Page>('vehicleModesPage')!;

const asked = async (path: string) =>
  (await commands.readRequests(service, path)).map(({ fields }) => fields);
const answer = (name: string) => screen.getByRole('alertdialog').getByRole('button', { name }).click();
const trackers = () => app.getTrackerManager().getTrackers().toArray();

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  app.setTracker(trackers()[0]!);
});
afterEach(() => commands.repair(service));

test('the privacy mode is switched for the vehicle whose list is shown', async () => {
  container.setActivePageId('vehicleModesPage');
  const list = () => getPage().ui('modesListControl')!.jq('rows').children();
  await expect.poll(() => list().length).toBe(1);
  const tap = (name: string) =>
    screen
      .elementLocator(list()[0]!)
      .getByRole('button', { name: `${name} Privacy mode`, exact: true })
      .click();
  const [estate] = trackers();
  await tap('Switch on');
  await answer('Yes');
  await expect.poll(() => list().find('#state').text()).toBe('On');
  expect(document.activeElement!.id).toBe('switchModeActive');
  await commands.breakNext(service, 'contractmodeset.aspx', { status: 500 });
  await tap('Switch off');
  await answer('Yes');
  await answer('OK');
  expect(list().find('#state').text()).toBe('On');
  await tap('Switch off');
  await answer('Yes');
  await expect.poll(() => list().find('#state').text()).toBe('Off');
  const contractid = String(estate!.getProfileId());
  expect(await asked('contractmodeset.aspx')).toMatchObject([
    { contractid, mode: 'PrivacyMode', command: 'SetOn' },
    { command: 'SetOff' },
    { contractid, command: 'SetOff' },
  ]);
  // An open page would ask for the modes of each vehicle that is selected.
  await open('dashboardPage');
});

test('whoever is gone before the guard is switched hears that it was not', async () => {
  const manager = new ParkingManager();
  await commands.breakNext(service, 'contractmodeset.aspx', { status: 500 });
  const onFail = vi.fn();
  const switching = manager.setIsParking(true).fail((_, kind) => onFail(kind));
  manager.dispose();
  await expect.poll(() => switching.state()).toBe('rejected');
  expect(onFail).toHaveBeenCalledExactlyOnceWith('httpError');
});

test("the guard's state belongs to the selected vehicle, and is unknown until the service tells it", async () => {
  const count = async () => (await asked('contractmodes.aspx')).length;
  const manager = new ParkingManager();
  expect(manager.getIsKnown()).toBe(false);
  await expect.poll(() => manager.getIsKnown()).toBe(true);
  expect(manager.getIsParking()).toBe(false);
  await manager.setIsParking(true);
  expect(manager.getIsParking()).toBe(true);
  const sent = (await asked('contractmodeset.aspx')).length;
  await manager.setIsParking(true);
  expect((await asked('contractmodeset.aspx')).length).toBe(sent);

  // What was asked about the vehicle before says nothing about this one.
  await commands.breakNext(service, 'contractmodes.aspx', 'late');
  const late = manager.load();
  app.setTracker(trackers()[1]!);
  expect(manager.getIsKnown()).toBe(false);
  await expect.poll(() => manager.getIsKnown()).toBe(true);
  await commands.repair(service);
  await expect.poll(() => late.state()).toBe('rejected');
  expect(manager.getIsParking()).toBe(false);

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const before = await count();
  manager.dispose();
  app.setTracker(trackers()[0]!);
  vi.advanceTimersByTime(1_000_000);
  vi.useRealTimers();
  expect(await count()).toBe(before);
});
