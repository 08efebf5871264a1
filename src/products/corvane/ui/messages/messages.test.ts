import $ from 'jquery';
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { create } from '#core/system/create';
import type { Scroll } from '#core/ui/common/Scroll';
import { UIFactory } from '#core/ui/common/UIFactory';
import { CrashMessageControl } from '#core/ui/messages/CrashMessageControl';
import { EvacuatorMessageControl } from '#core/ui/messages/EvacuatorMessageControl';
import type { HistoryMessageListControl } from '#core/ui/messages/HistoryMessageListControl';
import { isOpen, open, signIn, startApplication, tap } from '#products/corvane/application/running.fixture';

const GET = 'NotificationsGet.aspx';
const NOON = 1_800_000_000;

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'MainMenu',
    historyMessageListPage: 'messages.HistoryMessageList',
    pinPage: 'Pin',
    mapPage: 'Page',
  });
  const declaration =
    '<div id="newUnreadMessage" data-class="messages.NewUnreadMessageControl" data-visible="false">';
  UIFactory.createControl($<HTMLElement>(declaration).appendTo(document.body), running.uiManager);
  await signIn('anna.berg');
});
beforeEach(async () => {
  await write();
  // The main menu is there for a vehicle only.
  appDomain.app.setTracker(getTrackers()[0]);
  await open('mainMenuPage');
  appDomain.app.setTracker(null);
});
afterEach(() => void vi.restoreAllMocks());

const getTrackers = () => appDomain.app.getTrackerManager().getTrackers().toArray();

/** The service has these messages about the first vehicle, the newest first, and marks what it can in them. */
const write = (...messages: { text?: string; isRead?: boolean }[]) => {
  const written = messages.map(({ text = '', isRead = true }, index) => ({
    id: messages.length - index,
    time: NOON - index * 60,
    title: `Message ${messages.length - index}`,
    text,
    priority: 0,
    event: { type: '5', codeName: 'Low' },
    isRead,
    changed: Date.now(),
  }));
  return commands.changeWorld(running.service, {
    messages: { [getTrackers()[0].getImei()]: written.reverse() },
  });
};

const readWritten = async () => {
  const { messages } = await commands.readWorld(running.service);
  return messages[getTrackers()[0].getImei()].map(({ isRead }) => isRead);
};

const readPopup = () => $('#newUnreadMessage:visible #title').text();

/** The titles of the messages in the history; a "*" marks an unread one. */
const readHistory = () =>
  $('#historyMessageListPage #valueContainer')
    .get()
    .map(
      (element) =>
        `${$(element).find('#title').text().slice(8)}${$('.halvern-MessageBody-New:visible', element).length ? '*' : ''}`,
    );

const getHistory = () => $('#historyMessageListControl').iui<HistoryMessageListControl>()!;

/** Scrolls to the end of the history. Answers how many messages it has by now. */
const scrollOn = () => {
  const scroll = getHistory().ui<Scroll>('scroll')!;
  scroll.scrollTo(0, 0);
  scroll.scrollTo(0, scroll.getMaxScrollY());
  return readHistory().length;
};

test('a new message pops up over the page; who closes it has read it', async () => {
  const { app } = appDomain;
  await write({ isRead: false });
  app.setTracker(getTrackers()[0]);
  await expect.poll(readPopup).toBe('Message 1');
  const readSince = () => $('#newUnreadMessage')[0].getAnimations()[0]!.startTime;
  const before = readSince();
  await write({ isRead: false, text: 'a<br><b onclick="b()">c</b>' }, { isRead: false });
  await app.getMessageManager().loadUnread();
  expect([readPopup(), $('#newUnreadMessage #desc').html()]).toEqual(['Message 2', 'a<br><b>c</b>']);
  await expect.poll(readSince).toBeGreaterThan(Number(before));
  expect(document.activeElement).toBe($('#closeButton')[0]);
  expect(running.container.get$Dom()[0].inert).toBe(true);
  await open('pinPage');
  await expect.poll(readPopup).toBe('');
  expect(running.container.get$Dom()[0].inert).toBe(false);
  app.getPinManager().validate('1234');
  await open('mainMenuPage');
  expect(readPopup()).toBe('Message 2');
  await tap('Close');
  await expect.poll(readWritten).toEqual([false, true]);
  await expect.poll(() => app.getMessageManager().getCountUnreadMessages()).toBe(1);
  expect(readPopup()).toBe('');
});

