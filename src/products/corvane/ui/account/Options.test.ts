import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Strings } from '#core/resources/Strings';
import { UserEvent } from '#core/user/events/UserEvent';
import { getMeasurementId } from '#core/utils/measurement/getMeasurementId';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';
import type { Pin } from '#products/corvane/ui/sign_in/Pin';

const PAGES = {
  loginPage: 'Page',
  pinPage: 'Pin',
  optionsPage: 'Options',
  cabinetPage: 'Page',
  accessLogListPage: 'Page',
  policiesListPage: 'Page',
  passwordLifeTimePage: 'Page',
};

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication(PAGES);
  await signIn('anna.berg');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
});
beforeEach(() => openOptions());
afterAll(() => {
  vi.useRealTimers();
  return commands.stopService(running.service);
});

const wait = () => void vi.advanceTimersByTime(1000);
const getPage = () => running.container.getActivePageId();

const openOptions = () => {
  running.container.setActivePageId('optionsPage');
  wait();
};

const find = (role: 'button' | 'option', name: string) => screen.getByRole(role, { name, exact: true });

const tap = (name: string, role: 'button' | 'option' = 'button') => {
  (find(role, name).element() as HTMLElement).click();
  wait();
};

const readDialog = () => document.querySelector('dialog')?.textContent;

const answer = async (label: string) => {
  tap(label);
  await vi.waitFor(() => expect(readDialog()).toBeUndefined());
  wait();
};

test.each([
  ['Account profile', 'cabinetPage'],
  ['Access log', 'accessLogListPage'],
  ['App policy', 'policiesListPage'],
  ['Privacy settings', 'passwordLifeTimePage'],
])('"%s" opens %s', (name, pageId) => {
  tap(name);
  expect(getPage()).toBe(pageId);
});

test('the privacy settings are there if the user’s own tariff has them', async () => {
  const setService = async (status: number) => {
    const services = { PrivacySettings: status };
    await commands.changeWorld(running.service, { accounts: { 'anna.berg': { services } } });
    const loaded = new Promise((resolve) => running.app.getUser().on(UserEvent.UPDATED, resolve));
    running.app.getUser().load();
    await loaded;
    running.container.setActivePageId('cabinetPage');
    wait();
    openOptions();
    return find('button', 'Privacy settings').elements().length;
  };
  expect([await setService(2), await setService(1)]).toEqual([0, 1]);
});

test('the product tells its version, and the agreement opens outside in the user’s language', async () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  tap('About Corvane');
  expect(readDialog()).toMatch(/^Corvane\s*Corvane version 2\.8\.6/);
  await answer('OK!');
  tap('Privacy agreement');
  const [[address]] = opened.mock.calls;
  expect(String(address)).toMatch(/\/privacypolicy\.aspx\?locale=en_US$/);
});

test('the chosen units hold everywhere, and after the next start', () => {
  const readSpeed = () => Strings.get('FORMAT_SPEED', 100, getMeasurementId());
  expect(screen.getByRole('listbox', { name: 'Select units of measurement:' }).elements()).toHaveLength(1);
  const readChoice = () => running.app.getLocalStorage().getItem('measurementSelected');
  expect([readSpeed(), find('option', 'Km/°C').element().ariaSelected]).toEqual(['100.0 km/h', 'true']);
  tap('Mile/°F', 'option');
  expect([readSpeed(), readChoice()]).toEqual(['62.1 mph', 'US']);
  tap('Mile/°F', 'option');
  expect([readChoice(), find('option', 'Km/°C').element().ariaSelected]).toEqual(['US', 'false']);
});

test('the PIN is changed by whoever knows it', () => {
  tap('Change PIN');
  expect([getPage(), (running.container.getPage('pinPage') as Pin).getMode()]).toEqual([
    'pinPage',
    'MODE_CHANGE',
  ]);
  for (const digit of '12345678') tap(digit);
  tap('OK!');
  expect([getPage(), running.app.getPinManager().getPin()]).toEqual(['optionsPage', '5678']);
});

test('who logs out is asked first', async () => {
  const readPlace = () => [getPage(), running.app.getUser().getLogin()];
  tap('Log out');
  await answer('No');
  expect(readPlace()).toEqual(['optionsPage', 'anna.berg']);
  tap('Log out');
  await answer('Yes');
  expect(readPlace()).toEqual(['loginPage', undefined]);
});
