import $ from 'jquery';
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Page } from '#core/ui/common/Page';
import { UserEvent } from '#core/user/events/UserEvent';
import { takeAway } from '#platform/dialogs';
import {
  isOpen,
  open,
  readDialog,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import { addActivationPage } from './trackers/activationPages';

// biome-ignore format: one line reads as the list it is
const PAGES = [
  'loginPage', 'pinPage', 'trackerChooserPage', 'mainMenuPage', 'mapPage', 'trackerCommandSendPage',
  'trackerActivationPage', 'policiesListFirstPage', 'rpSetEmailPage', 'rpSetPasswordPage',
  'podActivationPage',
];

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication(Object.fromEntries(PAGES.map((id) => [id, 'Page'])));
});
beforeEach(async () => {
  await commands.repair(running.service);
  await setVersion({ needsUpdate: false, status: '' });
});

const setVersion = (clientVersion: { needsUpdate: boolean; status: string }) =>
  commands.changeWorld(running.service, { clientVersion });

const getTrackers = () => running.app.getTrackerManager().getTrackers().toArray();
const getRemembered = () => running.app.getLocalStorage().getItem('selectedTrackerImei');

describe('the way to the main menu', () => {
  /** Where a request ends, asked for as the page container asks. */
  function go(from: string, to?: string): string | undefined {
    const { container, uiManager } = running;
    let page = to ? container.getPage(to) : undefined;
    for (;;) {
      const answer = uiManager.onPrePageChange(container.getPage(from), page);
      if (answer === page) return page?.getId();
      page = answer;
    }
  }

  type State = 'ready' | 'policies' | 'activation';
  const prepare = (tracker: ITracker, state: State) => {
    tracker.setPolicyAccepted(state !== 'policies');
    tracker.setIsActivated(state !== 'activation');
  };

  test.each<[selected: State | undefined, from: string, to: string, result: string]>([
    ['ready', 'trackerChooserPage', 'mainMenuPage', 'mainMenuPage'],
    ['policies', 'trackerChooserPage', 'mainMenuPage', 'policiesListFirstPage'],
    ['activation', 'trackerChooserPage', 'mainMenuPage', 'trackerActivationPage'],
    ['activation', 'policiesListFirstPage', 'mainMenuPage', 'trackerActivationPage'],
    [undefined, 'policiesListFirstPage', 'trackerChooserPage', 'trackerChooserPage'],
    [undefined, 'mapPage', 'mainMenuPage', 'trackerChooserPage'],
    ['activation', 'mapPage', 'mainMenuPage', 'trackerActivationPage'],
    ['activation', 'mapPage', 'trackerChooserPage', 'trackerChooserPage'],
    ['policies', 'policiesListFirstPage', 'mainMenuPage', 'policiesListFirstPage'],
    ['policies', 'pinPage', 'mainMenuPage', 'policiesListFirstPage'],
    ['policies', 'mapPage', 'mapPage', 'policiesListFirstPage'],
    ['policies', 'mapPage', 'trackerCommandSendPage', 'policiesListFirstPage'],
    ['activation', 'trackerActivationPage', 'trackerCommandSendPage', 'trackerCommandSendPage'],
    ['ready', 'pinPage', 'policiesListFirstPage', 'mainMenuPage'],
    ['ready', 'pinPage', 'trackerActivationPage', 'mainMenuPage'],
    ['ready', 'trackerChooserPage', 'trackerActivationPage', 'mainMenuPage'],
    ['activation', 'pinPage', 'policiesListFirstPage', 'trackerActivationPage'],
    ['policies', 'trackerChooserPage', 'pinPage', 'pinPage'],
    ['policies', 'trackerChooserPage', 'loginPage', 'loginPage'],
    ['activation', 'trackerCommandSendPage', 'pinPage', 'pinPage'],
    ['policies', 'loginPage', 'rpSetEmailPage', 'rpSetEmailPage'],
  ])('with a tracker %s, from %s to %s', async (state, from, to, result) => {
    if (!getTrackers().length) await signIn('anna.berg');
    const [tracker] = getTrackers();
    if (state) prepare(tracker, state);
    running.app.setTracker(state ? tracker : null);
    expect(go(from, to)).toBe(result);
  });

  test('the tracker of the last run is selected again once nothing has to be done for it', () => {
    const { app } = running;
    const [tracker] = getTrackers();
    app.setTracker(tracker);
    prepare(tracker, 'policies');
    expect(go('pinPage', 'trackerChooserPage')).toBe('trackerChooserPage');
    expect(getRemembered()).toBeNull();

    prepare(tracker, 'ready');
    app.setTracker(null);
    app.setTracker(tracker);
    expect(go('pinPage', 'trackerChooserPage')).toBe('mainMenuPage');
  });

  test('who turns back from what another tracker asks of him has his own again', () => {
    const [own, other] = getTrackers();
    prepare(own, 'ready');
    prepare(other, 'activation');
    running.app.setTracker(own);
    go('trackerChooserPage', 'mapPage');
    running.app.setTracker(other);
    go('trackerActivationPage', 'trackerCommandSendPage');
    expect(running.app.getTracker()).toBe(other);
    prepare(other, 'policies');
    expect(go('mapPage', 'mainMenuPage')).toBe('policiesListFirstPage');
    expect(go('policiesListFirstPage', 'mapPage')).toBe('mapPage');
    expect(running.app.getTracker()).toBe(own);
  });

  test('the page on which one tracker is activated is no page for another', () => {
    const [own, , other] = getTrackers();
    addActivationPage((tracker) => (tracker === other ? 'podActivationPage' : undefined));
    prepare(own, 'ready');
    running.app.setTracker(own);
    expect(go('mapPage', 'podActivationPage')).toBe('mainMenuPage');
  });

  test('nobody chooses from one tracker', async () => {
    running.app.changeUser();
    expect(running.app.getTracker()).toBeNull();
    await signIn('paul.lind');
    const [tracker] = getTrackers();
    prepare(tracker, 'policies');
    expect(go('pinPage', 'trackerChooserPage')).toBe('policiesListFirstPage');
    prepare(tracker, 'ready');
    expect(go('mapPage', 'trackerChooserPage')).toBe('mainMenuPage');
    expect(running.app.getTracker()).toBe(tracker);
  });
});

