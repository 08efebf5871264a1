import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, type Outcome, resolved } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Page } from '#core/ui/common/Page';
import { PinLock } from '#core/ui/common/PinLock';
import { UIFactory } from '#core/ui/common/UIFactory';
import { putApp } from '#core/user/putApp.fixture';
import type { PageContainer2 } from './PageContainer2';
import './PageContainer2';

class Screen extends Page {
  static {
    Classes.createClass(Screen, 'core.ui.common.Screen');
  }
  answer: () => Outcome = resolved;
  override doActivate(): Outcome {
    log.push(`+${this.getId()}`);
    return this.answer();
  }
  override doDeactivate(): void {
    log.push(`-${this.getId()}`);
  }
}

let log: string[] = [];
let pages: PageContainer2;
const root = $('<div>').appendTo(document.body);
const screen = (id: string) => pages.getPage<Screen>(id)!;
const wait = () => void vi.runAllTimers();

/** Goes to a page, and answers what shows then and which pages have heard of it. */
const go = (pageId: string) => {
  log = [];
  pages.setActivePageId(pageId);
  wait();
  return see();
};

const see = () => {
  const shown = $('[data-i-page]:visible', root[0]).get();
  return `${shown.map(({ id }) => id).join(' ')} | ${log.join(' ')}`;
};

const start = (mode: string) => {
  root.html(`
    <div data-class="PageContainer2" data-page-mode="${mode}" data-active-page-id="list">
      <div id="list" data-class="Screen"></div>
      <div id="map" data-class="Screen"></div>
      <div id="legend" data-class="Screen" data-attach-to-pages="map, mapOfAll"></div>
      <div id="all" data-class="Screen"></div>
      <div id="details" data-class="Screen" data-page-level="1"></div>
      <div id="photo" data-class="Screen" data-page-level="2"></div>
      <div id="help" data-class="Screen" data-page-dynamic-level="true"></div>
      <div id="pinPage" data-class="Screen" data-is-push-in-history="false"></div>
    </div>`);
  pages = UIFactory.createControls(root)[0] as PageContainer2;
  wait();
};

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
  start('full');
});

afterEach(() => {
  pages.remove();
  vi.useRealTimers();
});

test('with room for several, pages open over those of a lower level and beside those attached to them', () => {
  expect(see()).toBe('list | +list');
  expect(go('details')).toBe('list details | +details');
  expect(go('photo')).toBe('list details photo | +photo');
  expect(go('help')).toBe('list details photo help | +help');
  expect(pages.getPageLevel(screen('help'))).toBe(3);
  expect(go('details')).toBe('list details | -photo -help');
  expect(go('list')).toBe('list | -details');
  expect(go('map')).toBe('map legend | -list +legend +map');
  expect(go('all')).toBe('all | -map -legend +all');
  expect(go('pinPage')).toBe('pinPage | -all +pinPage');
  expect(go('details')).toBe('details | -pinPage +details');
});

test('without that room, one page follows the other', () => {
  start('compact');
  const seen: boolean[][] = [];
  pages.addCBPageChange((page, from) => seen.push([page.getVisible(), from!.getVisible()]));
  expect(go('details')).toBe('details | -list +details');
  expect(go('map')).toBe('map | -details +map');
  expect(seen).toEqual([
    [false, false],
    [false, false],
  ]);
});

test('a page that is left for one that never opens goes on', () => {
  go('details');
  const slow = new Deferred();
  screen('map').answer = () => slow;
  expect(go('map')).toBe('list details | -list -details +legend +map');
  expect(go('photo')).toBe('list details photo | -map -legend +list +details +photo');
  slow.resolve();
  expect(go('details')).toBe('list details | -photo');

  screen('map').answer = () => new Deferred().reject();
  expect(go('map')).toBe('list details | -list -details +legend +map -legend +list +details');
});

test('a change of the mode hides all pages, and a move under way arrives in the new one', () => {
  go('details');
  log = [];
  pages.setPageMode('compact');
  wait();
  expect([see(), pages.getActivePageId(), screen('map').getPageMode()]).toEqual([
    ' | -list -details',
    undefined,
    'compact',
  ]);
  go('list');
  screen('details').answer = () => new Deferred();
  go('details');
  screen('details').answer = resolved;
  pages.setPageMode('full');
  wait();
  expect(see()).toBe('details | -list +details -details +details');
});

test('who leaves while the pages are laid out anew finds the lock, and then the page where he was', () => {
  const user = { getSessionId: () => 'session', getUserLoader: () => ({ getIsGuest: () => true }) };
  const pins = putApp({ getUser: () => user as never }).getPinManager();
  const lock = new PinLock(pages);
  pins.setPin('1234');
  go('details');
  pages.setPageMode('compact');
  lock.show();
  pages.setActivePageId('details');
  wait();
  expect(pages.getActivePageId()).toBe('pinPage');
  pins.validate('1234');
  screen('pinPage').goToNextPage();
  wait();
  expect(pages.getActivePageId()).toBe('details');
});
