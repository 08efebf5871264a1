import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { IApplication } from '#core/application/IApplication';
import { resolved } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { BaseUIManager } from '#core/ui/common/BaseUIManager';
import type { IPageContainer } from '#core/ui/common/IPageContainer';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import '#core/ui/common/Page';
import '#core/ui/common/PageContainer';
import './PopupWindow';
import markup from './popupWindow.html?raw';

class Manager extends BaseUIManager {
  static {
    Classes.createClass(Manager, 'core.ui.common.Manager');
  }
  changeUser(): void {}
  reEnterUser = resolved;
  override onAppCreated(): void {
    this.setCreated();
  }
}

appDomain.app = Object.assign(new Observable(), {
  checkCreated: () => resolved(),
  getPinManager: () => new Observable(),
}) as unknown as IApplication;
appDomain.strings = { OK: 'OK', YES: 'Yes', NO: 'No' };
appDomain.skins = { popupWindow: markup, button: '<button><span id="text"></span></button>' };
consts.CUSTOM_ALERTS = true;
$('<div>')
  .appendTo(document.body)
  .html(`
  <div data-class="PageContainer">
    <div id="popupWindow" data-class="PopupWindow"></div>
    <div id="mapPage" data-class="Page"><button type="button" id="opener">Open</button></div>
    <div id="optionsPage" data-class="Page"></div>
    <div id="pinPage" data-class="Page"></div>
  </div>`);
const manager = create(Manager);
const pages = manager.findPageContainer() as IPageContainer;

// Nobody has a PIN here.
pages.setCBPageGuard(() => true);

const wait = () => void vi.advanceTimersByTime(1000);
const press = (name: string) => {
  const button = $('#popupWindow button:visible')
    .get()
    .find(({ textContent }) => textContent === name)!;
  button.click();
  wait();
};
const see = () =>
  $('#popupWindow')
    .find('h2, p, button:visible')
    .get()
    .map(({ textContent }) => textContent);
const heard: string[] = [];
const ask = (question: string, buttons?: string[]) =>
  manager
    .confirm(question, 'Attention', buttons)
    .done(() => heard.push(`${question} yes`))
    .fail(() => heard.push(`${question} no`));
const say = (message: string) => manager.alert(message).done(() => heard.push(message));

beforeEach(() => {
  vi.useFakeTimers();
  heard.length = 0;
  pages.setActivePageId('mapPage');
  wait();
});

afterEach(() => {
  wait();
  vi.useRealTimers();
});

test('a question is answered by the button that stands for it', () => {
  $('#opener').trigger('focus');
  ask('Send <b>it</b>?<br>Now?', ['Send', 'Later']);
  expect(see()).toEqual(['Attention', 'Send <b>it</b>?\nNow?', 'Later', 'Send']);
  expect(document.activeElement?.textContent).toBe('Send');
  press('Send');
  ask('Sure?');
  press('No');
  expect([heard, $('#popupWindow').is(':visible')]).toEqual([
    ['Send <b>it</b>?<br>Now? yes', 'Sure? no'],
    false,
  ]);
  expect(document.activeElement?.id).toBe('opener');
});

test('a question that is pushed aside is refused, a message waits for the next press', () => {
  say('Sent');
  ask('Delete all?');
  say('Offline');
  wait();
  expect([see(), heard]).toEqual([['', 'Offline', 'OK'], ['Delete all? no']]);
  press('OK');
  expect(heard).toEqual(['Delete all? no', 'Sent', 'Offline']);

  say('Signed out');
  ask('Delete all?');
  press('No');
  expect(heard.slice(3)).toEqual(['Delete all? no', 'Signed out']);
});

test('a new page refuses what was asked before, and so does the lock; what comes up at that stands above it', () => {
  ask('Siren on?');
  pages.setActivePageId('optionsPage');
  wait();
  expect(heard.splice(0)).toEqual(['Siren on? no']);
  ask('Unlock the doors?');
  expect($('#infoWindow').css('z-index')).toBe('6');
  pages.setActivePageId('pinPage');
  wait();
  expect([heard, $('#popupWindow').is(':visible')]).toEqual([['Unlock the doors? no'], false]);
  say('Wrong PIN');
  expect($('#infoWindow').css('z-index')).toBe('7');
  press('OK');
});

test('the keyboard stays in the window, and a key held down answers nothing', () => {
  ask('Sure?');
  const hit = (key: string, repeat = false) => {
    const event = new KeyboardEvent('keydown', { key, repeat, bubbles: true, cancelable: true });
    document.activeElement!.dispatchEvent(event);
    wait();
    return event.defaultPrevented;
  };
  hit('Tab');
  expect(document.activeElement?.textContent).toBe('No');
  hit('Tab');
  expect(document.activeElement?.textContent).toBe('Yes');
  expect([hit('Enter'), hit('Enter', true)]).toEqual([false, true]);
  hit('Escape');
  expect(heard).toEqual(['Sure? no']);
});

test('of failures in a row the first one is told, also when its message was closed', () => {
  const fail = () => manager.alertHttpError(undefined, 'error', 1, undefined, undefined, 'No answer');
  fail();
  press('OK');
  fail();
  expect($('#popupWindow').is(':visible')).toBe(false);
});

test('what is asked in reply to an answer waits for a press of its own', () => {
  const askTwice = () => ask('Send it?').fail(() => void ask('Delete it?'));
  askTwice();
  press('No');
  expect([heard, see()[1]]).toEqual([['Send it? no'], 'Delete it?']);
  press('No');

  askTwice();
  say('Offline');
  expect([heard.slice(2), see()[1]]).toEqual([['Send it? no'], 'Delete it?']);
  press('No');
  expect(heard.slice(3)).toEqual(['Delete it? no', 'Offline']);

  say('Sent').done(() => void ask('Another one?'));
  ask('Delete all?');
  press('Yes');
  expect([heard.slice(5), see()[1]]).toEqual([['Delete all? yes', 'Sent'], 'Another one?']);
  press('No');
});
