import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { IApplication } from '#core/application/IApplication';
import { resolved } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { PinManager } from '#core/user/PinManager';
import { BaseUIManager } from './BaseUIManager';
import { Page } from './Page';
import type { PageContainer } from './PageContainer';
import './PageContainer';

class PinPage extends Page {
  static {
    Classes.createClass(PinPage, 'core.ui.common.PinPage');
  }
  protected override m_isBackAllow = false;
  protected override m_isPushInHistory = false;
  private m_mode = 'MODE_INPUT';
  getMode(): string {
    return this.m_mode;
  }
  setMode(mode: string): void {
    this.m_mode = mode;
  }
}

class Manager extends BaseUIManager {
  static {
    Classes.createClass(Manager, 'core.ui.common.Manager');
  }
  changeUser(): void {}
  reEnterUser = resolved;
  override onAppCreated(): void {
    super.onAppCreated();
    this.setCreated();
  }
}

const storage = new LocalStorage();
const pins = new PinManager();
const user = {
  getLogin: () => 'anna.berg',
  getSessionId: (): string | undefined => 'session',
  getUserLoader: () => ({ getIsGuest: () => false, rememberLoginPass: () => {} }),
};
const [changeUser, exit] = [vi.fn(), vi.fn()];
appDomain.app = Object.assign(new Observable(), {
  checkCreated: () => resolved(),
  getLocalStorage: () => storage,
  getPinManager: () => pins,
  getUser: () => user,
  changeUser,
  exit,
}) as unknown as IApplication;
appDomain.strings = { OK: 'OK', YES: 'Yes', NO: 'No', INTERNET_ERROR: 'Offline', ERROR_MESSAGE: 'Failed' };

$('<div>')
  .appendTo(document.body)
  .html(`
  <div data-class="PageContainer" data-active-page-id="loginPage">
    <div id="loginPage" data-class="Page"></div>
    <div id="pinPage" data-class="PinPage"></div>
    <div id="mapPage" data-class="Page"></div>
    <div id="optionsPage" data-class="Page"></div>
  </div>`);
const manager = create(Manager);
await manager.checkCreated();
const pages = manager.findPageContainer() as PageContainer;
const pinPage = pages.getPage<PinPage>('pinPage')!;

const wait = (milliseconds: number) => void vi.advanceTimersByTime(milliseconds);

const go = (pageId: string) => {
  pages.setActivePageId(pageId);
  wait(600);
  return pages.getActivePageId();
};

const see = (state: DocumentVisibilityState) => {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
  document.dispatchEvent(new Event('visibilitychange'));
};

/** Leaves the application and comes back. */
const leave = (milliseconds = 1000) => {
  see('hidden');
  wait(milliseconds);
  see('visible');
  wait(200);
  return pages.getActivePageId();
};

const cover = () => document.querySelector('.halvern-Cover');

beforeEach(() => {
  vi.useFakeTimers();
  manager.enablePinPermanently();
  pins.setPin('1234');
  pinPage.setMode('MODE_INPUT');
  go('mapPage');
});