test('a vehicle reaches every control that shows it, also behind a broken one, and then the page', async () => {
  await open('loginPage');
  const heard: string[] = [];
  class Follower extends BaseUIControl {
    static {
      Classes.createClass(Follower, 'core.ui.Follower');
    }

    setTracker(): void {
      heard.push(this.getId()!);
      if (this.getId() === 'broken') throw new Error('broken');
    }
  }
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const controls = ['broken', 'map'].map((id) => {
    const $container = $('<i data-follows="tracker">').appendTo(document.body);
    return create(Follower, { id, $container });
  });
  vi.spyOn(running.container.getActivePage()!, 'onTrackerChanged').mockImplementation(() =>
    heard.push('page'),
  );
  running.app.setTracker(null);
  expect(heard).toEqual(['broken', 'map', 'page']);
  expect(report).toHaveBeenCalledOnce();
  for (const control of controls) control.remove();
  vi.restoreAllMocks();
});

test('who looks at a vehicle that leaves his account chooses another one', async () => {
  await signIn('anna.berg');
  const { accounts } = await commands.readWorld(running.service);
  const { vehicles } = accounts['anna.berg'];
  running.app.setTracker(getTrackers()[0]);
  await open('mapPage');
  const others = {
    'anna.berg': { vehicles: vehicles.filter((imei) => imei !== getTrackers()[0].getImei()) },
  };
  await commands.changeWorld(running.service, { accounts: others });
  running.app.getUser().load();
  await isOpen('trackerChooserPage');
  await commands.changeWorld(running.service, { accounts: { 'anna.berg': { vehicles } } });
});

test('whoever signs in next does not return to the pages of the one before', async () => {
  await open('mapPage');
  running.app.changeUser();
  await isOpen('loginPage');
  await signIn('fleet.large');
  await open('trackerChooserPage');
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  history.go(-2);
  await popped;
  expect(history.state.pageId).toBe('trackerChooserPage');
});

