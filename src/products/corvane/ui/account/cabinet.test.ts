import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands, page as screen, userEvent } from 'vitest/browser';
import { rejected } from '#core/base/Deferred';
import type { Page } from '#core/ui/common/Page';
import type { TextInput } from '#core/ui/common/TextInput';
import { UserEvent } from '#core/user/events/UserEvent';
import { signInCache } from '#core/user/signInCache';
import { hurryUntil } from '#platform/answers.fixture';
import {
  getPageId,
  readDialog,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const PAGES = {
  loginPage: 'Page',
  pinPage: 'Pin',
  mainMenuPage: 'Page',
  optionsPage: 'Page',
  cabinetPage: 'Cabinet',
  cabinetTrackerEditorPage: 'CabinetTrackerEditor',
  cabinetLoginEditorPage: 'CabinetLoginEditor',
};
const RENAMED = 'Tracker name has been modified successfully.';
const FAILED = 'Error while processing!';
const NEW_PASSWORD = 'Harbour12';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication(PAGES);
  await signIn('anna.berg');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  selectTracker(0);
});
afterEach(async () => {
  await commands.repair(running.service);
  vi.advanceTimersByTime(10_000);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});
afterAll(() => {
  vi.useRealTimers();
});

/** Seconds go by at once. */
const wait = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);

const find = (id: string) => (running.container.getActivePage() as Page).ui<TextInput>(id)!;

const open = (pageId: string) => {
  running.container.setActivePageId(pageId);
  wait(1);
  expect(getPageId()).toBe(pageId);
};

const tap = (name: string) => {
  (screen.getByRole('button', { name }).element() as HTMLElement).click();
  wait(1);
};

const type = (id: string, text: string) => {
  const input = find(id).getInput();
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  wait(0.01);
};

const canSave = () => !find('saveButton').getDisabled();

const readRows = () => {
  const rows = [...document.querySelectorAll<HTMLElement>('#cabinetPage #rows > *')];
  return rows
    .filter((row) => row.checkVisibility())
    .map((row) =>
      [...row.children]
        .map((part) => part.textContent)
        .join(' ')
        .trim(),
    );
};

const setServices = async (services: Record<string, number>) => {
  await commands.changeWorld(running.service, { accounts: { 'anna.berg': { services } } });
  const loaded = new Promise((resolve) => running.app.getUser().on(UserEvent.UPDATED, resolve));
  running.app.getUser().load();
  await loaded;
};

test('the summary tells what the user’s tariff allows', async () => {
  open('cabinetPage');
  const name = 'Tracker name: Silver estate';
  expect(readRows()).toEqual([
    'Login: anna.berg',
    name,
    'Rate: Complete',
    expect.stringMatching(/^Valid until: 01\.\d\d\.\d{4}$/),
    'Auto-renewal: Yes',
  ]);
  selectTracker(2);
  open('optionsPage');
  open('cabinetPage');
  expect(readRows().slice(1)).toContain('Auto-renewal: No');
  selectTracker(0);
  await setServices({ BillingInfo: 2, LoginPasswordChange: 2 });
  open('optionsPage');
  open('cabinetPage');
  expect([readRows(), screen.getByRole('button', { name: 'Login' }).elements()]).toEqual([
    ['Login: anna.berg', name],
    [],
  ]);
  await setServices({ BillingInfo: 1, LoginPasswordChange: 1 });
});

const lockWhileTyping = (pageId: string, field: string, text: string) => {
  open(pageId);
  type(field, text);
  open('pinPage');
  running.app.getPinManager().validate('1234');
  open(pageId);
  expect(find(field).getText()).toBe(text);
};

test('a name that is typed outlasts the PIN lock', () =>
  lockWhileTyping('cabinetTrackerEditorPage', 'trackerNameInput', 'Green estate'));

