import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen, userEvent } from 'vitest/browser';
import { Deferred } from '#core/base/Deferred';
import { build } from '#core/ui/common/page.fixture';
import type { TextInput } from '#core/ui/common/TextInput';
import type { LoginControl as CoreLoginControl } from '#core/ui/sign_in/LoginControl';
import { User } from '#core/user/User';
import { installer } from '#platform/installer';
import { settings } from '#platform/settings';
import { isOpen, open, settle, startApplication } from '#products/corvane/application/running.fixture';
import type { LoginControl } from './LoginControl';

type Fault = Parameters<typeof commands.breakEvery>[2];

const REMEMBERED = { keepPin: true, keepUserCache: true };
const SAME_USER = { ...REMEMBERED, createNewUser: false };

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    loginPage: 'Login',
    pinPage: 'Pin',
    rpSetEmailPage: 'Page',
    rpSetPasswordPage: 'Page',
  });
});

beforeEach(async () => {
  await commands.repair(running.service);
  await setVersion({ needsUpdate: false });
  running.app.changeUser();
  await isOpen('loginPage');
});

const setVersion = (clientVersion: { needsUpdate: boolean; status?: string; message?: string }) =>
  commands.changeWorld(running.service, { clientVersion });

const getControl = () => running.container.getPage('loginPage')!.ui('loginControl') as LoginControl;

const login = screen.getByRole('textbox', { name: 'Login:' });
const pass = screen.getByRole('textbox', { name: 'Password:' });
const eye = screen.getByRole('button', { name: 'Show password' });
const enter = screen.getByRole('button', { name: 'Sign In' });
const alert = screen.getByRole('alertdialog');

/** Without the style sheets it has no size. */
const tapEye = () => (eye.element() as HTMLElement).click();
const passInput = () => document.getElementById('passInput') as HTMLInputElement;
const hasFocus = (id: string) => expect.poll(() => document.activeElement?.id).toBe(id);
const isWaiting = () => running.container.getPage('loginPage')!.ui('spinner')!.getVisible();

async function signIn(user: string, password = 'Lighthouse7'): Promise<void> {
  await login.fill(user);
  await pass.fill(password);
  await userEvent.type(pass, '{Enter}');
}

/** Answers what the alert says, and presses one of its buttons. */
async function answerAlert(button = 'OK!'): Promise<string | null> {
  await expect.element(alert).toBeVisible();
  const text = alert.getByRole('paragraph').element().textContent;
  await alert.getByRole('button', { name: button }).click();
  return text;
}

test('a wrong password is told, and what was typed can be mended', async () => {
  await signIn('anna.berg ', 'Lighthouse');
  expect(await answerAlert()).toBe('Authorization error');
  expect(isWaiting()).toBe(false);
  tapEye();
  expect(passInput().type).toBe('text');
  await userEvent.type(pass, '7{Enter}');
  await isOpen('pinPage');
  expect([passInput().value, passInput().type]).toEqual(['', 'password']);
});

test.each<[string, path: string, Fault, told: string]>([
  ['a dead server', 'sf/Login.aspx', 'cut', 'Connection error. Check the network settings.'],
  [
    'an account that does not load',
    'sf/AccountInfoV2.aspx',
    { status: 500 },
    'Error loading user information.',
  ],
])('%s is told, and nothing has to be typed again', async (_, path, fault, told) => {
  if (fault === 'cut') await commands.breakEvery(running.service, 'selector/xml', fault);
  await commands.breakEvery(running.service, path, fault);
  await signIn('anna.berg');
  expect(await answerAlert()).toBe(told);
  await commands.repair(running.service);
  await userEvent.type(pass, '{Enter}');
  await isOpen('pinPage');
  expect(isWaiting()).toBe(false);
});

test('the user sees that he has to wait until the next page stands', async () => {
  const isWaitingAfterLoad = new Promise((resolve) =>
    getControl().on('END_USER_LOAD', () => setTimeout(() => resolve(isWaiting()), 50)),
  );
  await signIn('anna.berg');
  expect(await isWaitingAfterLoad).toBe(true);
  await isOpen('pinPage');
  expect(isWaiting()).toBe(false);
});

test('who presses "Sign In" again while his account or the next page is on its way is signed in once', async () => {
  await commands.breakNext(running.service, 'AccountInfoV2.aspx', 'late');
  await signIn('anna.berg');
  await expect.poll(() => running.app.getUser().getSessionId()).toBeDefined();
  const authorize = vi.spyOn(running.app.getUser(), 'authorize');
  getControl().onEnterButtonClick();
  await commands.repair(running.service);
  await expect.poll(() => getControl().isSeen()).toBe(false);
  passInput().value = 'Lighthouse';
  getControl().onEnterButtonClick();
  await isOpen('pinPage');
  expect(authorize).not.toHaveBeenCalled();
});

