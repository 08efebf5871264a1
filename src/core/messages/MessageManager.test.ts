import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import type { Message } from './Message';
import { MessageEvents } from './MessageEvents';
import { MessageManager } from './MessageManager';

const GET = 'NotificationsGet.aspx';
const READ = 'NotificationRead.aspx';
const POLL = MessageManager.MESSAGE_OPTIONS.unreadReloadTimeout;
const NOON = 1_800_000_000;

let account: Account;
let manager: MessageManager;
let car: ITracker;
let van: ITracker;
const onCount = vi.fn();
const onNew = vi.fn();

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
  manager = new MessageManager();
  manager.on<number>(MessageEvents.UNREAD_COUNT_UPDATED, (_, count) => onCount(count));
  manager.on<Message[]>(MessageEvents.NEW_UNREAD_MESSAGES, (_, messages) => onNew(readIds(messages)));
  await write(car, [1, true], [2, false], [3, false]);
  await write(van, [7, false]);
  select(car);
});
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
  manager.release();
});

const readIds = (messages: readonly Message[]) => messages.map((message) => message.getId());
const unread = () => readIds(manager.getUnreadMessages().toArray());
const past = () =>
  manager
    .getHistoryMessages()
    .toArray()
    .map((message) => `${message.getId()} ${message.getIsRead() ? 'read' : 'new'}`);

function select(tracker: ITracker | null): void {
  account.selected.tracker = tracker;
  manager.setTracker(tracker);
}

/** What the service has to say about a tracker: the ids of its messages, the oldest first, and whether they were read. */
function write(tracker: ITracker, ...messages: [id: number, isRead: boolean][]) {
  const written = messages.map(([id, isRead]) => ({
    id,
    isRead,
    time: NOON + id,
    title: `Message ${id}`,
    text: 'a<br/>b',
    priority: 2,
    event: { type: '5', codeName: 'Low' },
    changed: Date.now(),
  }));
  return commands.changeWorld(account.service, { messages: { [tracker.getImei()]: written } });
}

const readFields = async (path: string) =>
  (await commands.readRequests(account.service, path)).map(({ fields }) => fields);

test('the unread messages first, then what has changed', async () => {
  await manager.loadUnread();
  expect([unread(), manager.getCountUnreadMessages()]).toEqual([['3', '2'], 2]);
  expect(manager.getLastUnreadMessage()?.getId()).toBe('3');
  await manager.loadHistory({});
  await write(car, [1, true], [2, true], [3, false], [4, false]);
  await manager.loadUnread();
  expect([unread(), past()]).toEqual([
    ['3', '4'],
    ['3 new', '2 read', '1 read'],
  ]);
  expect([onNew.mock.calls, onCount.mock.calls]).toEqual([[[['3', '2']], [['4']]], [[2]]]);
  const [first, , second] = await readFields(GET);
  expect([first.isread, first.changedfrom, second.isread]).toEqual(['false', undefined, undefined]);
  expect(Number(second.changedfrom)).toBeGreaterThan(NOON);
});

test('an entry becomes a message', async () => {
  const entry = `<time>${NOON}</time><title>&amp;lt;b&amp;gt;1&amp;frasl;2 &amp;amp;</title><isread>true</isread>
    <info><coordinates><lng>9.9</lng><lat>53.5</lat></coordinates></info>`;
  const body = `<root><notifications><notification>${entry}</notification></notifications></root>`;
  await commands.breakNext(account.service, GET, { body });
  await manager.loadHistory({ imei: 'car' });
  const message = manager.getLastHistoryMessage()!;
  expect([message.getId(), message.getDate()]).toEqual([`${NOON}`, new Date(NOON * 1000)]);
  expect([message.getTitle(), message.getText()]).toEqual(['<b>1/2 &amp;', '']);
  expect([message.getIsRead(), message.getPriority(), message.getImei()]).toEqual([false, 0, 'car']);
  expect(message.getGeoPos()).toMatchObject({ lng: 9.9, lat: 53.5 });
});

test('the past comes page by page, the newest first', async () => {
  await manager.loadHistory({ lastStart: 0, lastEnd: 1 });
  expect(past()).toEqual(['3 new', '2 new']);
  await manager.loadHistory({ lastStart: 2, lastEnd: 3, append: true });
  expect(past()).toEqual(['3 new', '2 new', '1 read']);
  await manager.loadHistory({ lastStart: 2, lastEnd: 3 });
  expect(past()).toEqual(['1 read']);
  await manager.loadHistory({ dateStart: new Date(1499), eventTypes: ['5', '6'], isRead: true });
  expect((await readFields(GET)).at(-1)).toMatchObject({
    datestart: '1',
    eventtypes: '5,6',
    isread: 'true',
    criticalunread: '',
    laststart: '',
  });
});

