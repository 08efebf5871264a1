import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { Debug } from '#core/debug/Debug';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { putApp } from '#core/user/putApp.fixture';
import type { PageMove } from './IPage';
import { Page } from './Page';
import type { PageContainer } from './PageContainer';
import './PageContainer';
import './Scroll';
import { UIFactory } from './UIFactory';

/** Tells of its visits, and waits, refuses or breaks as a test wants it to. */
class Screen extends Page {
  static {
    Classes.createClass(Screen, 'core.ui.common.Screen');
  }
  answer: () => Outcome = resolved;
  override doActivate(move: PageMove): Outcome {
    log.push(`+${this.getId()}${move.back ? ' back' : ''}`);
    super.doActivate(move);
    return this.answer();
  }
  override doDeactivate(): void {
    log.push(`-${this.getId()}`);
  }
}

let log: string[] = [];
let pages: PageContainer;
const root = $('<div>').appendTo(document.body);
const screen = (id: string) => pages.getPage<Screen>(id)!;
const shown = () =>
  pages
    .findJQ('[data-i-page]:visible')
    .get()
    .map((element) => element.id);

const wait = () => void vi.runAllTimers();

const go = (pageId: string) => {
  const isAccepted = pages.setActivePageId(pageId);
  wait();
  return isAccepted;
};

/** Moves through the browser's own history, and waits until the page has followed. */
const step = async (steps: number) => {
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  history.go(steps);
  await popped;
  wait();
};

/** The page that the history's current entry stands for. */
const entry = () => (history.state as { pageId: string }).pageId;

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
  root.html(
    `<div data-class="PageContainer" data-active-page-id="start">${['start', 'map', 'status', 'pin']
      .map(
        (id) =>
          `<div id="${id}" data-class="Screen" data-is-push-in-history="${id !== 'pin'}"><h1>${id}</h1><input></div>`,
      )
      .join('')}</div>`,
  );
  pages = UIFactory.createControls(root)[0] as PageContainer;
  wait();
  log = [];
});

