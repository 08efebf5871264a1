import $ from 'jquery';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen, userEvent } from 'vitest/browser';
import { UIFactory } from '#core/ui/common/UIFactory';
import type { RestorePasswordControl } from '#core/ui/restore_by_login/RestorePasswordControl';
import { User } from '#core/user/User';
import { isOpen, open, rest, startApplication } from '#products/corvane/application/running.fixture';
import type { LoginControl } from '#products/corvane/ui/sign_in/LoginControl';

const NEW = 'New-harbour';
const SAME_USER = { keepPin: true, keepUserCache: true, createNewUser: false };

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    loginPage: 'Login',
    pinPage: 'Pin',
    trackerChooserPage: 'TrackerChooser',
    rpSetEmailPage: 'restore_password.RPSetEmail',
    rpSetPhonePage: 'restore_password.RPSetPhone',
    rpSetValidationKeyPage: 'restore_password.RPSetValidationKey',
    rpSetPasswordPage: 'restore_password.RPSetPassword',
  });
});

beforeEach(async () => {
  await commands.repair(running.service);
  running.app.changeUser();
  await isOpen('loginPage');
});

const get = (id: string) => $<HTMLInputElement>(`#${running.container.getActivePageId()} #${id}`);
const canEnter = () => get('enterButton').attr('data-state') !== 'disabled';
const getLoginControl = () => running.container.getPage('loginPage')!.ui('loginControl') as LoginControl;
const readAccount = async (login: string) => (await commands.readWorld(running.service)).accounts[login];
const changeAccount = (login: string, changes: { passwordMustChange?: boolean; password?: string }) =>
  commands.changeWorld(running.service, { accounts: { [login]: changes } });

/** Types into a field of the open page, and sends it. */
async function enter(id: string, text: string): Promise<void> {
  await userEvent.fill(get(id)[0], text);
  await userEvent.type(get(id)[0], '{Enter}');
}

async function enterPassword(password: string): Promise<void> {
  await userEvent.fill(get('passwordInput')[0], password);
  await enter('passwordInputRepeat', password);
}

async function closeAlert(): Promise<string | null> {
  const alert = screen.getByRole('alertdialog');
  await expect.element(alert).toBeVisible();
  const text = alert.getByRole('paragraph').element().textContent;
  await alert.getByRole('button').click();
  return text;
}

/** Signs in as somebody whom this phone knows from then on. */
async function signIn(login: string, pass = 'Lighthouse7'): Promise<void> {
  await userEvent.fill(get('loginInput')[0], login);
  await enter('passInput', pass);
  await isOpen('pinPage');
  running.app.getPinManager().setPin('1234');
}

async function enterKey(login: string): Promise<void> {
  await open('rpSetEmailPage');
  await enter('emailInput', `${login}@example.com`);
  await isOpen('rpSetValidationKeyPage');
  await enter('validationKeyInput', (await readAccount(login)).validationKey);
}

test('only a whole address or number can be sent', async () => {
  await open('rpSetEmailPage');
  expect([canEnter(), get('emailInput').attr('aria-invalid')]).toEqual([false, 'false']);
  await userEvent.fill(get('emailInput')[0], 'anna.berg@example');
  expect(canEnter()).toBe(false);
  await userEvent.fill(get('emailInput')[0], 'anna.berg@example.com ');
  expect(canEnter()).toBe(true);
  await screen.getByRole('link', { name: 'Forgot email?' }).click();
  await isOpen('rpSetPhonePage');
  await userEvent.fill(get('phoneInput')[0], '171392001');
  expect(canEnter()).toBe(false);
  await userEvent.fill(get('phoneInput')[0], '+49 1713920010');
  expect([canEnter(), get('phoneInput').val()]).toEqual([true, '491713920010']);
});