test('a new name is saved, told of, and shown on the page before', async () => {
  open('cabinetPage');
  tap('Tracker name');
  expect([getPageId(), find('trackerNameInput').getText()]).toEqual([
    'cabinetTrackerEditorPage',
    'Silver estate',
  ]);
  const { maxLength } = find('trackerNameInput').getInput();
  const verdicts = ['', 'x'.repeat(maxLength + 1), 'x'.repeat(maxLength)].map((name) => {
    type('trackerNameInput', name);
    return canSave();
  });
  expect(verdicts).toEqual([false, false, true]);
  type('trackerNameInput', 'Grey estate');
  tap('Save');
  await hurryUntil(() => expect(readDialog()).toBe(RENAMED));
  await hurryUntil(() => expect(getPageId()).toBe('cabinetPage'));
  expect(readRows()[1]).toBe('Tracker name: Grey estate');
});

test('who has to enter his PIN while a name is saved is led back all the same', async () => {
  open('cabinetPage');
  open('cabinetTrackerEditorPage');
  type('trackerNameInput', 'Old estate');
  await commands.breakNext(running.service, 'TrackerUpdate.aspx', 'late');
  tap('Save');
  open('pinPage');
  await commands.repair(running.service);
  await hurryUntil(() => expect(readDialog()).toBe(RENAMED));
  running.app.getPinManager().validate('1234');
  running.container.setActivePageId('cabinetTrackerEditorPage');
  await hurryUntil(() => expect(getPageId()).toBe('cabinetPage'));
});

test('the name of a vehicle that has left the account can not be saved', () => {
  open('cabinetTrackerEditorPage');
  const [car] = running.app.getTrackerManager().getTrackers().toArray();
  const verdicts = [null, car].map((tracker) => {
    running.app.setTracker(tracker);
    return canSave();
  });
  expect(verdicts).toEqual([false, true]);
});

test('a name that is refused stays in its field, and who has left is not led back', async () => {
  open('cabinetPage');
  open('cabinetTrackerEditorPage');
  type('trackerNameInput', 'Estate');
  await commands.breakNext(running.service, 'TrackerUpdate.aspx', { status: 500 });
  const [button] = find('saveButton').get$Dom();
  button.focus();
  tap('Save');
  // Browsers do so with what can't be used, when they draw it next.
  button.blur();
  await hurryUntil(() => expect(readDialog()).toBe(FAILED));
  document.querySelector('dialog')!.close();
  expect([getPageId(), find('trackerNameInput').getText(), canSave()]).toEqual([
    'cabinetTrackerEditorPage',
    'Estate',
    true,
  ]);
  await hurryUntil(() => expect(document.activeElement).toBe(button));
  tap('Save');
  open('cabinetPage');
  await hurryUntil(() => expect(readDialog()).toBe(RENAMED));
  wait(1);
  expect([getPageId(), readRows()[1]]).toEqual(['cabinetPage', 'Tracker name: Estate']);
});

test.each([
  ['anna.berg', '', '', false],
  ['anna.berg', NEW_PASSWORD, '', false],
  ['anna.berg', NEW_PASSWORD, 'Harbour13', false],
  ['anna.berg', 'harbour12', 'harbour12', false],
  ['anna.berg', 'Lighthouse7', 'Lighthouse7', false],
  ['anna', NEW_PASSWORD, NEW_PASSWORD, false],
  ['anna.berg', NEW_PASSWORD, NEW_PASSWORD, true],
])('login %s with the passwords "%s" and "%s"', (login, password, repeated, isValid) => {
  open('cabinetLoginEditorPage');
  type('loginInput', login);
  type('passwordInput', password);
  type('passwordInputRepeat', repeated);
  expect(canSave()).toBe(isValid);
  const isMistaken = Boolean(password && repeated) && !isValid && login !== 'anna';
  expect([find('passwordInput').getError(), find('passwordInputRepeat').getError()]).toEqual([
    isMistaken,
    isMistaken,
  ]);
  // Only a password that breaks the rule has it in red.
  const $rule = find('passwordInput').get$Dom().nextAll('p');
  expect($rule.hasClass('halvern-Field-Hint-Kept')).toBe(password !== 'harbour12');
  open('optionsPage');
  open('cabinetLoginEditorPage');
  expect([find('passwordInput').getText(), find('passwordInputRepeat').getText()]).toEqual(['', '']);
});

