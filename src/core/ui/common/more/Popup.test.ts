import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { appDomain } from '#core/system/appDomain';
import { create } from '#core/system/create';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Page';
import '#core/ui/common/PageContainer';
import { UIFactory } from '#core/ui/common/UIFactory';
import { Popup } from './Popup';

const root = $('<div>').appendTo(document.body);
let pages: BaseUIControl;
let page: BaseUIControl;

const popup = () => page.ui<Popup>('menu', true)!;
const isShown = () => popup().get$Dom().is(':visible');
const wait = (milliseconds: number) => void vi.advanceTimersByTime(milliseconds);

/** A tap as the browser tells of it. */
const tap = (id: string) => {
  const element = document.getElementById(id)!;
  for (const type of ['pointerdown', 'pointerup']) {
    element.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true }));
  }
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
};

const build = (attributes: string) => {
  root.html(`
    <div id="pages" data-class="PageContainer" style="position: relative; left: 7px">
      <div id="map" data-class="Page" data-visible="true">
        <button id="button" data-toggle="true" style="position: absolute; top: 50px; left: 200px; height: 40px"></button>
        <p id="elsewhere">elsewhere</p>
        <div data-class="Container">
          <div id="menu" data-class="Popup" data-visible="false" data-auto-hide-timeout="200" ${attributes}>
            <p id="row">row</p>
          </div>
        </div>
      </div>
    </div>`);
  [pages] = UIFactory.createControls(root);
  page = pages.ui('map')!;
  wait(10);
};

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
});

afterEach(() => {
  wait(1000);
  pages.remove();
  vi.useRealTimers();
});

test('a pop-up lies above the pages, and a tap elsewhere closes it a moment later', () => {
  build('data-host-selector="#map"');
  expect([isShown(), popup().get$Dom().parent()[0].id]).toEqual([false, 'pages']);
  popup().setVisible(true);
  tap('row');
  wait(500);
  expect(isShown()).toBe(true);
  tap('elsewhere');
  wait(199);
  expect(isShown()).toBe(true);
  wait(10);
  expect(isShown()).toBe(false);
  popup().setVisible(true);
  // Gone under the finger, it would leave the tap to what lies behind.
  popup()
    .get$Dom()[0]
    .dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true }));
  wait(500);
  expect(isShown()).toBe(true);
  tap('menu');
  wait(5);
  expect(isShown()).toBe(false);
});

test('shown again while it hides, it stays', () => {
  build('');
  popup().setVisible(true);
  tap('elsewhere');
  wait(100);
  popup().setVisible(false);
  popup().setVisible(true);
  wait(1000);
  expect(isShown()).toBe(true);
});

test('the button that opened it closes it, though it is elsewhere', () => {
  build('');
  const button = page.ui('button')!;
  popup().followButton(button);
  for (const expected of [true, false, true]) {
    tap('button');
    wait(1000);
    expect([isShown(), button.get$Dom()[0].ariaExpanded]).toEqual([expected, `${expected}`]);
  }
});

test('it goes with the page that it belongs to, and does not come back by itself', () => {
  build('data-host-selector="parentPage"');
  popup().setVisible(true);
  page.setVisible(false);
  page.setVisible(true);
  wait(10);
  expect(isShown()).toBe(false);
  popup().setVisible(true);
  pages.setVisible(false);
  expect(popup().getVisible()).toBe(false);
  const menu = popup();
  page.remove();
  expect([menu.getIsRemoved(), $('#menu').length]).toEqual([true, 0]);
});

test('a toggle that opens it is released when it closes', () => {
  build('data-visibility-button-id="button"');
  const button = page.ui<BaseUIControl & { getPressed(): boolean }>('button')!;
  tap('button');
  wait(1000);
  expect([isShown(), button.getPressed()]).toEqual([true, true]);
  tap('elsewhere');
  wait(1000);
  expect([isShown(), button.getPressed()]).toEqual([false, false]);
});

test('it stands under its element, wherever it lies itself, unless somebody else places it', async () => {
  build('data-pos-host-id="button" data-pos-offset-x="-125" data-pos-offset-y="-35"');
  popup().setVisible(true);
  const readDistance = () => {
    const box = $('#button')[0].getBoundingClientRect();
    const { left, top } = popup().get$Dom()[0].getBoundingClientRect();
    return [left - box.left, top - box.top];
  };
  expect(readDistance()).toEqual([-125, 5]);
  $('#button').css('left', '50%');
  await screen.viewport(844, 390);
  await vi.waitFor(() => expect(readDistance()).toEqual([-125, 5]));
  await screen.viewport(390, 844);
  $('#button').css('top', 820);
  popup().setVisible(false);
  popup().setVisible(true);
  expect(popup().get$Dom()[0].getBoundingClientRect().bottom).toBe(836);
  const place = vi.fn();
  popup().addCBShow(place);
  popup().setVisible(false);
  popup().get$Dom().css('left', 3);
  popup().setVisible(true);
  expect([popup().get$Dom().css('left'), place.mock.calls]).toEqual(['3px', [[false]]]);
});

test('made by code, it finds its place from its host', () => {
  build('');
  const host = page.ui('button');
  const made = create(Popup, { host, $container: $('<div>'), placementContainerClass: 'Page' });
  expect(made.get$Dom().parent()[0]).toBe(page.get$Dom()[0]);
});
