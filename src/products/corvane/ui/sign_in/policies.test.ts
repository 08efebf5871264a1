import { beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Deferred } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from '#core/trackers/ITracker';
import type { PoliciesListControl } from '#core/ui/sign_in/PoliciesListControl';
import {
  getPageId,
  isOpen,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const PAGES = {
  loginPage: 'Page',
  pinPage: 'Page',
  trackerChooserPage: 'Page',
  mainMenuPage: 'Page',
  policiesListPage: 'PoliciesList',
  policiesListFirstPage: 'PoliciesListFirst',
};

const POSITIONS = 'Positions and trips';
const MESSAGES = 'Service messages';

let running: Awaited<ReturnType<typeof startApplication>>;
let estate: ITracker;
let van: ITracker;

beforeEach(async () => {
  running = await startApplication(PAGES);
  await signIn('anna.berg');
  [estate, van] = running.app.getTrackerManager().getTrackers().toArray();
});

const open = async (pageId: string, tracker: ITracker) => {
  running.app.setTracker(tracker);
  running.container.setActivePageId(pageId);
  await isOpen(pageId);
};

const submit = () => screen.getByRole('button', { name: 'SUBMIT' });
const check = (name: string) => screen.getByRole('checkbox', { name });

/** A click as the keyboard makes it. */
const press = async (locator: ReturnType<typeof check>) => {
  await expect.element(locator).toBeInTheDocument();
  (locator.element() as HTMLElement).click();
  await settle();
};

const closeAlert = () => screen.getByRole('alertdialog').getByRole('button').click();

const isAccepted = async (tracker: ITracker) =>
  (await commands.readWorld(running.service)).vehicles[tracker.getImei()].policyAccepted;

test('who ticks all policies can accept them, and goes on', async () => {
  await open('policiesListFirstPage', van);
  await press(check(POSITIONS));
  await expect.element(check(POSITIONS)).toBeChecked();
  await expect.element(submit()).toHaveAttribute('aria-disabled');
  // The whole row takes the tap.
  check(MESSAGES).element().closest<HTMLElement>('[data-class=ListRow]')!.click();
  await expect.element(check(MESSAGES)).toBeChecked();
  await expect.element(submit()).not.toHaveAttribute('aria-disabled');
  await press(submit());
  await isOpen('mainMenuPage');
  expect([van.getPolicyAccepted(), await isAccepted(van)]).toEqual([true, true]);
});

test('who clears all policies withdraws his consent and has to choose again', async () => {
  await open('policiesListPage', estate);
  await expect.element(check(POSITIONS)).toBeChecked();
  await press(check(POSITIONS));
  await expect.element(submit()).toHaveAttribute('aria-disabled');
  await press(check(MESSAGES));
  await press(submit());
  await isOpen('trackerChooserPage');
  expect([running.app.getTracker(), await isAccepted(estate)]).toEqual([null, false]);
  // Without a tracker there is no way back.
  running.container.setActivePageId('policiesListPage');
  await settle();
  expect(getPageId()).toBe('trackerChooserPage');
});

test('what he has said of one tracker says nothing of the next', async () => {
  await open('policiesListFirstPage', van);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await commands.breakNext(running.service, 'ContractUpdate.aspx', 'late');
  await press(submit());
  estate.setPolicyAccepted(false);
  running.app.setTracker(null);
  running.container.setActivePageId('trackerChooserPage');
  await isOpen('trackerChooserPage');
  await open('policiesListFirstPage', estate);
  await expect.element(check(POSITIONS)).not.toBeChecked();
  await commands.repair(running.service);
  await expect.poll(() => van.getPolicyAccepted()).toBe(true);
  await expect.element(submit()).toHaveAttribute('aria-disabled');
});

test('who has withdrawn his consent to his only tracker gets to none of its pages', async () => {
  running.app.changeUser();
  await signIn('paul.lind');
  const [tracker] = running.app.getTrackerManager().getTrackers().toArray();
  await open('mainMenuPage', tracker);
  await open('policiesListPage', tracker);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await press(submit());
  await isOpen('policiesListFirstPage');
  running.container.setActivePageId('mainMenuPage');
  await settle();
  expect(getPageId()).toBe('policiesListFirstPage');
});

test('who has accepted is told that it failed, though a load has failed just before', async () => {
  const uiManager = running.app.getUIManager();
  const save = new Deferred<[], RequestFailure>();
  vi.spyOn(running.app.getPolicyManager(), 'policyAcceptedContractUpdate').mockReturnValueOnce(save);
  await open('policiesListPage', estate);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await press(submit());
  const alert = vi.spyOn(uiManager, 'alert');
  uiManager.alertHttpError(undefined, 'httpError');
  save.reject(undefined, 'httpError');
  expect(alert).toHaveBeenCalledTimes(2);
});

test('consent that was withdrawn before the connection was lost can be given again', async () => {
  await open('policiesListPage', estate);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  for (const path of ['sf/Login.aspx', 'selector/xml'])
    await commands.breakEvery(running.service, path, 'cut');
  await press(submit());
  await closeAlert();
  await commands.repair(running.service);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await press(submit());
  await isOpen('mainMenuPage');
  expect(await isAccepted(estate)).toBe(true);
});

test('a tap on a policy opens it and ticks nothing', async () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const policies = [
    { name: 'Page', url: 'https://example.com/a' },
    { name: 'Number', url: 'tel:1' },
  ];
  await commands.breakNext(running.service, 'policies.aspx', { body: JSON.stringify({ policies }) });
  await open('policiesListFirstPage', van);
  await press(screen.getByRole('link', { name: 'Number' }));
  await press(screen.getByRole('link', { name: 'Page' }));
  expect(opened.mock.calls.map(([url]) => String(url))).toEqual(['https://example.com/a']);
  await expect.element(check('Page')).not.toBeChecked();
});