test('the keys that read "Next" and "Done" lead to the next field, and out of the last one', async () => {
  open('cabinetLoginEditorPage');
  find('loginInput').get$Dom()[0].focus();
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement?.id).toBe('passwordInput');
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement?.id).toBe('passwordInputRepeat');
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(document.body);
});

test('each eye tells which password it shows', () => {
  open('cabinetLoginEditorPage');
  const eyes = screen.getByRole('button', { name: 'Show password' }).elements();
  expect(eyes.map((eye) => eye.ariaDescribedByElements?.[0]?.textContent.trim())).toEqual([
    'Password:',
    'Repeat password:',
  ]);
});

test('a login that is typed outlasts the PIN lock', () =>
  lockWhileTyping('cabinetLoginEditorPage', 'loginInput', 'anna.lund'));

const change = (login: string, password: string) => {
  open('cabinetLoginEditorPage');
  type('loginInput', login);
  type('passwordInput', password);
  type('passwordInputRepeat', password);
  tap('Save');
};

test('who can not save a new login without a password is led to that', () => {
  open('cabinetLoginEditorPage');
  type('loginInput', 'anna.lund');
  tap('Save');
  expect(document.activeElement!.id).toBe('passwordInput');
});

test('who changes his login and password goes on with them, and keeps his PIN', async () => {
  const session = running.app.getUser().getSessionId();
  change('anna.lund', NEW_PASSWORD);
  // While it is saved, a finger on the button does nothing.
  await screen.elementLocator(find('saveButton').get$Dom()[0]).click({ force: true });
  await hurryUntil(() => expect(getPageId()).toBe('mainMenuPage'));
  expect(readDialog()).toBe('Editing completed successfully');
  expect(running.app.getUser().getSessionId()).not.toBe(session);
  expect(signInCache.load('loginPass')).toEqual({ login: 'anna.lund', pass: NEW_PASSWORD });
  expect(running.app.getPinManager().validate('1234')).toBe(true);
  expect(await commands.readRequests(running.service, 'UserUpdate.aspx')).toHaveLength(1);
});

test('the new sign-in follows wherever its user is', async () => {
  const session = running.app.getUser().getSessionId();
  change('anna.berg', 'Lighthouse8');
  open('cabinetPage');
  await hurryUntil(() => expect(running.app.getUser().getSessionId()).not.toBe(session));
  wait(1);
  expect(getPageId()).toBe('cabinetPage');
});

test('who can not be signed in anew has to do it himself', async () => {
  change('anna.berg', 'Lighthouse9');
  await commands.breakEvery(running.service, 'Login.aspx', { status: 500 });
  await hurryUntil(() => expect(readDialog()).toMatch(/^Service temporarily unavailable/));
  await hurryUntil(() => expect(getPageId()).toBe('loginPage'));
  expect([running.app.getPinManager().getPin(), signInCache.load('loginPass')]).toEqual(['', undefined]);
});

test('a guest goes on with the session that he came with', async () => {
  const user = running.app.getUser();
  const signedIn = signIn('paul.lind');
  await hurryUntil(() => expect(user.getTrackersImei()).toHaveLength(1));
  await signedIn;
  selectTracker(0);
  const session = user.getSessionId();
  await user.authorize({ url: `https://example.com/?login=paul.lind&sessionid=${session}` });
  change('paul.lindt', NEW_PASSWORD);
  await hurryUntil(() => expect(getPageId()).toBe('mainMenuPage'));
  expect([user.getLogin(), user.getSessionId()]).toEqual(['paul.lindt', session]);
});

test('who could not leave finds what he has typed', () => {
  open('cabinetPage');
  open('cabinetLoginEditorPage');
  find('loginInput').setText('somebody');
  const refuse = vi
    .spyOn(running.container.getPage<Page>('cabinetPage')!, 'doActivate')
    .mockReturnValue(rejected());
  running.container.setActivePageId('cabinetPage');
  wait(1);
  refuse.mockRestore();
  expect(getPageId()).toBe('cabinetLoginEditorPage');
  expect(find('loginInput').getText()).toBe('somebody');
});