test('who is writing when a message comes does not close it before he can have read it, and writes on afterwards', async () => {
  const { style } = document.documentElement;
  onTestFinished(() => style.setProperty('--unread', '0s'));
  style.setProperty('--unread', '100s');
  const $field = $('<input>').appendTo('#mainMenuPage').trigger('focus');
  await write({ isRead: false });
  appDomain.app.setTracker(getTrackers()[0]);
  await expect.poll(readPopup).toBe('Message 1');
  await userEvent.keyboard(' {Enter}{Escape}');
  expect([readPopup(), await readWritten()]).toEqual(['Message 1', [false]]);
  style.setProperty('--unread', '0s');
  await userEvent.keyboard('{Escape}');
  await expect.poll(readPopup).toBe('');
  expect(document.activeElement).toBe($field[0]);
  $field.remove();
});

test('a message that comes behind a question has the keyboard when that is answered', async () => {
  running.uiManager.alert('Saved');
  await write({ isRead: false });
  appDomain.app.setTracker(getTrackers()[0]);
  await expect.poll(readPopup).toBe('Message 1');
  document.querySelector('dialog')!.close();
  await expect.poll(() => document.activeElement?.id).toBe('closeButton');
});

test('a message about a vehicle goes with it', async () => {
  await write({ isRead: false });
  appDomain.app.setTracker(getTrackers()[0]);
  await expect.poll(readPopup).toBe('Message 1');
  appDomain.app.setTracker(getTrackers()[1]);
  await expect.poll(readPopup).toBe('');
});

test('the history scrolls back to the first message, and what was loaded counts as read', async () => {
  const long = 'Long. '.repeat(200);
  await write({ text: long }, { isRead: false }, ...Array.from({ length: 9 }, () => ({ text: long })), {
    isRead: false,
  });
  appDomain.app.setTracker(getTrackers()[0]);
  await open('historyMessageListPage');
  await expect.poll(readHistory).toEqual(['12', '11*', '10', '9', '8']);
  const list = getHistory();
  // The second overtakes the first, whose messages are none that were passed.
  list.loadHistory();
  list.loadHistory();
  await expect.poll(scrollOn).toBe(12);
  expect(appDomain.app.getMessageManager().getAutoUnreadReload()).toBe(false);
  await open('mainMenuPage');
  expect(appDomain.app.getMessageManager().getAutoUnreadReload()).toBe(true);
  await expect.poll(readWritten).not.toContain(false);
});

test('whoever comes back while older messages are on their way finds them without a gap', async () => {
  await write(...Array.from({ length: 12 }, () => ({ text: 'Long. '.repeat(200) })));
  appDomain.app.setTracker(getTrackers()[0]);
  await open('historyMessageListPage');
  await expect.poll(readHistory).toHaveLength(5);
  const countRequests = async () => (await commands.readRequests(running.service, GET)).length;
  const before = await countRequests();
  await commands.breakNext(running.service, GET, 'late');
  scrollOn();
  await expect.poll(countRequests).toBeGreaterThan(before);
  await open('mainMenuPage');
  await open('historyMessageListPage');
  await commands.repair(running.service);
  await expect.poll(scrollOn).toBe(12);
  expect(readHistory()).toEqual(Array.from({ length: 12 }, (_, index) => String(12 - index)));
});

