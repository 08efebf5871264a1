import { beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Strings } from '#core/resources/Strings';
import { UserEvent } from '#core/user/events/UserEvent';
import {
  getPageId,
  isOpen,
  open,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';
import type { Pin } from '#products/corvane/ui/sign_in/Pin';

const { app, service, container } = await startApplication({
  loginPage: 'Page',
  pinPage: 'Pin',
  optionsPage: 'Options',
  cabinetPage: 'Page',
  accessLogListPage: 'Page',
  policiesListPage: 'Page',
  passwordLifeTimePage: 'Page',
});
await signIn('anna.berg');

beforeEach(() => open('optionsPage'));

const find = (role: 'button' | 'option', name: string) => screen.getByRole(role, { name, exact: true });
const readDialog = () => document.querySelector('dialog')?.textContent;

test.each([
  ['Account profile', 'cabinetPage'],
  ['Access log', 'accessLogListPage'],
  ['App policy', 'policiesListPage'],
  ['Privacy settings', 'passwordLifeTimePage'],
])('"%s" opens %s', async (name, pageId) => {
  await tap(name);
  await isOpen(pageId);
});

test('the privacy settings are there if the user’s own tariff has them', async () => {
  const setService = async (status: number) => {
    const services = { PrivacySettings: status };
    await commands.changeWorld(service, { accounts: { 'anna.berg': { services } } });
    const loaded = new Promise((resolve) => app.getUser().on(UserEvent.UPDATED, resolve));
    app.getUser().load();
    await loaded;
    await open('cabinetPage');
    await open('optionsPage');
  };
  const countRows = () => find('button', 'Privacy settings').elements().length;
  await setService(2);
  await expect.poll(countRows).toBe(0);
  await setService(1);
  await expect.poll(countRows).toBe(1);
});

test('the product tells its version, and the agreement opens outside in the user’s language', async () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  await tap('About Corvane');
  expect(readDialog()).toMatch(/^Corvane\s*Corvane version 2\.8\.6/);
  await tap('OK!');
  await tap('Privacy agreement');
  const [[address]] = opened.mock.calls;
  expect(String(address)).toMatch(/\/privacypolicy\.aspx\?locale=en_US$/);
});

test('the chosen units hold everywhere, and after the next start', async () => {
  const readSpeed = () => Strings.get('FORMAT_SPEED', 100);
  expect(screen.getByRole('listbox', { name: 'Select units of measurement:' }).elements()).toHaveLength(1);
  const readChoice = () => app.getLocalStorage().getItem('measurementSelected');
  expect([readSpeed(), find('option', 'Km/°C').element().ariaSelected]).toEqual(['100.0 km/h', 'true']);
  await tap('Mile/°F', 'option');
  expect([readSpeed(), readChoice()]).toEqual(['62.1 mph', 'US']);
  await tap('Mile/°F', 'option');
  expect([readChoice(), find('option', 'Km/°C').element().ariaSelected]).toEqual(['US', 'false']);
});

test('the PIN is changed by whoever knows it', async () => {
  await tap('Change PIN');
  expect([getPageId(), container.getPage<Pin>('pinPage')!.getMode()]).toEqual(['pinPage', 'MODE_CHANGE']);
  for (const digit of '12345678') await tap(digit);
  await tap('OK!');
  expect([getPageId(), app.getPinManager().getPin()]).toEqual(['optionsPage', '5678']);
});

test('who logs out is asked first', async () => {
  const readPlace = () => [getPageId(), app.getUser().getLogin()];
  await tap('Log out');
  await tap('No');
  expect(readPlace()).toEqual(['optionsPage', 'anna.berg']);
  await tap('Log out');
  await tap('Yes');
  expect(readPlace()).toEqual(['loginPage', undefined]);
});