test('what is missing is asked for, and the remembered password never stands in for it', async () => {
  await enter.click();
  await hasFocus('loginInput');
  await userEvent.type(login, 'anna.berg{Enter}');
  await hasFocus('passInput');
  expect(alert.elements()).toEqual([]);
});

test('a remembered password signs in by itself, and nobody can read it', async () => {
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
  await commands.breakNext(running.service, 'sf/Login.aspx', 'hang');
  running.app.changeUser(SAME_USER);
  await isOpen('loginPage');
  await expect.poll(() => passInput().value).toBe('Lighthouse7');
  expect(isWaiting()).toBe(true);
  expect(eye.elements()).toEqual([]);
  await userEvent.type(pass, 'x');
  tapEye();
  expect([passInput().value, passInput().type]).toEqual(['x', 'text']);
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(passInput().value).not.toContain('Light');
  getControl().ui<TextInput>('passInput')!.setText('');
  running.app.getUser().release();
  expect([isWaiting(), alert.elements().length]).toEqual([false, 0]);
});

test('a session in the address that is gone leaves the remembered user his sign-in', async () => {
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
  history.replaceState(history.state, '', '?sessionid=gone&login=x');
  const loaded = new Promise((resolve) =>
    getControl().on('END_USER_LOAD', (_, { success }) => resolve(success)),
  );
  running.app.changeUser(SAME_USER);
  expect([await loaded, alert.elements()]).toEqual([true, []]);
  await isOpen('pinPage');
});

test('the remembered user is signed in, too, when the one before him has come no further than this page', async () => {
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
  history.replaceState(history.state, '', '?sessionid=any&login=x');
  await commands.breakEvery(running.service, 'selector/xml', 'cut');
  await commands.breakEvery(running.service, 'sf/Login.aspx', 'cut');
  running.app.changeUser(REMEMBERED);
  await expect.element(alert).toHaveTextContent('Connection error');
  await commands.repair(running.service);
  running.app.changeUser(REMEMBERED);
  await isOpen('pinPage');
  expect(isWaiting()).toBe(false);
});

test('a remembered password is good for its own login only', async () => {
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
  await commands.breakNext(running.service, 'sf/Login.aspx', 'hang');
  running.app.changeUser(SAME_USER);
  await expect.poll(() => passInput().value).toBe('Lighthouse7');
  await userEvent.fill(login, 'Anna.berg');
  expect(passInput().value).toBe('');
  running.app.getUser().release();
});

test('the next user finds the page from its top', async () => {
  const $page = running.container.getPage('loginPage')!.get$Dom();
  $page.css({ height: 100, overflow: 'auto' }).scrollTop(50);
  expect($page.scrollTop()).toBe(50);
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.changeUser();
  await isOpen('loginPage');
  expect($page.scrollTop()).toBe(0);
  $page.removeAttr('style');
});

test('an expired password has to be changed first', async () => {
  const expired = screen.getByRole('alert');
  await signIn('nina.vogt');
  await expect.element(expired).toHaveTextContent('Your password is expired');
  await expired.getByRole('button').click();
  await isOpen('rpSetPasswordPage');
  running.app.changeUser();
  await isOpen('loginPage');
  expect(expired.elements()).toEqual([]);
});

test('nobody changes the expired password of a remembered user without his PIN', async () => {
  const setExpired = (passwordMustChange: boolean) =>
    commands.changeWorld(running.service, { accounts: { 'anna.berg': { passwordMustChange } } });
  await signIn('anna.berg');
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
  await setExpired(true);
  running.app.changeUser(SAME_USER);
  await screen.getByRole('alert').getByRole('button').click();
  await isOpen('pinPage');
  await userEvent.keyboard('1234');
  await isOpen('rpSetPasswordPage');
  await setExpired(false);
});

test('a forgotten password leads to its recovery, when that page has come', async () => {
  const loaded = new Deferred<[], []>();
  const load = vi.spyOn(running.uiManager, 'loadPages').mockReturnValue(loaded);
  await screen.getByRole('link', { name: 'Forgot password?' }).click();
  expect(isWaiting()).toBe(true);
  loaded.resolve();
  expect(isWaiting()).toBe(false);
  load.mockRestore();
  await isOpen('rpSetEmailPage');
});

const OLD = 'This version is no longer supported. Please update.';