test('who reads a message has read it everywhere, and it is counted once', async () => {
  await manager.loadUnread();
  await manager.loadHistory({ imei: car.getImei() });
  await manager.getHistoryMessages().getItem('3')!.setIsRead();
  expect([manager.getCountUnreadMessages(), manager.getIsUnreadMessagesExist()]).toEqual([1, true]);
  await manager.setIsReadAllByIds(['3', '2']);
  expect([manager.getCountUnreadMessages(), manager.getIsUnreadMessagesExist()]).toEqual([0, false]);
  expect([unread(), past()]).toEqual([[], ['1 read']]);
  expect(onCount.mock.calls).toEqual([[2], [1], [0]]);
  expect(manager.setIsReadAllByIds([])).toBeUndefined();
  const [one, several] = await readFields(READ);
  expect([one.notificationid, several.notifications]).toEqual(['3', '3,2']);
  await manager.loadUnread();
  expect(manager.getCountUnreadMessages()).toBe(0);
});

test('what was read while news were on their way counts no more', async () => {
  await manager.loadUnread();
  await commands.breakNext(account.service, GET, 'late');
  const news = manager.loadUnread()!;
  await expect.poll(() => readFields(GET)).toHaveLength(2);
  // The service does not know of it yet.
  await commands.breakNext(account.service, READ, { body: '<root/>' });
  await manager.getUnreadMessages().getItem('3')!.setIsRead();
  await commands.repair(account.service);
  await news;
  expect(manager.getCountUnreadMessages()).toBe(1);
});

test('all can be read at once', async () => {
  await manager.loadUnread();
  await manager.setIsReadAll();
  expect([unread(), onCount.mock.calls]).toEqual([[], [[2], [0]]]);
  await manager.loadUnread();
  expect([manager.getCountUnreadMessages(), onCount.mock.calls.length]).toEqual([0, 2]);
});

test('what was just read does not come back as new', async () => {
  await commands.breakNext(account.service, READ, { pause: 30 });
  const read = manager.setIsReadAllByIds(['2', '3']);
  await manager.loadUnread();
  expect([unread(), read?.state()]).toEqual([[], 'resolved']);
});

test('a refusal leaves the messages as they were, unless nobody waits for it', async () => {
  await manager.loadUnread();
  await commands.breakEvery(account.service, READ, { status: 500 });
  const [newest, other] = manager.getUnreadMessages().toArray();
  const failure = ['httpError', 500, 'Internal Server Error'];
  expect(await readFailure(newest.setIsRead()!)).toEqual(failure);
  expect(await readFailure(manager.setIsReadAll())).toEqual(failure);
  expect(await readFailure(manager.setIsReadAllByIds()!)).toEqual(failure);
  expect([unread(), manager.getCountUnreadMessages()]).toEqual([['3', '2'], 2]);
  other.setIsRead(true);
  expect([other.getIsRead(), manager.getCountUnreadMessages()]).toEqual([true, 1]);
});

test('an answer about another tracker is dropped, and the new one is asked about at once', async () => {
  manager.setAutoUnreadReload(true);
  const history = manager.loadHistory({});
  select(van);
  await Promise.all([manager.loadUnread(), history]);
  expect([unread(), past()]).toEqual([['7'], []]);
  const late = manager.loadUnread();
  select(null);
  await late;
  expect([unread(), manager.getCountUnreadMessages()]).toEqual([[], undefined]);
  expect(manager.loadUnread()).toBeUndefined();
});

test('while it is wanted, it asks by itself, also after a failure', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  manager.setAutoUnreadReload(true);
  await manager.loadUnread();
  await commands.breakNext(account.service, GET, 'cut');
  vi.advanceTimersByTime(POLL);
  await readFailure(manager.loadUnread()!);
  const loaded = new Promise((resolve) => manager.on(MessageEvents.UNREAD_MESSAGES_LOADED, resolve));
  vi.advanceTimersByTime(POLL);
  await loaded;
  expect(await readFields(GET)).toHaveLength(3);
  manager.setAutoUnreadReload(false);
  vi.advanceTimersByTime(2 * POLL);
  expect(await readFields(GET)).toHaveLength(3);
});
