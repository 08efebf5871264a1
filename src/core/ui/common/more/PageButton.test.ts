import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import type { IUIManager } from '#core/ui/common/IUIManager';
import '#core/ui/common/Page';
import type { PageButton } from './PageButton';
import './PageButton';
import type { PageContainer } from '#core/ui/common/PageContainer';
import '#core/ui/common/PageContainer';
import { tapControl } from '#core/ui/common/page.fixture';
import { UIFactory } from '#core/ui/common/UIFactory';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('page buttons open their pages, and follow whatever else opens them', () => {
  appDomain.skins = {};
  const $root = $('<div>')
    .appendTo(document.body)
    .html(`
    <div data-class="PageContainer" data-active-page-id="tabs">
      <div id="tabs" data-class="Page">
        <i id="toMap" data-class="PageButton" data-page-id="map"></i>
        <i id="toTabs" data-class="PageButton" data-page-id="tabs"></i>
      </div>
      <div id="map" data-class="Page"></div>
    </div>`);
  const created = new Deferred<[IUIManager], []>();
  let pages: PageContainer;
  const manager = { checkCreated: () => created, findPageContainer: () => pages } as unknown as IUIManager;
  pages = UIFactory.createControls($root, manager)[0] as PageContainer;
  vi.runAllTimers();
  const buttons = ['toMap', 'toTabs'].map((id) => pages.ui<PageButton>(id)!);
  const press = (button: PageButton) => {
    tapControl(button);
    vi.runAllTimers();
    return [pages.getActivePageId(), ...buttons.map((one) => one.getPressed())];
  };
  expect(press(buttons[0])).toEqual(['tabs', true, false]);
  buttons[0].setPressed(false);
  created.resolve(manager);
  expect(press(buttons[0])).toEqual(['map', true, false]);
  pages.setActivePageId('tabs');
  vi.runAllTimers();
  expect(buttons.map((one) => one.getPressed())).toEqual([false, true]);
  pages.remove();
});