test.each<[string, login: string, cut: string | undefined, told: string]>([
  ['nobody', 'nobody', undefined, 'User not found'],
  ["a provider's customer", 'fleet.large', undefined, 'Error! Please, contact with your TSP'],
  ['no connection', 'anna.berg', 'selector/xml', 'Connection error. Check the network settings.'],
])('a key is not sent: %s', async (_, login, cut, told) => {
  if (cut) await commands.breakEvery(running.service, cut, 'cut');
  await open('rpSetEmailPage');
  await enter('emailInput', `${login}@example.com`);
  expect(await closeAlert()).toBe(told);
  expect([running.container.getActivePageId(), canEnter()]).toEqual(['rpSetEmailPage', true]);
});

test('a restored account is signed in with a PIN of its own, whoever was remembered', async () => {
  await signIn('anna.berg');
  await commands.breakEvery(running.service, 'selector/xml', 'cut');
  await commands.breakEvery(running.service, 'Login.aspx', 'cut');
  running.app.changeUser(SAME_USER);
  await closeAlert();
  await commands.repair(running.service);

  await commands.breakNext(running.service, 'AccountInfoV2.aspx', { status: 500 });
  await enterKey('paul.lind');
  expect(await closeAlert()).toBe('Connection error. Check the network settings.');
  await userEvent.type(get('validationKeyInput')[0], '{Enter}');
  await isOpen('rpSetPasswordPage');
  await enterPassword(NEW);
  expect(await closeAlert()).toBe('Password was changed successfully');
  await isOpen('pinPage');
  expect((await readAccount('paul.lind')).password).toBe(NEW);
  expect([running.app.getUser().getLogin(), get('header').text()]).toEqual(['paul.lind', 'Set PIN']);
});

test('somebody can choose the password that he believed to have', async () => {
  await userEvent.fill(get('loginInput')[0], 'anna.berg');
  await enter('passInput', NEW);
  await closeAlert();
  await enterKey('anna.berg');
  await isOpen('rpSetPasswordPage');
  await enterPassword(NEW);
  await closeAlert();
  await isOpen('pinPage');
  await changeAccount('anna.berg', { password: 'Lighthouse7' });
});

test('who leaves the page for a new password is told of it, but not led on', async () => {
  await enterKey('anna.berg');
  await isOpen('rpSetPasswordPage');
  await commands.breakNext(running.service, 'AccountUpdate.aspx', 'late');
  await enterPassword(NEW);
  get('backButton')[0].click();
  await isOpen('rpSetValidationKeyPage');
  await commands.repair(running.service);
  expect(await closeAlert()).toBe('Password was changed successfully');
  await rest();
  expect(running.container.getActivePageId()).toBe('rpSetValidationKeyPage');
  expect($('#rpSetPasswordPage #passwordInput').val()).toBe('');
  await changeAccount('anna.berg', { password: 'Lighthouse7' });
});

test('the history leads nobody to a new password for no account', async () => {
  running.container.setActivePageId('rpSetPasswordPage');
  await rest();
  expect(running.container.getActivePageId()).toBe('loginPage');
});

/** Somebody takes the phone up hours after it was put away. */
function findPhone(): void {
  running.uiManager.onWindowDeactivate();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 4 * 3_600_000);
  running.uiManager.onWindowActivate();
  clock.mockRestore();
}

test('a remembered user whose password has expired stays remembered, and the page behind his PIN', async () => {
  await signIn('anna.berg');
  await changeAccount('anna.berg', { passwordMustChange: true });
  running.app.changeUser(SAME_USER);
  const refresh = screen.getByRole('button', { name: 'REFRESH PASSWORD' });
  await expect.element(refresh).toBeVisible();
  findPhone();
  await refresh.click();
  await isOpen('pinPage');
  await userEvent.keyboard('1234');
  await isOpen('rpSetPasswordPage');
  running.uiManager.onWindowDeactivate();
  await isOpen('pinPage');
  running.uiManager.onWindowActivate();
  await userEvent.keyboard('1234');
  await isOpen('rpSetPasswordPage');

  get('backButton')[0].click();
  await isOpen('loginPage');
  await screen.getByRole('button', { name: 'REFRESH PASSWORD' }).click();
  await isOpen('pinPage');
  await userEvent.keyboard('1234');
  await isOpen('rpSetPasswordPage');
  // He is locked out while it is saved.
  await commands.breakNext(running.service, 'AccountUpdate.aspx', 'late');
  await enterPassword(NEW);
  running.uiManager.onWindowDeactivate();
  await isOpen('pinPage');
  await commands.repair(running.service);
  running.uiManager.onWindowActivate();
  await closeAlert();
  await userEvent.keyboard('1234');
  await new Promise((resolve) => running.app.getUser().on('AUTHORIZED', resolve));
  await isOpen('pinPage');
  expect(get('header').text()).toBe('Enter PIN');
  await changeAccount('anna.berg', { password: 'Lighthouse7' });
});