test('who signs out leaves no question behind, and a page that takes no taps', async () => {
  await signIn('anna.berg');
  running.app.setTracker(getTrackers()[0]);
  await open('mapPage');
  const $button = $('<button style="height: 100px">Routes</button>');
  running.container.getPage('mapPage')!.get$Dom().append($button);
  const { x, y } = $button[0].getBoundingClientRect();
  const isInReach = () => document.elementFromPoint(x + 9, y + 9) === $button[0];
  expect(isInReach()).toBe(true);
  const answer = vi.fn();
  running.uiManager.confirm('Block the engine?').fail(answer);
  running.app.changeUser();
  expect([document.querySelector('dialog'), isInReach()]).toEqual([null, false]);
  await expect.poll(() => answer.mock.calls.length).toBe(1);
});

describe('what stands in front of a page', () => {
  const answer = vi.fn();
  const ask = (question: string) =>
    running.uiManager
      .confirm(question)
      .done(() => answer(`${question} Yes`))
      .fail(() => answer(`${question} No`));

  beforeEach(async () => {
    answer.mockClear();
    await signIn('anna.berg');
    running.app.setTracker(getTrackers()[0]);
    await open('mainMenuPage');
    await open('mapPage');
  });
  afterEach(() => void takeAway());

  test('goes when the user leaves the page through the history, but for messages that he has not read', async () => {
    ask('Block the engine?');
    ask('Siren on?');
    running.uiManager.alert('Sent');
    history.back();
    await isOpen('mainMenuPage');
    await expect.poll(readDialog).toBe('Sent');
    await settle();
    expect(answer.mock.calls).toEqual([['Block the engine? No'], ['Siren on? No']]);
    history.forward();
    await isOpen('mapPage');
    await expect.poll(readDialog).toBeUndefined();
  });

  test('is no question when an answer has led its user on; a message stays', async () => {
    ask('Block the engine?');
    running.uiManager.alert('Saved');
    running.container.back();
    await isOpen('mainMenuPage');
    await expect.poll(readDialog).toBe('Saved');
    await settle();
    expect(answer.mock.calls).toEqual([['Block the engine? No']]);
  });

  test('a message stays also where the page stands twice in the history, as after the PIN', async () => {
    vi.spyOn(running.container.getPage('pinPage')!, 'getIsPushInHistory').mockReturnValue(false);
    running.uiManager.showPin();
    await isOpen('pinPage');
    running.app.getPinManager().validate('1234');
    running.container.getActivePage()!.goToNextPage();
    await isOpen('mapPage');
    await settle();
    running.uiManager.alert('Saved');
    running.container.back();
    await isOpen('mainMenuPage');
    await settle();
    expect(readDialog()).toBe('Saved');
    vi.restoreAllMocks();
  });

  test('goes along when it came up during the sign-in', async () => {
    vi.spyOn(running.container.getPage('loginPage')!, 'getIsPushInHistory').mockReturnValue(false);
    await open('loginPage');
    ask('Update?');
    await open('pinPage');
    running.app.getPinManager().validate('1234');
    await open('mainMenuPage');
    expect([readDialog(), answer.mock.calls]).toEqual(['Update?', []]);
    vi.restoreAllMocks();
  });

  test('is asked no more after the PIN when a renewed session has taken the page away', async () => {
    await open('mainMenuPage');
    ask('Block the engine?');
    running.uiManager.alert('Sent');
    running.uiManager.showPin();
    await isOpen('pinPage');
    running.uiManager.reEnterUser();
    running.app.getPinManager().validate('1234');
    await isOpen('mainMenuPage');
    await expect.poll(readDialog).toBe('Sent');
    await settle();
    expect(answer.mock.calls).toEqual([['Block the engine? No']]);
  });
});