afterEach(() => {
  pages.remove();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('pages follow each other, and the way through the history', async () => {
  expect([pages.getActivePageId(), shown(), entry()]).toEqual(['start', ['start'], 'start']);
  const heard = vi.fn((page, prevPage) => [page.getVisible(), prevPage.getVisible()]);
  pages.addCBPageChange(heard);
  pages.addCBPageChange(heard);
  expect(go('map')).toBe(true);
  expect(log).toEqual(['-start', '+map']);
  expect(heard.mock.results.map(({ value }) => value)).toEqual([[true, true]]);
  expect(document.title).toMatch(/^map – /);
  screen('map').setNextPageId('status');
  go('status');
  await step(-1);
  await step(-1);
  expect([shown(), log.splice(0)]).toEqual([
    ['start'],
    ['-start', '+map', '-map', '+status', '-status', '+map back', '-map', '+start back'],
  ]);
  await step(1);
  expect([shown(), log, screen('map').getNextPageId()]).toEqual([['map'], ['-start', '+map'], undefined]);
  expect([go('map'), go('nowhere'), log.length]).toEqual([true, false, 2]);
});

test('whoever uses a keyboard or a screen reader goes on in the new page, and back where he was', async () => {
  const [row] = $('<button>').appendTo(screen('start').get$Dom());
  row.focus();
  go('map');
  expect(document.activeElement).toBe(screen('map').get$Dom()[0]);
  screen('map').findJQ('h1').text('route');
  screen('map').focus();
  expect(document.title).toMatch(/^route – /);
  await step(-1);
  expect(document.activeElement).toBe(row);
  go('map');
  pages.setActivePageId('start', { isWayBack: true });
  wait();
  expect(document.activeElement).toBe(row);
  go('map');
  expect(document.activeElement?.ariaLabelledByElements).toEqual(screen('map').findJQ('h1').get());
  const field = screen('status').findJQ('input')[0];
  vi.spyOn(screen('status'), 'onShow').mockImplementation(() => field.focus());
  go('status');
  expect(document.activeElement).toBe(field);
});

test('a page that can not open leaves the one before it as it was', async () => {
  vi.spyOn(Debug, 'log').mockImplementation(() => {});
  putApp({ getUIManager: () => ({ alert: resolved }) as never });
  go('map');
  go('status');
  const breakDown = () => {
    throw new Error('broken');
  };
  // One that breaks ends what it had begun.
  for (const [answer, end] of [
    [rejected, []],
    [breakDown, ['-map']],
  ] as [() => Outcome, string[]][]) {
    log = [];
    screen('map').answer = answer;
    go('map');
    expect([shown(), log, entry()]).toEqual([['status'], ['-status', '+map', ...end, '+status'], 'status']);
  }
  await step(-1);
  expect([shown(), entry()]).toEqual([['status'], 'status']);
  await step(-1);
  expect([shown(), entry()]).toEqual([['start'], 'start']);
});

test('who is locked out in the middle of a step back can take it later', async () => {
  go('map');
  go('status');
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  history.back();
  await popped;
  go('pin');
  go('status');
  await step(-1);
  await vi.waitFor(() => expect(shown()).toEqual(['map']));
});

test('the page flow chooses for who asks for no page, not for who asks for one that is not there', () => {
  pages.setCBPrePageChangeValidate((_, to) => to ?? screen('map'));
  expect([go('nowhere'), shown()]).toEqual([false, ['start']]);
  pages.setActivePageId(undefined);
  wait();
  expect(shown()).toEqual(['map']);
});

test('of several requests the latest wins', () => {
  pages.setActivePageId('map');
  pages.setActivePageId('status');
  wait();
  expect([shown(), log.splice(0)]).toEqual([['status'], ['-start', '+status']]);

  const slow = new Deferred();
  screen('map').answer = () => slow;
  go('map');
  go('start');
  slow.resolve();
  expect([shown(), log.splice(0)]).toEqual([['start'], ['-status', '+map', '-map', '+start']]);

  screen('status').answer = () => new Deferred();
  go('status');
  go('start');
  expect([shown(), log]).toEqual([['start'], ['-start', '+status', '-status', '+start']]);
});

test('nobody is led back from a page that he has left, or is about to', () => {
  const back = vi.spyOn(pages, 'back').mockReturnValue();
  pages.backFrom(screen('map'));
  pages.setActivePageId('map');
  pages.backFrom(screen('start'));
  expect(back).not.toHaveBeenCalled();
  wait();
  pages.backFrom(screen('map'));
  expect(back).toHaveBeenCalled();
});

test('who turns back just when he would be led back goes one step', () => {
  go('map');
  const back = vi.spyOn(history, 'back').mockReturnValue();
  pages.back();
  pages.backFrom(screen('map'));
  expect(back).toHaveBeenCalledOnce();
  go('status');
  pages.backFrom(screen('status'));
  expect(back).toHaveBeenCalledTimes(2);
});

test('a step back that is taken back, refused or redirected leaves the history in step', async () => {
  go('map');
  go('status');
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  history.back();
  await popped;
  go('status');
  expect([shown(), entry()]).toEqual([['status'], 'status']);

  go('map');
  vi.spyOn(screen('map'), 'getIsBackAllow').mockReturnValueOnce(false);
  await step(-1);
  expect([shown(), entry()]).toEqual([['map'], 'map']);

  pages.setCBPrePageChangeValidate((_from, to) => (to?.getId() === 'start' ? screen('status') : to));
  await step(-1);
  expect([shown(), entry()]).toEqual([['status'], 'status']);
});

test('the way back leads over what was opened in between', async () => {
  for (const pageId of ['map', 'pin', 'map']) go(pageId);
  await step(-1);
  await vi.waitFor(() => expect(shown()).toEqual(['start']));
});

test('who is led to a page anew turns back to none from before, but to that page from the next', async () => {
  go('map');
  pages.openAnew('status');
  wait();
  await step(-1);
  expect([shown(), entry()]).toEqual([['status'], 'status']);
  log = [];
  pages.openAnew('status');
  wait();
  expect(log).toEqual(['-status', '+status']);
  go('map');
  await step(-1);
  expect(shown()).toEqual(['status']);
});

test('whoever wants to go back from the PIN page finds his way back behind it', async () => {
  go('map');
  go('pin');
  vi.spyOn(screen('pin'), 'getIsBackAllow').mockReturnValue(false);
  await step(-1);
  await step(-1);
  expect([shown(), entry()]).toEqual([['pin'], 'pin']);
  go('status');
  await step(-1);
  expect(shown()).toEqual(['map']);
  await step(-1);
  expect(shown()).toEqual(['start']);
});

test('neither a page that keeps no place in the history nor one of an earlier run comes back', async () => {
  history.pushState({ ...history.state, pageId: 'pin' }, '');
  go('map');
  await step(-1);
  expect([shown(), entry()]).toEqual([['map'], 'map']);

  history.pushState({ ...history.state, pageId: 'status', run: 1 }, '');
  go('start');
  await step(-1);
  expect([shown(), entry()]).toEqual([['start'], 'start']);
  await step(-1);
  expect(shown()).toEqual(['map']);
});

test('a new visit begins at the top of the page, and who comes back finds his place', async () => {
  const $area = $('<div data-class="Scroll" style="height: 9px; overflow: auto"><p>far<br>below</p></div>');
  UIFactory.createControls(screen('map').get$Dom().append($area));
  const [area] = $area;
  go('map');
  area.scrollTop = 5;
  await new Promise((resolve) => area.addEventListener('scroll', resolve, { once: true }));
  go('status');
  await step(-1);
  expect(area.scrollTop).toBe(5);
  go('status');
  go('map');
  expect(area.scrollTop).toBe(0);
});
