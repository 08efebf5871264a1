import $ from 'jquery';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import '#core/ui/common/Button';
import type { IUIManager } from '#core/ui/common/IUIManager';
import '#core/ui/common/Page';
import type { PageContainer } from '#core/ui/common/PageContainer';
import '#core/ui/common/PageContainer';
import type { TextInput } from '#core/ui/common/TextInput';
import '#core/ui/common/TextInput';
import { UIFactory } from '#core/ui/common/UIFactory';
import { WizardManager } from './WizardManager';
import type { WizardPage } from './WizardPage';
import './WizardPage';

const BUTTONS = `<button id="nextButton" type="button"></button><button id="backButton" type="button"></button>`;

let pages: PageContainer;
let wizard: WizardManager;
const root = $('<div>').appendTo(document.body);
const step = (id: string) => pages.getPage<WizardPage>(id)!;
const wait = () => void vi.runAllTimers();

const press = (id: string) => {
  pages.getActivePage()!.get$Dom().find(`#${id}`)[0]!.click();
  wait();
  return pages.getActivePageId();
};

const goBack = async () => {
  const popped = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
  press('backButton');
  await popped;
  wait();
  return pages.getActivePageId();
};

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
  root.html(`
    <div data-class="PageContainer" data-active-page-id="main">
      <div id="main" data-class="Page"></div>
      <div id="pinPage" data-class="Page"></div>
      <div id="first" data-class="wizard.WizardPage">${BUTTONS}<p><input id="name" type="text"></p></div>
      <div id="second" data-class="wizard.WizardPage">${BUTTONS}</div>
      <div id="last" data-class="wizard.WizardPage">${BUTTONS}</div>
    </div>`);
  const manager = { findPageContainer: () => pages } as unknown as IUIManager;
  [pages] = UIFactory.createControls(root, manager) as [PageContainer];
  wait();
  wizard = new WizardManager();
  wizard.setMainPage(pages.getPage('main'));
  for (const id of ['first', 'second', 'last']) wizard.getPages().push(step(id));
});

afterEach(() => {
  pages.remove();
  vi.useRealTimers();
});

const start = () => {
  wizard.setStartWithMainPage(false);
  wizard.start();
  wait();
  return pages.getActivePageId();
};

test('the steps follow each other, and one step back leads out of them or to the one before', async () => {
  wizard.start();
  wait();
  expect(pages.getActivePageId()).toBe('main');
  expect([start(), press('nextButton'), await goBack()]).toEqual(['first', 'second', 'main']);
  wizard.setIsBackPressToMainPage(false);
  expect([start(), press('nextButton'), await goBack()]).toEqual(['first', 'second', 'first']);
  expect([press('nextButton'), press('nextButton'), press('nextButton')]).toEqual(['second', 'last', 'main']);
});

test('nobody goes on before his page is valid, unless it need not be', () => {
  const name = step('first').ui<TextInput>('name')!;
  const isOpen = () => !step('first').ui('nextButton')!.getDisabled();
  start();
  expect(isOpen()).toBe(true);
  name.setValidatorFunc(() => name.getText() !== '');
  expect([isOpen(), wizard.getIsAllValid(), wizard.getIsAllDataValid()]).toEqual([false, false, false]);
  step('first').setValidIsRequired(false);
  expect([isOpen(), wizard.getIsAllValid(), wizard.getIsAllDataValid()]).toEqual([true, false, true]);
  step('first').setValidIsRequired(true);
  name.setText('Anna');
  expect([isOpen(), wizard.getIsAllValid()]).toEqual([true, true]);
});

test('the last step leads on when it has committed, once', () => {
  let saved = new Deferred();
  const commit = vi.fn(() => saved);
  const onError = vi.fn();
  wizard.setCommitFunc(commit);
  wizard.setCommitErrorFunc(onError);
  wizard.setIsCommitAfterLastPage(true);
  start();
  expect([press('nextButton'), press('nextButton'), commit.mock.calls.length]).toEqual(['second', 'last', 0]);
  expect(press('nextButton')).toBe('last');
  saved.reject('offline');
  expect([pages.getActivePageId(), onError.mock.calls]).toEqual(['last', [['offline']]]);

  saved = new Deferred();
  press('nextButton');
  press('nextButton');
  // The application is locked meanwhile, and opened again.
  pages.setActivePageId('pinPage');
  wait();
  saved.resolve();
  wait();
  expect(pages.getActivePageId()).toBe('pinPage');
  pages.setActivePageId('last');
  wait();
  expect([pages.getActivePageId(), commit.mock.calls.length]).toEqual(['main', 2]);

  saved = new Deferred();
  start();
  for (let count = 0; count < 3; count++) press('nextButton');
  saved.resolve();
  wait();
  expect([pages.getActivePageId(), commit.mock.calls.length]).toEqual(['main', 3]);

  // Whoever runs the wizard leads on by himself, and its user taps once more meanwhile.
  wizard.setIsMainPageAfterLastPage(false);
  step('last').setNextPageId(undefined);
  saved = new Deferred();
  saved.done(() => pages.setActivePageId('main'));
  start();
  for (let count = 0; count < 3; count++) press('nextButton');
  saved.resolve();
  const next = step('last').jq('nextButton')[0] as HTMLElement;
  // A finger does not reach what is inert.
  if (!next.inert) next.click();
  wait();
  expect([pages.getActivePageId(), commit.mock.calls.length, next.inert]).toEqual(['main', 4, false]);
});
