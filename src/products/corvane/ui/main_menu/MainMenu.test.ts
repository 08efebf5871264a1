import $ from 'jquery';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Deferred } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { UserEvent } from '#core/user/events/UserEvent';
import { takeAway } from '#platform/dialogs';
import {
  getPageId,
  readDialog,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { IMainMenu } from './MainMenu';

const MENU = 'mainMenuPopupAtMainMenu';
const HELP = 'Help on the road';
const NONE = { Observation: 2, EventsHistory: 2, DriveScoring: 2, Evacuation: 2 };

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'MainMenu', mapPage: 'Page', optionsPage: 'Page' });
  await signIn('anna.berg');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
beforeEach(() => openPage('mainMenuPage'));
afterAll(() => {
  vi.useRealTimers();
});

/** Long enough for a tap to have its effect, and for a page to open. */
const wait = () => void vi.advanceTimersByTime(1000);

const openPage = (pageId: string) => {
  running.container.setActivePageId(pageId);
  wait();
};

const getTrackers = () => appDomain.app.getTrackerManager().getTrackers().toArray();

/** Selects the tracker when the account says that its tariff has these services. */
const choose = async (index: number, services: Record<string, number>) => {
  const { app, service } = running;
  const { [index]: tracker } = getTrackers();
  const vehicle = { services, policyAccepted: true };
  await commands.changeWorld(service, { vehicles: { [tracker.getImei()]: vehicle } });
  const loaded = new Promise((resolve) => app.getUser().on(UserEvent.UPDATED, resolve));
  app.getUser().load();
  await loaded;
  app.setTracker(null);
  app.setTracker(tracker);
  wait();
};

/** What the user can tap in an element, by name. */
const findButtons = (id: string): Record<string, HTMLElement> => {
  const buttons = $(`#${id}`).find('button, [role=button]').get();
  const shown = buttons.filter((button) => button.checkVisibility());
  return Object.fromEntries(shown.map((button) => [button.ariaLabel ?? button.textContent, button]));
};

const readButtons = (id: string) => Object.keys(findButtons(id));

const tap = (id: string, name: string) => {
  findButtons(id)[name].click();
  wait();
};

test('the rows, and the help, that the tariff of the chosen tracker holds', async () => {
  const rows = ['Commands', 'Score', 'Status', 'Map', 'Messages', 'History', 'Options'];
  await choose(0, { Observation: 1, EventsHistory: 1, DriveScoring: 1, Evacuation: 1 });
  expect(readButtons('mainContainer')).toEqual([...rows, HELP]);
  await choose(1, NONE);
  expect($('#header').text()).toBe('Delivery van 2');
  expect(readButtons('mainContainer')).toEqual(['Commands', 'Map', 'Messages', 'Options']);
});

test('a renewed sign-in brings the new name and tariff', async () => {
  await choose(1, { EventsHistory: 1 });
  const [, tracker] = getTrackers();
  const vehicle = { name: 'Delivery van 3', services: NONE };
  await commands.changeWorld(running.service, { vehicles: { [tracker.getImei()]: vehicle } });
  running.uiManager.reEnterUser();
  await vi.waitFor(() => expect($('#header').text()).toBe('Delivery van 3'));
  expect(readButtons('mainContainer')).not.toContain('History');
});

test('the chosen tracker is watched while the page is shown', () => {
  const [estate, van] = getTrackers();
  const readWatched = () => [estate, van].map((tracker) => tracker.getMonitoringEnabled());
  appDomain.app.setTracker(estate);
  expect(readWatched()).toEqual([true, false]);
  appDomain.app.setTracker(van);
  expect(readWatched()).toEqual([false, true]);
  openPage('mapPage');
  appDomain.app.setTracker(estate);
  expect(readWatched()).toEqual([false, false]);
});

test('the envelope counts the unread messages, which are asked for while the page is shown', async () => {
  const messages = appDomain.app.getMessageManager();
  const readBadge = () => $('#messagesButtonCountLabelContainer:visible').text().trim();
  const event = { type: '12', codeName: 'OverSpeed' };
  const message = { time: 1, title: '', text: '', priority: 0, event, isRead: false };
  const [estate] = getTrackers();
  await vi.waitFor(() => expect(messages.getCountUnreadMessages()).toBe(0));
  await commands.changeWorld(running.service, {
    messages: { [estate.getImei()]: [1, 2].map((id) => ({ ...message, id, changed: Date.now() + 1000 })) },
  });
  openPage('mapPage');
  expect(messages.getAutoUnreadReload()).toBe(false);
  openPage('mainMenuPage');
  await vi.waitFor(() => expect(readBadge()).toBe('2'));
  await messages.setIsReadAll();
  wait();
  expect(readBadge()).toBe('');
});

test('the chosen tracker tells where it is', () =>
  vi.waitFor(() => expect($('#addressLabel').text()).toMatch(/, Hamburg$/)));