test.each<[status: string, message: string, told: string, button: string, goesOn: boolean, updates: boolean]>(
  [
    ['Retiring', 'Soon', 'Soon', 'Cancel', true, false],
    ['Retiring', '', OLD, 'Update', true, true],
    ['Outdated', 'Too old', 'Too old', 'OK!', false, true],
    ['', '', OLD, 'OK!', false, true],
  ],
)('a version that is "%s" (%s): %s, %s', async (status, message, told, button, goesOn, updates) => {
  const install = vi.spyOn(installer, 'install').mockResolvedValue();
  const [began, ended] = [vi.fn(), vi.fn()];
  getControl().on('END_AUTHORIZATION', ended).on('BEGIN_USER_LOAD', began);
  await setVersion({ needsUpdate: true, status, message });
  await signIn('anna.berg');
  expect(await answerAlert(button)).toBe(told);
  await settle();
  expect([ended, began, install].map(({ mock }) => mock.calls.length > 0)).toEqual([goesOn, goesOn, updates]);
  install.mockRestore();
});

test('a deployment with a page in a store has its users update there', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  settings.storePage = 'https://store.example/telematics';
  getControl().goToMarket();
  settings.storePage = '';
  expect(String(open.mock.calls[0][0])).toBe('https://store.example/telematics');
  open.mockRestore();
});

test('a session in the address is good for one sign-in', async () => {
  const user = new User();
  await user.authorize({ login: 'anna.berg', pass: 'Lighthouse7' });
  user.getUserLoader().clearAllCache();
  const { href } = window.location;
  history.replaceState(null, '', `?login=anna.berg&sessionid=${user.getSessionId()}`);
  const [control] = build<LoginControl>('<div data-class="LoginControl"></div>');
  expect(control.authorize()).toBe(true);
  expect(control.authorize()).toBe(false);
  await expect.poll(() => running.app.getUser().getSessionId()).toBe(user.getSessionId());
  expect(control.authorize()).toBe(false);
  history.replaceState(null, '', href);
});

test('who comes by the same address once more needs the PIN that was set for its session', async () => {
  const user = new User();
  await user.authorize({ login: 'anna.berg', pass: 'Lighthouse7' });
  const url = `https://phone.example/?login=anna.berg&sessionid=${user.getSessionId()}`;
  for (const asked of ['Set PIN', 'Enter PIN']) {
    getControl().authorize({ url });
    await expect.element(screen.getByRole('heading', { name: asked })).toBeVisible();
    // Who looks away for a moment has no password to come back with.
    running.uiManager.onWindowDeactivate();
    running.uiManager.onWindowActivate();
    await settle();
    await expect.element(screen.getByRole('heading', { name: asked })).toBeVisible();
    running.app.getPinManager().setPin('1234');
    await open('loginPage');
  }
});

test.each([
  ['false', false],
  ['true', true],
  [null, true],
])('the PIN lock after a sign-in when its switch is %s', (stored, isOn) => {
  const storage = running.app.getLocalStorage();
  if (stored) storage.setItem('pinEnabled', stored);
  else storage.removeItem('pinEnabled');
  getControl().authorize();
  expect([running.uiManager.getPinEnabled(), storage.getItem('pinEnabled')]).toEqual([isOn, String(isOn)]);
});

test('the notice on cookies stays away once it was read', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await screen.getByRole('link', { name: 'To learn more' }).click();
  expect(String(open.mock.calls[0][0])).toMatch(/privacypolicy\.aspx\?locale=\w+$/);
  open.mockRestore();

  const notice = running.container.getPage('loginPage')!.ui('cookiesCloseBlock')!;
  await screen.getByRole('button', { name: 'OK!' }).click();
  await expect.poll(() => notice.getVisible()).toBe(false);
  notice.setVisible(true);
  build('<div id="loginControl" data-class="LoginControl"></div>');
  expect(notice.getVisible()).toBe(false);
});

test('a form with a switch for the password, as other products have it', async () => {
  const [control] = build<CoreLoginControl>(`
    <div data-class="core.ui.LoginControl" data-skin="_inner"><form id="loginForm">
      <input type="text" id="loginInput"><input type="password" id="passInput"><i id="customCheckbox"></i>
    </form></div>`);
  const [input, toggle] = ['passInput', 'customCheckbox'].map((id) => control.jq(id));
  toggle.trigger('vclick');
  expect([input.attr('type'), toggle.attr('class')]).toEqual(['text', 'halvern-Eye-Icon-Show']);
  toggle.trigger('vclick');
  expect([input.attr('type'), toggle.attr('class')]).toEqual(['password', 'halvern-Eye-Icon-Hide']);

  await setVersion({ needsUpdate: true });
  const ended = new Promise((resolve) => control.on('END_AUTHORIZATION', (_, outcome) => resolve(outcome)));
  control.jq('loginInput').val('anna.berg');
  input.val('Lighthouse7');
  control.jq('loginForm').trigger('submit');
  expect(await ended).toMatchObject({ success: false, isHttpError: false, needUpdate: true });
});
