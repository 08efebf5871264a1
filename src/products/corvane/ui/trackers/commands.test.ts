import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { ICommand } from '#core/trackers/commands/user/ICommand';
import type { Page } from '#core/ui/common/Page';
import type { TrackerCommandListControl } from '#core/ui/trackers/TrackerCommandListControl';
import {
  getPageId,
  isOpen,
  open,
  readDialog,
  selectTracker,
  settle,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';
import type { TrackerCommandSend } from './TrackerCommandSend';

const SEND = 'CommandSend.aspx';

const { app, service, container, uiManager } = await startApplication({
  mainMenuPage: 'Page',
  mapPage: 'Page',
  trackerCommandListPage: 'TrackerCommandList',
  trackerCommandSendPage: 'TrackerCommandSend',
  trackerEventListPage: 'TrackerEventList',
  mainPage: 'Main',
  pinPage: 'Pin',
});
await signIn('anna.berg');

beforeEach(async () => {
  selectTracker(0);
  await open('mainMenuPage');
});
afterEach(() => commands.repair(service));

const readRows = (pageId: string) =>
  [...document.querySelectorAll(`#${pageId} #rows > *`)].map(
    (row) => row.querySelector('#name')!.textContent,
  );

const isSendInert = () => document.querySelector<HTMLElement>('#sendButton')!.inert;

const countSent = async () => (await commands.readRequests(service, SEND)).length;

test('a command is read, sent, and found among the events', async () => {
  await open('trackerCommandListPage');
  await tap('Siren on');
  await isOpen('trackerCommandSendPage');
  await expect.element(screen.getByText('The siren sounds until you switch it off.')).toBeVisible();
  await tap('Send');
  await isOpen('trackerEventListPage');
  // The vehicle drives, and may have been switched off a moment ago.
  await expect.poll(() => readRows('trackerEventListPage').slice(0, 2)).toContain('Siren switched on');
});

test.each(['trackerCommandList', 'trackerEventList'])(
  '%s keeps its rows when it is loaded again',
  async (name) => {
    await open(`${name}Page`);
    const findRow = () => document.querySelector(`#${name}Page #rows > :nth-child(3)`);
    await expect.poll(findRow).not.toBeNull();
    const row = findRow();
    await container.getPage<Page>(`${name}Page`)!.ui<TrackerCommandListControl>(`${name}Control`)!.load();
    expect(row!.isConnected).toBe(true);
  },
);

test('a refused command is told, and can be sent again; two taps send one', async () => {
  await open('trackerCommandListPage');
  await tap('Siren off');
  await isOpen('trackerCommandSendPage');
  const before = await countSent();
  await commands.breakNext(service, SEND, { status: 500 });
  await tap('Send');
  await expect.poll(readDialog).toBe('Failed to execute command! ');
  await tap('OK!');
  expect(getPageId()).toBe('trackerCommandSendPage');
  const sendPage = container.getPage<TrackerCommandSend>('trackerCommandSendPage')!;
  // The second tap doesn't wait for what comes of the first.
  await commands.breakNext(service, SEND, 'late');
  await tap('Send');
  expect(isSendInert()).toBe(true);
  sendPage.sendCommand();
  // Nor is the page open to another one while it is left.
  const [element] = sendPage.get$Dom();
  const { x, y } = element!.querySelector('button')!.getBoundingClientRect();
  const isLeft = vi.fn(() => document.elementFromPoint(x + 9, y + 9) === element);
  new MutationObserver(isLeft).observe(element!, { attributes: true });
  await commands.repair(service);
  await isOpen('trackerEventListPage');
  expect(isLeft).toHaveReturnedWith(true);
  expect((await countSent()) - before).toBe(2);
});

test('who has left the page is not called back by his command', async () => {
  await open('trackerCommandListPage');
  await tap('Siren on');
  await isOpen('trackerCommandSendPage');
  await commands.breakNext(service, SEND, 'late');
  await tap('Send');
  await open('mainMenuPage');
  // Meanwhile he can send another one.
  await open('trackerCommandListPage');
  await tap('Siren off');
  await isOpen('trackerCommandSendPage');
  expect(isSendInert()).toBe(false);
  await open('mainMenuPage');
  await commands.repair(service);
  await settle();
  expect(getPageId()).toBe('mainMenuPage');
});

test('who has to enter his PIN while a command is sent is led on when he is back', async () => {
  await open('trackerCommandListPage');
  await tap('Siren on');
  await isOpen('trackerCommandSendPage');
  await commands.breakNext(service, SEND, 'late');
  await tap('Send');
  uiManager.showPin();
  await isOpen('pinPage');
  await commands.repair(service);
  for (const digit of '1234') await tap(digit);
  await isOpen('trackerEventListPage');
});

test('another vehicle takes the command away, and the list of the first', async () => {
  await open('trackerCommandListPage');
  await tap('Siren on');
  await isOpen('trackerCommandSendPage');
  await open('mainMenuPage');
  selectTracker(1);
  expect(readRows('trackerCommandListPage')).toEqual([]);
  container.setActivePageId('trackerCommandSendPage');
  await settle();
  expect(getPageId()).toBe('mainMenuPage');
});

test('an answer for a vehicle that is no longer shown is dropped', async () => {
  const page = container.getPage<Page>('trackerCommandListPage')!;
  const list = page.ui<TrackerCommandListControl>('trackerCommandListControl')!;
  const load = list.load();
  selectTracker(1);
  await load;
  expect(readRows('trackerCommandListPage')).toEqual([]);
  await list.load();
  const isSiren = (command: ICommand) => command.getCodeName()!.startsWith('Siren');
  list.setFilter(isSiren);
  expect(readRows('trackerCommandListPage')).toEqual(['Siren on', 'Siren off']);
  const { length } = await commands.readRequests(service, 'CommandsGet.aspx');
  await list.load(true);
  expect(await commands.readRequests(service, 'CommandsGet.aspx')).toHaveLength(length);
});

test('a list that can not be loaded says so, and is asked for again', async () => {
  await commands.breakNext(service, 'EventsGet.aspx', 'cut');
  await open('trackerEventListPage');
  await expect.poll(readDialog).toMatch('Connection error');
  await tap('OK!');
  await tap('Try again');
  await expect.poll(() => readRows('trackerEventListPage').length).toBeGreaterThan(2);
  await expect.element(screen.getByText('Connection error. Check the network settings.')).not.toBeVisible();
});

test('an event leads to its place on the map, if it has one', async () => {
  const map = container.getPage('mapPage')!;
  const showEventLog = vi.fn();
  Object.assign(map, { showEventLog });
  const { vehicles } = await commands.readWorld(service);
  const imei = app.getTracker()!.getImei();
  const event = { time: Math.floor(Date.now() / 1000), type: 3 as const, codeName: '', name: 'Nowhere' };
  await commands.changeWorld(service, {
    vehicles: { [imei]: { events: [...(vehicles[imei].events ?? []), event] } },
  });
  await open('trackerEventListPage');
  await screen.getByText('Nowhere').click();
  await expect.poll(readDialog).toBe('Address not available for this event');
  await tap('OK!');
  await screen.getByRole('button', { name: 'Ignition off' }).first().click();
  await isOpen('mapPage');
  expect(showEventLog.mock.lastCall![0].getName()).toBe('Ignition off');
});

test('one page can show the status, the commands and the events together', async () => {
  await open('mainPage');
  expect(document.querySelector('#mainPage h1')!.textContent).toBe('Silver estate');
  const lists = ['Ignition', 'Position request', 'Ignition off'];
  await expect.poll(() => lists.filter((name) => readRows('mainPage').includes(name))).toEqual(lists);
});