test('whoever scrolls on after a load that failed reads on, and nobody loads what he does not look at', async () => {
  await write(...Array.from({ length: 15 }, () => ({ text: 'Long. '.repeat(200) })));
  appDomain.app.setTracker(getTrackers()[0]);
  await open('historyMessageListPage');
  await expect.poll(readHistory).toHaveLength(5);
  const alert = vi.spyOn(running.uiManager, 'alertHttpError').mockReturnValue();
  await commands.breakNext(running.service, GET, { status: 500 });
  await expect.poll(() => scrollOn() && alert.mock.calls.length).toBe(1);
  await expect.poll(scrollOn).toBe(10);
  const loadHistory = vi.spyOn(appDomain.app.getMessageManager(), 'loadHistory');
  await commands.breakNext(running.service, GET, 'late');
  await expect.poll(() => scrollOn() && loadHistory.mock.calls.length).toBe(1);
  await open('mainMenuPage');
  await commands.repair(running.service);
  await new Promise((resolve) => loadHistory.mock.results[0]!.value.always(resolve));
  expect([readHistory().length, loadHistory.mock.calls.length]).toEqual([15, 1]);
});

test('an empty history says so, and one that could not be loaded can be asked for again', async () => {
  const readNotice = () => $('#historyMessageListPage #notice:visible p').text();
  appDomain.app.setTracker(getTrackers()[0]);
  await open('historyMessageListPage');
  await expect.poll(readNotice).toBe('No new messages');
  await open('mainMenuPage');
  await commands.breakEvery(running.service, GET, { status: 500 });
  await open('historyMessageListPage');
  await expect.poll(readNotice).toMatch('Connection error');
  await tap('OK!');
  await commands.repair(running.service);
  await write({});
  await tap('Try again');
  await expect.poll(readHistory).toEqual(['1']);
  await expect.poll(readNotice).toBe('');
});

test('who has left the history is not told that it could not be loaded', async () => {
  const manager = appDomain.app.getMessageManager();
  const alert = vi.spyOn(running.uiManager, 'alertHttpError');
  const loadHistory = vi.spyOn(manager, 'loadHistory');
  appDomain.app.setTracker(getTrackers()[0]);
  await manager.loadUnread();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await commands.breakNext(running.service, GET, 'hang');
  for (const pageId of ['historyMessageListPage', 'mainMenuPage']) {
    running.container.setActivePageId(pageId);
    vi.advanceTimersByTime(1000);
    expect(running.container.getActivePageId()).toBe(pageId);
  }
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  await new Promise((resolve) => loadHistory.mock.results[0].value.always(resolve));
  expect(alert).not.toHaveBeenCalled();
});

test('some messages lead on: to the call centre, if there is one, or to the map', async () => {
  const onRowTap = vi.fn();
  const $placementContainer = $('<div>').appendTo(document.body).on('vclick', onRowTap);
  const options = { $placementContainer, uiManager: running.uiManager };
  create(CrashMessageControl, options);
  expect($placementContainer.find('a:visible')).toHaveLength(0);
  consts.PHONE_CALL_CENTER = '+49 (40) 123';
  create(CrashMessageControl, options);
  const $link = $placementContainer.find('a:visible');
  expect([$link.text(), $link.attr('href')]).toEqual(['+49 (40) 123', 'tel:+4940123']);
  $link.trigger('vclick');
  expect(onRowTap).not.toHaveBeenCalled();
  create(EvacuatorMessageControl, options);
  $placementContainer.find('#showMapContainer').trigger('vclick');
  await isOpen('mapPage');
  $placementContainer.remove();
});

test('all messages can be marked as read at once', async () => {
  await write({ isRead: false }, { isRead: false });
  appDomain.app.setTracker(getTrackers()[0]);
  await expect.poll(readPopup).toBe('Message 2');
  await tap('Close');
  await open('historyMessageListPage');
  await expect.poll(readHistory).toEqual(['2', '1*']);
  await tap('Mark all as read');
  await expect.poll(readHistory).toEqual(['2', '1']);
  expect(appDomain.app.getMessageManager().getCountUnreadMessages()).toBe(0);
  expect($('dialog p').text()).toBe('All messages are marked as read.');
  await tap('OK!');
});