test('who finds the phone of somebody who was about to set a new password can not do it for him', async () => {
  await userEvent.fill(get('loginInput')[0], 'nina.vogt');
  await enter('passInput', 'Lighthouse7');
  const refresh = screen.getByRole('button', { name: 'REFRESH PASSWORD' });
  await expect.element(refresh).toBeVisible();
  findPhone();
  await expect.element(refresh).not.toBeInTheDocument();

  await enterKey('anna.berg');
  await isOpen('rpSetPasswordPage');
  findPhone();
  await isOpen('loginPage');
});

test('who finds a phone that was put away while its user signed in can not set its PIN', async () => {
  await userEvent.fill(get('loginInput')[0], 'anna.berg');
  running.uiManager.onWindowDeactivate();
  await enter('passInput', 'Lighthouse7');
  await isOpen('pinPage');
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 4 * 3_600_000);
  running.uiManager.onWindowActivate();
  clock.mockRestore();
  await isOpen('loginPage');
});

test('who finds a phone whose user could not sign in can not do it for him', async () => {
  await commands.breakEvery(running.service, 'Login.aspx', 'cut');
  await userEvent.fill(get('loginInput')[0], 'anna.berg');
  await enter('passInput', 'Lighthouse7');
  expect(await closeAlert()).toContain('Connection error');
  expect(get('passInput').val()).toBe('Lighthouse7');
  findPhone();
  expect(get('passInput').val()).toBe('');
});

test('a guest who sets a new password stays one', async () => {
  await changeAccount('anna.berg', { passwordMustChange: true });
  const guest = new User();
  await guest.authorize({ login: 'anna.berg', pass: 'Lighthouse7' });
  const url = `${window.location.origin}/?login=anna.berg&sessionid=${guest.getSessionId()}`;
  getLoginControl().authorize({ url });
  await screen.getByRole('button', { name: 'REFRESH PASSWORD' }).click();
  await isOpen('rpSetPasswordPage');
  await enterPassword(NEW);
  await closeAlert();
  await isOpen('pinPage');
  expect(running.app.getUser().getUserLoader().getIsGuest()).toBe(true);
});

test('the login alone restores a password too, and leads back from its own page', async () => {
  await import('#core/ui/restore_by_login/index');
  await open('rpSetEmailPage');
  await open('rpSetPhonePage');
  const $control = $('<div>', { id: 'short', 'data-class': 'RestorePasswordControl' });
  const control = UIFactory.createControl(
    $control.appendTo('#rpSetPhonePage'),
    running.uiManager,
  ) as RestorePasswordControl;
  await enter('restoreInput', 'nobody');
  expect(await closeAlert()).toBe('Error while processing!');
  expect(get('restoreInput').val()).toBe('nobody');
  await enter('restoreInput', 'anna.berg ');
  expect(await closeAlert()).toMatch('Your request has arrived.');
  await isOpen('rpSetEmailPage');

  await open('rpSetPhonePage');
  control.restore('anna.berg');
  await open('rpSetValidationKeyPage');
  expect(await closeAlert()).toMatch('Your request has arrived.');
  expect(running.container.getActivePageId()).toBe('rpSetValidationKeyPage');
  $('#short').remove();
});
