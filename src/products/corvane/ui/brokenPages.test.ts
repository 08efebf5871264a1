import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { Debug } from '#core/debug/Debug';
import { AccessLogList } from '#core/ui/account/AccessLogList';
import { AccessLogListControl } from '#core/ui/account/AccessLogListControl';
import type { Page } from '#core/ui/common/Page';
import {
  getPageId,
  open,
  readDialog,
  selectTracker,
  settle,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ optionsPage: 'Page', accessLogListPage: 'AccessLogList' });
  await signIn('anna.berg');
  selectTracker(0);
});

afterEach(() => void vi.restoreAllMocks());

const breakDown = () => {
  throw new Error('broken');
};

test.each<[string, () => unknown]>([
  [
    'breaks while it is built',
    () => vi.spyOn(AccessLogList.prototype, 'onCreated').mockImplementation(breakDown),
  ],
  ['can not be made', () => vi.spyOn(AccessLogList.prototype, 'set$Dom').mockImplementation(breakDown)],
  [
    'breaks while it opens',
    () => vi.spyOn(AccessLogList.prototype, 'doActivate').mockImplementation(breakDown),
  ],
])('who opens a page that %s is told, stays where he was, and can try again', async (_, breakPage) => {
  vi.spyOn(Debug, 'log').mockImplementation(() => {});
  vi.spyOn(Debug, 'error').mockImplementation(() => {});
  await open('optionsPage');
  running.uiManager.renewPages();
  breakPage();
  for (const _tap of ['the first', 'another one']) {
    running.container.setActivePageId('accessLogListPage');
    await settle();
    expect([getPageId(), readDialog()]).toEqual(['optionsPage', 'Error while processing!']);
    await tap('OK!');
    expect(readDialog()).toBeUndefined();
  }
  vi.restoreAllMocks();
  await open('accessLogListPage');
  expect(document.querySelectorAll('#accessLogListPage')).toHaveLength(1);
});

test('a page of which a part breaks stands without that, and who opens it is told once', async () => {
  vi.spyOn(Debug, 'error').mockImplementation(() => {});
  await open('optionsPage');
  running.uiManager.renewPages();
  vi.spyOn(AccessLogListControl.prototype, 'onCreated').mockImplementation(breakDown);
  await open('accessLogListPage');
  expect(readDialog()).toBe('Error while processing!');
  await tap('OK!');
  expect(readDialog()).toBeUndefined();
});

test('who hands a page what it can not take is told', async () => {
  vi.spyOn(Debug, 'log').mockImplementation(() => {});
  await open('optionsPage');
  running.container.getPage<Page>('optionsPage')!.leadTo('accessLogListPage', breakDown);
  await settle();
  expect([getPageId(), readDialog()]).toEqual(['optionsPage', 'Error while processing!']);
  await tap('OK!');
});
