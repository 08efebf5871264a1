import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import type { Page } from './Page';
import './Page';
import type { PageContainer } from './PageContainer';
import './PageContainer';
import { UIFactory } from './UIFactory';
import { Wait } from './Wait';

const root = $('<div>').appendTo(document.body);
let pages: PageContainer;
let request: Deferred<[string], []>;
let heard: string[];

const go = (pageId: string) => {
  pages.setActivePageId(pageId);
  vi.runAllTimers();
};
const answer = () => void request.resolve('answer');

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
  const ids = ['form', 'map', 'pinPage'].map((id) => `<div id="${id}" data-class="Page"></div>`);
  root.html(`<div data-class="PageContainer" data-active-page-id="form">${ids.join('')}</div>`);
  pages = UIFactory.createControls(root)[0] as PageContainer;
  vi.runAllTimers();
  request = new Deferred();
  heard = [];
  pages
    .getPage<Page>('form')!
    .whenHere(request)
    .done((text) => heard.push(`${text} on ${pages.getActivePageId()}`));
});
afterEach(() => {
  pages.remove();
  vi.useRealTimers();
});

test.each<[string, (() => void)[], string[]]>([
  ['has stayed', [answer], ['answer on form']],
  ['had to enter his PIN meanwhile', [() => go('pinPage'), answer, () => go('form')], ['answer on form']],
  ['has entered his PIN before', [() => go('pinPage'), () => go('form'), answer], ['answer on form']],
  ['has left', [() => go('map'), answer], []],
  ['has left and come back', [() => go('map'), answer, () => go('form')], []],
  ['has opened the page anew', [() => go('map'), () => go('form'), answer], []],
  ['is about to leave', [() => pages.setActivePageId('map'), answer, () => vi.runAllTimers()], []],
  [
    'has stayed after all',
    [() => pages.setActivePageId('map'), answer, () => go('form')],
    ['answer on form'],
  ],
])('who %s', (_who, steps, expected) => {
  for (const step of steps) step();
  expect(heard).toEqual(expected);
});

test('who waits here goes on after the PIN page, and not at his next visit', () => {
  const wait = new Wait({ setWaiting: () => {} });
  pages.getPage<Page>('form')!.whenHere(new Deferred(), wait);
  const isWaiting = ['pinPage', 'form', 'map', 'form'].map((id) => {
    go(id);
    return wait.getIsOn();
  });
  expect(isWaiting).toEqual([true, true, true, false]);
});

test('who could not leave hears of it all the same', () => {
  pages.getPage<Page>('map')!.doActivate = rejected;
  pages.setActivePageId('map');
  answer();
  expect(heard).toEqual([]);
  vi.runAllTimers();
  expect(heard).toEqual(['answer on form']);
  pages.getPage<Page>('map')!.doActivate = resolved;
});