test.each([
  ['that fail to load', { status: 500 }, true, 'Connection error. Check the network settings.'],
  ['of which the server knows none', { body: '{"policies":[]}' }, false, 'No data'],
])('policies %s can be asked for again', async (_, fault, isFailure, told) => {
  await commands.breakNext(running.service, 'policies.aspx', fault);
  await open('policiesListFirstPage', van);
  if (isFailure) await closeAlert();
  const message = screen.getByText(told).last();
  await expect.element(message).toBeVisible();
  await press(screen.getByRole('button', { name: 'Try again' }));
  await expect.element(check(POSITIONS)).toBeInTheDocument();
  await expect.element(message).not.toBeVisible();
});

test('policies of which the server knows none keep nobody who need not accept them any more', async () => {
  await commands.changeWorld(running.service, { policies: [] });
  await open('policiesListFirstPage', van);
  const retry = screen.getByRole('button', { name: 'Try again' });
  await expect.element(retry).toBeVisible();
  await commands.changeWorld(running.service, { vehicles: { [van.getImei()]: { policyAccepted: true } } });
  await press(retry);
  await isOpen('mainMenuPage');
});

test('of two loads the later one counts, and none when the page was left', async () => {
  await commands.breakNext(running.service, 'policies.aspx', 'hang');
  await open('policiesListFirstPage', van);
  const control = running.container.getPage(getPageId()!)!.ui('policiesListControl') as PoliciesListControl;
  const isWaiting = () => control.ui('spinner')!.getVisible();
  expect(isWaiting()).toBe(true);
  await control.load();
  expect([isWaiting(), check(POSITIONS).elements().length]).toEqual([false, 1]);
  await commands.breakNext(running.service, 'policies.aspx', { status: 500 });
  const load = control.load();
  control.clear();
  await new Promise((resolve) => load.always(() => resolve(undefined)));
  expect([isWaiting(), screen.getByRole('alertdialog').elements()]).toEqual([false, []]);
});

test('what was ticked before a renewed sign-in can be sent after it', async () => {
  await open('policiesListFirstPage', van);
  await press(check(POSITIONS));
  running.uiManager.reEnterUser();
  await expect.poll(() => [null, van].includes(running.app.getTracker())).toBe(false);
  await press(check(MESSAGES));
  await press(submit());
  await isOpen('mainMenuPage');
});

test('an answer that does not arrive can be sent again', async () => {
  await open('policiesListFirstPage', van);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await commands.breakNext(running.service, 'ContractUpdate.aspx', { status: 500 });
  await press(submit());
  await closeAlert();
  expect([getPageId(), van.getPolicyAccepted()]).toEqual(['policiesListFirstPage', false]);
  await press(submit());
  await isOpen('mainMenuPage');
});

test('the first policies let the user turn to another tracker or sign out', async () => {
  await open('policiesListFirstPage', van);
  await press(screen.getByRole('button', { name: 'Back' }));
  await isOpen('trackerChooserPage');
  await open('policiesListFirstPage', van);
  await press(screen.getByRole('button', { name: 'Log out' }));
  await screen.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await isOpen('loginPage');
});

test('who has one tracker finds no way back to a choice', async () => {
  running.app.changeUser();
  await signIn('paul.lind');
  const [tracker] = running.app.getTrackerManager().getTrackers().toArray();
  tracker.setPolicyAccepted(false);
  await open('policiesListFirstPage', tracker);
  await expect.element(screen.getByRole('button', { name: 'Log out' })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Back' })).not.toBeInTheDocument();
});

test('who has lost his only tracker is not kept by its policies', async () => {
  running.app.changeUser();
  await signIn('paul.lind');
  const [tracker] = running.app.getTrackerManager().getTrackers().toArray();
  tracker.setPolicyAccepted(false);
  await open('policiesListFirstPage', tracker);
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await commands.changeWorld(running.service, { accounts: { 'paul.lind': { vehicles: [] } } });
  await press(submit());
  await closeAlert();
  await isOpen('trackerChooserPage');
});

test('who has lost one of two trackers accepts the policies of the other', async () => {
  running.app.changeUser();
  await signIn('ida.falk');
  const [lost, other] = running.app.getTrackerManager().getTrackers().toArray();
  const imei = other.getImei();
  for (const tracker of [lost, other]) tracker.setPolicyAccepted(false);
  const vehicles = {
    [lost.getImei()]: { policyAccepted: false },
    [imei]: { policyAccepted: false, isActivated: true },
  };
  await open('policiesListFirstPage', lost);
  await commands.changeWorld(running.service, { vehicles, accounts: { 'ida.falk': { vehicles: [imei] } } });
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await press(submit());
  await closeAlert();
  for (const name of [POSITIONS, MESSAGES]) await press(check(name));
  await press(submit());
  await isOpen('mainMenuPage');
  expect((await commands.readWorld(running.service)).vehicles[imei].policyAccepted).toBe(true);
});

test('who comes from his PIN to policies that have fallen due finds them, also when they do so once more', async () => {
  running.app.changeUser();
  await signIn('paul.lind');
  const [tracker] = running.app.getTrackerManager().getTrackers().toArray();
  for (const nextPageId of ['trackerChooserPage', 'mainMenuPage']) {
    running.container.setActivePageId('pinPage');
    await isOpen('pinPage');
    tracker.setPolicyAccepted(false);
    running.app.getPinManager().validate('1234');
    running.container.setActivePageId(nextPageId);
    await isOpen('policiesListFirstPage');
    for (const name of [POSITIONS, MESSAGES]) {
      await press(check(name));
      await expect.element(check(name)).toBeChecked();
    }
    await press(submit());
    await isOpen('mainMenuPage');
  }
});
