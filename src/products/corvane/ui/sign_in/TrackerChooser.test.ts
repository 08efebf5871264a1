import { beforeEach, expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { isOpen, open, signIn, startApplication } from '#products/corvane/application/running.fixture';

const PAGES = {
  loginPage: 'Page',
  trackerChooserPage: 'TrackerChooser',
  mainMenuPage: 'Page',
  policiesListFirstPage: 'Page',
};

let running: Awaited<ReturnType<typeof startApplication>>;

beforeEach(async () => {
  running = await startApplication(PAGES);
});

const readRows = () =>
  [...document.querySelectorAll('#trackerChooser #rows > *')].map((row) => row.textContent?.trim());

const isShown = (text: string) =>
  screen
    .getByText(text)
    .elements()
    .some((element) => element.checkVisibility());

const NONE = 'There are no trackers in your account.';

test.each([
  [
    ['beta', 'Alpha', 'alpha2'],
    ['Alpha', 'alpha2blocked', 'beta'],
  ],
  [
    ['abd', 'ABC', 'abc'],
    ['ABC', 'abcblocked', 'abd'],
  ],
])('trackers named %j stand by name, with a mark on the blocked one', async (names, rows) => {
  const { accounts } = await commands.readWorld(running.service);
  const vehicles = accounts['anna.berg'].vehicles.map((imei, index) => [imei, { name: names[index] }]);
  await commands.changeWorld(running.service, { vehicles: Object.fromEntries(vehicles) });
  await signIn('anna.berg');
  await open('trackerChooserPage');
  expect(readRows()).toEqual(rows);
});

test('a tap selects the tracker and goes on, also with the one that is selected already', async () => {
  await signIn('anna.berg');
  for (const _ of ['first', 'again']) {
    await open('trackerChooserPage');
    await screen.getByRole('button', { name: 'Silver estate' }).click();
    await isOpen('mainMenuPage');
    expect(running.app.getTracker()?.getName()).toBe('Silver estate');
  }
});

test('a tracker that was given a new name stands here under that, in its new place', async () => {
  await signIn('anna.berg');
  await open('trackerChooserPage');
  await screen.getByRole('button', { name: 'Silver estate' }).click();
  await isOpen('mainMenuPage');
  const editor = running.app.getTracker()!.createEditor();
  editor.setName('Car');
  await editor.commit();
  await open('trackerChooserPage');
  await expect.poll(readRows).toEqual(['Car', 'Delivery van 2', 'Motorbikeblocked']);
});

test('who is signed in again here sees that he has to wait', async () => {
  await signIn('anna.berg');
  await open('trackerChooserPage');
  const isWaiting = () => running.container.getPage('trackerChooserPage')!.ui('spinner')!.getVisible();
  running.uiManager.reEnterUser();
  expect(isWaiting()).toBe(true);
  await expect.poll(isWaiting).toBe(false);
});

test('who has no trackers reads so, until the first one comes', async () => {
  await signIn('lars.holm');
  await open('trackerChooserPage');
  expect(isShown(NONE)).toBe(true);
  const { accounts } = await commands.readWorld(running.service);
  await commands.changeWorld(running.service, {
    accounts: { 'lars.holm': { vehicles: accounts['anna.berg'].vehicles.slice(0, 1) } },
  });
  await running.app.getUser().load();
  await expect.poll(readRows).toEqual(['Silver estate']);
  await expect.poll(() => isShown(NONE)).toBe(false);
});

test('who has no trackers can sign out', async () => {
  await signIn('lars.holm');
  await open('trackerChooserPage');
  await screen.getByRole('button', { name: 'Log out' }).click();
  await screen.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await isOpen('loginPage');
});

test('trackers go with their user, and those of the next one come when they are loaded', async () => {
  await signIn('anna.berg');
  await open('trackerChooserPage');
  running.app.changeUser();
  expect([readRows(), isShown(NONE)]).toEqual([[], false]);
  running.app.getPinManager().setPin('1234');
  running.container.setActivePageId('trackerChooserPage');
  await signIn('paul.lind');
  expect(readRows()).toEqual(['Blue hatchback']);
});