describe('a lost session', () => {
  const countSignIns = async () => (await commands.readRequests(running.service, 'sf/Login.aspx')).length;

  const alert = screen.getByRole('alertdialog');

  const loseSession = async () => {
    await commands.endSessions(running.service);
    running.app.getUser().loadCheckExpireSession();
    await expect.element(alert).toHaveTextContent('New login will be now executed');
  };

  /** At once: what the user sets off must not be over before the test goes on. */
  const closeAlert = () => (alert.getByRole('button').element() as HTMLElement).click();

  beforeEach(async () => {
    running.app.changeUser();
    await signIn('anna.berg');
    running.app.getPinManager().setPin('1234');
    running.app.setTracker(getTrackers()[0]);
    await open('mapPage');
  });

  test('the user is signed in again and stands in the main menu of his tracker', async () => {
    const [tracker] = getTrackers();
    const before = await countSignIns();
    await loseSession();
    // A second failed check, and a request for another sign-in, add nothing.
    running.app.getUser().trigger(UserEvent.SESSION_FAILED);
    closeAlert();
    running.uiManager.reEnterUser();
    await isOpen('mainMenuPage');
    expect(alert.elements()).toEqual([]);
    expect(await countSignIns()).toBe(before + 1);
    expect(running.app.getTracker()).toBe(getTrackers()[0]);
    expect(running.app.getTracker()).not.toBe(tracker);
    expect(running.app.getTracker()?.getImei()).toBe(tracker.getImei());
  });

  test('who has lost his tracker meanwhile chooses another one', async () => {
    const { accounts } = await commands.readWorld(running.service);
    const { vehicles } = accounts['anna.berg'];
    const give = (own: string[]) =>
      commands.changeWorld(running.service, { accounts: { 'anna.berg': { vehicles: own } } });
    await give(vehicles.slice(1));
    await loseSession();
    closeAlert();
    await isOpen('trackerChooserPage');
    expect(running.app.getTracker()).toBeNull();
    await give(vehicles);
  });

  test('new policies are asked for before anything else', async () => {
    const [tracker] = getTrackers();
    const accept = (policyAccepted: boolean) =>
      commands.changeWorld(running.service, { vehicles: { [tracker.getImei()]: { policyAccepted } } });
    await open('mainMenuPage');
    await accept(false);
    await loseSession();
    closeAlert();
    await isOpen('policiesListFirstPage');
    await accept(true);
  });

  test('a refused account leads to the sign-in page, behind which nothing of it is left', async () => {
    await loseSession();
    const body = '<root><errorcode>100101</errorcode></root>';
    await commands.breakEvery(running.service, 'AccountInfoV2.aspx', { body });
    closeAlert();
    await isOpen('loginPage');
    expect([getTrackers(), running.app.getTracker()]).toEqual([[], null]);
  });

  test('a refusal that is not read before the sign-out signs nobody else out', async () => {
    const body = '<root><errorcode>100101</errorcode></root>';
    await commands.breakEvery(running.service, 'sf/Login.aspx', { body });
    running.uiManager.reEnterUser();
    await expect.element(alert).toBeVisible();
    running.app.changeUser();
    const next = running.app.getUser();
    await isOpen('loginPage');
    await settle();
    expect(running.app.getUser()).toBe(next);
  });

  test('while a PIN is owed, the user comes no further than the PIN page', async () => {
    await open('pinPage');
    await loseSession();
    closeAlert();
    await new Promise((resolve) => running.app.getUser().on(UserEvent.UPDATED, resolve));
    await expect.poll(() => running.container.getActivePageId(), { interval: 600 }).toBe('pinPage');
  });

  test('who has no connection stays where he is, and is signed in again when there is one', async () => {
    const check = () => running.app.getUser().loadCheckExpireSession();
    await commands.breakNext(running.service, 'checksession.aspx', 'cut');
    check();
    await commands.breakEvery(running.service, 'sf/Login.aspx', 'cut');
    await commands.breakEvery(running.service, 'selector/xml', 'cut');
    await loseSession();
    closeAlert();
    await expect.element(alert).toHaveTextContent('Connection error');
    closeAlert();
    const { billingHost } = urls;
    expect([running.container.getActivePageId(), billingHost]).toEqual([
      'mapPage',
      `${running.service}accounts/north/`,
    ]);
    await commands.repair(running.service);
    check();
    await expect.element(alert).toHaveTextContent('New login will be now executed');
    closeAlert();
    await isOpen('mainMenuPage');
  });

  test('a version that is no longer served leads to the sign-in page', async () => {
    const page = running.container.getPage<Page>('mapPage')!;
    const spins = [vi.spyOn(page, 'showSpinner').mockClear(), vi.spyOn(page, 'hideSpinner').mockClear()];
    await loseSession();
    await setVersion({ needsUpdate: true, status: 'Outdated' });
    closeAlert();
    await isOpen('loginPage');
    expect(alert.elements()).toEqual([]);
    expect(spins.map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  });
});