afterEach(() => {
  wait(100_000);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('whoever leaves finds the PIN page, and behind it the page that he left', async () => {
  pinPage.setMode('MODE_CHANGE');
  see('hidden');
  expect(cover()).not.toBeNull();
  wait(401);
  expect([pages.getActivePageId(), pinPage.getMode()]).toEqual(['pinPage', 'MODE_INPUT']);
  wait(200);
  expect(cover()).toBeNull();
  see('visible');
  pins.validate('1234');
  pinPage.goToNextPage();
  wait(401);
  expect(pages.getActivePageId()).toBe('mapPage');
});

test('who may leave for a minute finds the lock when his phone has slept for a night', () => {
  manager.disablePin(60_000);
  see('hidden');
  // A browser's timers stand still in a phone that sleeps. Only the time of day goes on.
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  // The camera may hand its picture over first.
  manager.enablePin(10_000);
  see('visible');
  wait(600);
  expect(pages.getActivePageId()).toBe('pinPage');
});

test('nothing opens over the PIN lock until the right PIN is there', async () => {
  see('hidden');
  for (const pageId of ['mapPage', 'optionsPage']) pages.setActivePageId(pageId);
  wait(400);
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  history.back();
  await popped;
  expect(go('optionsPage')).toBe('pinPage');
  manager.hidePinPage();
  pins.validate('1111');
  expect(go('mapPage')).toBe('pinPage');
  expect(go('loginPage')).toBe('loginPage');
  expect(go('mapPage')).toBe('loginPage');
  pins.setPin('2222');
  expect(go('mapPage')).toBe('mapPage');
});

test('open questions wait behind the lock for the one who was asked', async () => {
  const answer = vi.fn();
  const text = () => document.querySelector('dialog p')?.textContent;
  for (const question of ['Block<br/>the engine?', 'Sign out?']) {
    manager
      .confirm(question)
      .done(() => answer(question, 'yes'))
      .fail(() => answer(question, 'no'));
  }
  see('hidden');
  wait(600);
  expect(text()).toBeUndefined();
  pins.validate('1234');
  go('mapPage');
  expect(text()).toBe('Block\nthe engine?');
  document.querySelector('dialog button')?.dispatchEvent(new MouseEvent('click'));
  await vi.waitFor(() => expect(text()).toBe('Sign out?'));
  see('hidden');
  wait(600);
  go('loginPage');
  wait(100);
  expect(answer.mock.calls).toEqual([
    ['Block<br/>the engine?', 'yes'],
    ['Sign out?', 'no'],
  ]);
});

test('where the page stays open after the exit, it is locked', async () => {
  // Also for who might just have left for a moment.
  manager.disablePin(15_000);
  manager.exitApp();
  document.querySelector('dialog button')?.dispatchEvent(new MouseEvent('click'));
  await vi.waitFor(() => expect(document.querySelector('dialog')).toBeNull());
  wait(600);
  expect([exit.mock.calls.length, pages.getActivePageId()]).toEqual([1, 'pinPage']);
});

test('who is just setting a PIN and leaves has to sign in again; the sign-in page is never locked', () => {
  go('pinPage');
  pinPage.setMode('MODE_NEW');
  expect([leave(), pinPage.getMode(), changeUser.mock.calls.length]).toEqual(['pinPage', 'MODE_INPUT', 1]);
  pinPage.setMode('MODE_NEW');
  pins.setPin('2222');
  expect([leave(), pinPage.getMode(), changeUser.mock.calls.length]).toEqual(['pinPage', 'MODE_INPUT', 1]);
  go('loginPage');
  expect([leave(), cover()]).toEqual(['loginPage', null]);
});

test('who signs out on the PIN page and leaves at once finds the sign-in page', () => {
  go('pinPage');
  vi.spyOn(user, 'getSessionId').mockReturnValue(undefined);
  pages.setActivePageId('loginPage');
  expect(leave()).toBe('loginPage');
});

test.each([
  {
    name: 'off for good',
    prepare: () => {
      manager.disablePinPermanently();
      manager.enablePin();
    },
    away: 1000,
    page: 'mapPage',
  },
  {
    name: 'left again at once',
    prepare: () => {
      manager.disablePin(500);
      see('hidden');
      see('visible');
    },
    away: 1000,
    page: 'pinPage',
  },
  { name: 'off for the camera', prepare: () => manager.disablePin(60_000), away: 59_000, page: 'mapPage' },
  { name: 'off for too long', prepare: () => manager.disablePin(60_000), away: 61_000, page: 'pinPage' },
  {
    name: 'off a second time',
    prepare: () => {
      manager.disablePin(60_000);
      manager.disablePin(5000);
    },
    away: 6000,
    page: 'pinPage',
  },
  {
    name: 'on again',
    prepare: () => {
      manager.disablePin(60_000);
      manager.enablePin(1000);
      wait(1000);
    },
    away: 1000,
    page: 'pinPage',
  },
])('a lock that is $name: $page', ({ prepare, away, page }) => {
  prepare();
  expect(leave(away)).toBe(page);
});

test('of a row of network errors some are told, and always the one that follows a tap', () => {
  const alert = vi.spyOn(manager, 'alert').mockReturnValue(resolved());
  const fail = manager.alertHttpError;
  const told = [0, 4000, 1500, 3000, 1000].map((pause) => {
    wait(pause);
    fail(undefined, 'httpError');
    return alert.mock.calls.splice(0).length;
  });
  expect(told).toEqual([1, 0, 1, 0, 1]);
  $(document.body).trigger('vclick');
  fail(undefined, -1, 'cancelled');
  fail(undefined, 'httpError');
  expect(alert.mock.calls.splice(0)).toHaveLength(1);
  wait(5000);
  fail(undefined, 'error', 7, '', undefined, 'No such trip');
  wait(5000);
  fail(undefined, 'exception');
  expect(alert.mock.calls.map(([text]) => text)).toEqual(['No such trip', 'Failed']);
});

test.each([
  { buttons: undefined, press: 0, answer: ['yes', undefined] },
  { buttons: undefined, press: 1, answer: ['no'] },
  { buttons: ['Update', 'Later'], press: undefined, answer: ['no'] },
  { buttons: ['A', 'B', 'C'], press: 2, answer: ['yes', 3] },
  { buttons: ['A', 'B', 'C'], press: undefined, answer: ['yes', 0] },
])(
  'a question with the buttons $buttons, answered by $press: $answer',
  async ({ buttons, press, answer }) => {
    const heard = vi.fn();
    manager
      .confirm('Sure?', '', buttons)
      .done((index) => heard('yes', index))
      .fail(() => heard('no'));
    const dialog = document.querySelector('dialog')!;
    if (press === undefined) dialog.close();
    else dialog.querySelectorAll('button')[press].click();
    await vi.waitFor(() => expect(heard.mock.calls).toEqual([answer]));
  },
);

test('what the user has just agreed to fails aloud, also soon after another error', async () => {
  const alert = vi.spyOn(manager, 'alert').mockReturnValue(resolved());
  const agreed = new Promise((resolve) => manager.confirm('Send it?').done(resolve));
  manager.alertHttpError(undefined, 'httpError');
  document.querySelector('dialog')!.close('1');
  await vi.waitFor(() => agreed);
  manager.alertHttpError(undefined, 'httpError');
  expect(alert).toHaveBeenCalledTimes(2);
});

test('a change of language reaches every control', () => {
  const read = vi.spyOn(Page.prototype, 'updateControl');
  manager.updateControls();
  expect(read).toHaveBeenCalledTimes(pages.getPages().getLength());
});
