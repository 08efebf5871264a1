import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, rejected } from '#core/base/Deferred';
import { Debug } from '#core/debug/Debug';
import type { Label } from '#core/ui/common/Label';
import type { Page } from '#core/ui/common/Page';
import { tapControl } from '#core/ui/common/page.fixture';
import { SECOND_TAP } from '#core/ui/common/secondTap';
import type { PinControl, PinMode } from '#core/ui/sign_in/PinControl';
import {
  getPageId,
  isOpen,
  readDialog,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { Pin } from './Pin';

let running: Awaited<ReturnType<typeof startApplication>>;
let page: Pin;
let pad: PinControl;

beforeAll(async () => {
  running = await startApplication({
    loginPage: 'Page',
    pinPage: 'Pin',
    newPinPage: 'NewPin',
    trackerChooserPage: 'Page',
    mapPage: 'Page',
    optionsPage: 'Page',
  });
  await signIn('anna.berg');
  page = running.container.getPage<Pin>('pinPage')!;
  pad = page.ui<PinControl>('pinControl')!;
});

beforeEach(() => {
  vi.useFakeTimers();
  running.app.getPinManager().setPin('1234');
  running.app.getPinManager().validate('1234');
  go('mapPage');
});

afterEach(async () => {
  await closeAlert();
  if (vi.isFakeTimers()) wait(200);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const wait = (milliseconds: number) => void vi.advanceTimersByTime(milliseconds);

function go(pageId: string): void {
  running.container.setActivePageId(pageId);
  wait(1000);
  expect(getPageId()).toBe(pageId);
}

function open(mode: PinMode): void {
  page.setMode(mode);
  go('pinPage');
}

/** Presses keys so fast after each other; "<" takes a digit back. */
function press(keys: string, on: Page = page, pause = 70): void {
  for (const key of keys) {
    tapControl(on.ui(key === '<' ? 'pinRemove' : `pinNumber${key}`)!);
    wait(pause);
  }
}

const pressOk = () => {
  wait(1000);
  tapControl(page.ui('pinCommit')!);
  wait(1000);
};

const countMarks = (on: Page = page) =>
  [1, 2, 3, 4].filter((place) => on.ui(`pinInput${place}`)!.getVisible()).length;

const closeAlert = () =>
  new Promise<unknown>((resolve) => {
    const dialog = document.querySelector('dialog');
    dialog?.addEventListener('close', resolve);
    if (dialog) dialog.close();
    else resolve(undefined);
  });

test.each<[keys: string, checked: string[], result: boolean[]]>([
  ['1234', ['1234'], [true]],
  ['12345', ['1234'], [true]],
  ['<1299<<34', ['1234'], [true]],
  ['1239<4', ['1234'], [true]],
  ['1235<', [], []],
  ['1235', ['1235'], [false]],
])('keys %s: checked %s, %s', (keys, checked, result) => {
  open('MODE_INPUT');
  const validate = vi.spyOn(running.app.getPinManager(), 'validate');
  const heard: boolean[] = [];
  const listener = (_: unknown, isRight: boolean) => heard.push(isRight);
  pad.on('PIN_ENTERED', listener);
  press(keys);
  wait(100);
  pad.off('PIN_ENTERED', listener);
  expect([validate.mock.calls.flat(), heard]).toEqual([checked, result]);
  expect(readDialog()).toBe(result[0] === false ? 'Invalid PIN!' : undefined);
});

test('the second of two thumbs counts before the first is lifted', () => {
  open('MODE_NEW');
  for (const [key, isPrimary] of [
    [1, true],
    [3, false],
  ] as const) {
    const press = new PointerEvent('pointerdown', { isPrimary, bubbles: true });
    pad.jq(`pinNumber${key}`)[0].dispatchEvent(press);
  }
  wait(100);
  expect(pad.getPin()).toBe('13');
});

test('however often a PIN is wrong, the right one still opens', async () => {
  open('MODE_INPUT');
  for (let tries = 0; tries < 10; tries++) {
    press('1111');
    wait(100);
    expect([countMarks(), getPageId()]).toEqual([4, 'pinPage']);
    await closeAlert();
    wait(300);
    expect(countMarks()).toBe(0);
  }
  press('1234');
  wait(1000);
  expect(getPageId()).toBe('trackerChooserPage');
});

test('a second tap on "Sign In" is no digit of a new PIN, however late its pad comes', () => {
  const { way } = SECOND_TAP;
  SECOND_TAP.way = 30;
  const tap = (target: Element, clientX: number) => {
    const options = { bubbles: true, clientX, detail: 1, isPrimary: true };
    for (const type of ['pointerdown', 'pointerup', 'click'])
      target.dispatchEvent(new PointerEvent(type, options));
    return pad.getPin();
  };
  const [key] = pad.jq('pinNumber2');
  page.setMode('MODE_NEW');
  tap(running.container.getPage('mapPage')!.get$Dom()[0], 9);
  wait(3000);
  const typed: string[] = [];
  // Whoever is quick, and means it, begins elsewhere.
  const tapKeys = () => void typed.push(tap(key, 9), tap(key, 99));
  running.container.addCBPageChange(tapKeys);
  go('pinPage');
  running.container.removeCBPageChange(tapKeys);
  SECOND_TAP.way = way;
  expect(typed).toEqual(['', '2']);
});

const header = () => page.ui<Label>('header')!.getText();
const buttons = () => ['changeUserButton', 'pinCommit'].filter((id) => page.ui(id)!.getVisible());

test('a new PIN is stored when the user confirms it', () => {
  running.uiManager.disablePinPermanently();
  running.app.getPinManager().clearPin();
  open('MODE_NEW');
  expect([header(), buttons()]).toEqual(['Set PIN', ['pinCommit']]);
  press('567');
  pressOk();
  expect(running.app.getPinManager().getPin()).toBe('');
  press('8');
  pressOk();
  expect([running.app.getPinManager().getPin(), getPageId()]).toEqual(['5678', 'trackerChooserPage']);
  expect(running.uiManager.getPinEnabled()).toBe(true);
});

test('who waits for the next page after he has set his PIN does not seem to set another', () => {
  vi.spyOn(running.uiManager, 'loadPages').mockReturnValue(new Deferred());
  open('MODE_NEW');
  press('5678');
  pressOk();
  press('<<<<4321');
  expect([running.app.getPinManager().getPin(), pad.getPin()]).toEqual(['5678', '5678']);
});

test('whoever changes his PIN enters the old one first, and is back at the options', () => {
  open('MODE_CHANGE');
  const heard = vi.fn();
  pad.on('PIN_ENTERED', heard);
  expect([header(), buttons()]).toEqual(['Enter PIN', []]);
  pad.ui('pinNumber4')!.focus();
  press('1234');
  wait(100);
  expect([header(), buttons(), countMarks()]).toEqual(['Set PIN', ['pinCommit'], 0]);
  // A screen reader tells it.
  expect(document.activeElement).toBe(page.get$Dom()[0]);
  press('5678');
  expect(running.app.getPinManager().getPin()).toBe('1234');
  pressOk();
  expect([running.app.getPinManager().getPin(), getPageId()]).toEqual(['5678', 'optionsPage']);
  expect(heard).not.toHaveBeenCalled();
});

test('whoever does not want to change his PIN after all turns back, unless the lock came meanwhile', async () => {
  const isBackShown = () => page.ui('backButton')!.getVisible();
  for (const keys of ['12', '1234']) {
    go('optionsPage');
    open('MODE_CHANGE');
    press(keys);
    wait(100);
    tapControl(page.ui('backButton')!);
    wait(1000);
    expect([getPageId(), running.app.getPinManager().getPin()]).toEqual(['optionsPage', '1234']);
  }
  open('MODE_CHANGE');
  expect([isBackShown(), page.getIsBackAllow()]).toEqual([true, true]);
  running.uiManager.showPin();
  wait(1000);
  expect([isBackShown(), page.getIsBackAllow()]).toEqual([false, false]);
  running.container.setActivePageId('optionsPage');
  wait(1000);
  expect(getPageId()).toBe('pinPage');
  press('1234');
  wait(1000);
  expect(getPageId()).toBe('optionsPage');
});

test('behind the lock the user goes on where he was, or signs in again after a long time', () => {
  const button = document.createElement('button');
  running.container.getPage('mapPage')!.get$Dom().append(button);
  button.focus();
  running.uiManager.showPin();
  wait(1000);
  expect([getPageId(), header(), buttons()]).toEqual(['pinPage', 'Enter PIN', ['changeUserButton']]);
  const reEnterUser = vi.spyOn(running.uiManager, 'reEnterUser').mockReturnValue(rejected());
  const isExpired = vi.spyOn(running.app.getUser(), 'getSessionIsExpired').mockReturnValue(true);
  press('1234');
  wait(1000);
  expect(reEnterUser).toHaveBeenCalledOnce();
  // There was no connection, and who finds the page later needs the PIN.
  running.container.setActivePageId('mapPage');
  wait(1000);
  expect(getPageId()).toBe('pinPage');
  // Now there is one.
  isExpired.mockReturnValue(false);
  press('1234');
  wait(1000);
  expect([getPageId(), document.activeElement]).toEqual(['mapPage', button]);
});

test('whose page has gone behind the lock is led on all the same', () => {
  running.uiManager.showPin();
  wait(1000);
  vi.spyOn(running.container.getPage<Page>('mapPage')!, 'doActivate').mockReturnValue(rejected());
  press('1234');
  wait(2000);
  expect(getPageId()).toBe('trackerChooserPage');
});

test.each([
  [
    'breaks',
    () =>
      vi
        .spyOn(running.container.getPage<Page>('trackerChooserPage')!, 'doActivate')
        .mockImplementation(() => {
          throw new Error('broken');
        }),
  ],
  ['is not there', () => vi.spyOn(running.container, 'getPage').mockReturnValue(undefined)],
])('who gets nowhere behind his PIN, since the page %s, is told so, and can sign out', (_, breakPage) => {
  vi.spyOn(Debug, 'log').mockImplementation(() => {});
  open('MODE_NEW');
  press('5678');
  breakPage();
  pressOk();
  wait(1000);
  expect([getPageId(), running.container.isStaying(page)]).toEqual(['pinPage', true]);
  expect([readDialog(), buttons()]).toEqual(['Error while processing!', ['changeUserButton']]);
});

test('a keyboard does what the keys do, while the pad is in front', async () => {
  const type = (keys: string[]) => {
    for (const key of keys) document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  };
  pad.setPin('');
  type(['1']);
  expect(pad.getPin()).toBe('');
  open('MODE_NEW');
  type(['1', 'a', '2', 'Backspace', '3', '4', '5']);
  running.uiManager.alert('Wait');
  type(['Enter']);
  expect(pad.getPin()).toBe('1345');
  await closeAlert();
  type(['Enter']);
  expect(running.app.getPinManager().getPin()).toBe('1345');
});

test('a page sets a PIN and nothing else', () => {
  const newPin = running.container.getPage<Page>('newPinPage')!;
  for (const pin of ['4321', '9876']) {
    go('newPinPage');
    press(pin, newPin);
    wait(1000);
    tapControl(newPin.ui('pinCommit')!);
    wait(1000);
    expect([running.app.getPinManager().getPin(), getPageId()]).toEqual([pin, 'trackerChooserPage']);
  }
});

test('another user can take over from the PIN page, and finds nothing of the first', async () => {
  open('MODE_INPUT');
  press('12');
  wait(1000);
  tapControl(page.ui('changeUserButton')!);
  wait(1000);
  expect(readDialog()).toBe("Are you sure you want to change the user 'anna.berg'?");
  vi.useRealTimers();
  document.querySelector<HTMLElement>('dialog button')!.click();
  await isOpen('loginPage');
  expect(running.app.getPinManager().getPin()).toBe('');
  expect(running.app.getUser().getUserLoader().getCacheParams().loginPassExists).toBeNull();
});