test('three sensors stand there in short, and stay fresh while the page is shown', async () => {
  const readNames = () =>
    $('#trackerShortStatusControl #name:visible')
      .get()
      .map((name) => name.textContent);
  const countLoads = async () => (await commands.readRequests(running.service, 'get_sensors_data')).length;
  await vi.waitFor(() => expect(readNames()).toEqual(['Ignition', 'System Operating Mode', 'Privacy']));
  const before = await countLoads();
  vi.advanceTimersByTime(20_000);
  await vi.waitFor(async () => expect(await countLoads()).toBe(before + 1));
  openPage('mapPage');
  vi.advanceTimersByTime(60_000);
  expect(await countLoads()).toBe(before + 1);
  openPage('mainMenuPage');
  await choose(0, NONE);
  expect(readNames()).toEqual([]);
});

test('a row opens its page, in the pop-up menu too; the row of the page itself closes the menu', () => {
  tap('mainContainer', 'Map');
  expect(getPageId()).toBe('mapPage');
  openPage('mainMenuPage');
  tap('mainMenuButtonContainer', 'Menu');
  expect(findButtons(MENU).Main.ariaCurrent).toBe('page');
  tap(MENU, 'Main');
  expect([readButtons(MENU), getPageId()]).toEqual([[], 'mainMenuPage']);
  tap('mainMenuButtonContainer', 'Menu');
  tap(MENU, 'Options');
  expect([readButtons(MENU), getPageId()]).toEqual([[], 'optionsPage']);
});

test('the keyboard goes into the pop-up menu, and back to its button', () => {
  const button = findButtons('mainMenuButtonContainer').Menu;
  const readFocus = () => [document.activeElement, button.ariaExpanded];
  tap('mainMenuButtonContainer', 'Menu');
  expect(readFocus()).toEqual([findButtons(MENU).Main, 'true']);
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  wait();
  expect([...readFocus(), readButtons(MENU)]).toEqual([button, 'false', []]);
});

test('the pop-up menu follows the tariff and the number of trackers each time it opens', async () => {
  await choose(0, { ...NONE, DriveScoring: 1 });
  tap('mainMenuButtonContainer', 'Menu');
  const rows = ['Main', 'Commands', 'Score of driving', 'Map', 'Messages', 'Options', 'Exit'];
  expect(readButtons(MENU)).toEqual([...rows, 'Select tracker']);
  tap('mainMenuButtonContainer', 'Menu');
  expect(readButtons(MENU)).toEqual([]);
  const vehicles = [getTrackers()[0].getImei()];
  await commands.changeWorld(running.service, { accounts: { 'anna.berg': { vehicles } } });
  await choose(0, { ...NONE, Observation: 1, EventsHistory: 1 });
  // Nobody sees the former rows, not even for a moment.
  findButtons('mainMenuButtonContainer').Menu.click();
  while (!readButtons(MENU).length && vi.getTimerCount()) vi.advanceTimersToNextTimer();
  expect(readButtons(MENU)).toEqual([
    'Main',
    'Commands',
    'Status',
    'Map',
    'Messages',
    'History',
    'Options',
    'Exit',
  ]);
});

test.each([
  ['is heard', undefined, 'Request for assistance has been sent successfully!'],
  ['is refused', { body: '<root><errorcode>5</errorcode></root>' }, 'Error while processing!'],
  ['only a hotspot answers', { body: '<center>Sign in</center><br>' }, 'Error while processing!'],
  ['reaches nobody', 'cut' as const, 'Error while processing!'],
])('a call for help that %s', async (_, fault, message) => {
  const answer = (label: string, next?: string) => {
    $(`dialog button:contains(${label})`)[0].click();
    return vi.waitFor(() => expect(readDialog()).toBe(next));
  };
  const readCalls = () => commands.readRequests(running.service, 'data/mess');
  await choose(0, { Evacuation: 1 });
  const { length } = await readCalls();
  if (fault) await commands.breakNext(running.service, 'data/mess', fault);
  tap('mainContainer', HELP);
  await answer('No');
  tap('mainContainer', HELP);
  await answer('Yes', message);
  await answer('OK');
  const [call, ...others] = (await readCalls()).slice(length);
  expect(others).toEqual([]);
  expect(call.body).toMatch(/<time>(\d{10})<\/time>.*<time>\1<.*<received>\1</s);
});

test('who has left the menu reads that it was his call for help that failed', async () => {
  const call = new Deferred<[], RequestFailure>();
  const page = running.container.getPage<IMainMenu>('mainMenuPage')!;
  const request = vi.spyOn(page, 'requestHelp').mockReturnValue(call);
  await choose(0, { Evacuation: 1 });
  tap('mainContainer', HELP);
  $('dialog button')[0].click();
  await vi.waitFor(() => expect(request).toHaveBeenCalled());
  openPage('mapPage');
  call.reject(undefined, 'httpError');
  expect($('dialog').text()).toBe('Help on the roadError while processing!OK!');
  takeAway();
});

test('the name of a former vehicle is not left in the hidden page', () => {
  const [estate] = getTrackers();
  appDomain.app.setTracker(estate);
  openPage('mapPage');
  expect($('#mainMenuPage #header').text()).toBe('Silver estate');
  appDomain.app.setTracker(null);
  expect($('#mainMenuPage #header').text()).toBe('');
});
