import { beforeAll, beforeEach, expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { Page } from '#core/ui/common/Page';
import type { Scroll } from '#core/ui/common/Scroll';
import { open, rest, signIn, startApplication } from '#products/corvane/application/running.fixture';

const LOG = 'AccessLog.aspx';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ optionsPage: 'Page', accessLogListPage: 'AccessLogList' });
  await signIn('anna.berg');
});
beforeEach(() => open('optionsPage'));

const readRows = () =>
  [...document.querySelectorAll('#accessLogListPage #rows > *')].map((row) =>
    [...row.firstElementChild!.children]
      .filter((part) => (part as HTMLElement).checkVisibility())
      .map((part) => part.textContent.trim().replace(/\s/g, ' ')),
  );

const countRows = () => readRows().length;
const countLoads = async () => (await commands.readRequests(running.service, LOG)).length;

const scrollToEnd = () => {
  const scroll = (running.container.getActivePage() as Page).ui<Scroll>('scroll')!;
  scroll.scrollTo(0, scroll.getMaxScrollY());
  scroll.get$Dom().trigger('scroll');
};

const changeVisits = async (change: (index: number) => object, count: number) => {
  const { accounts } = await commands.readWorld(running.service);
  const [visit] = accounts['anna.berg'].visits;
  const visits = Array.from({ length: count }, (_, index) => ({ ...visit, id: index + 1, ...change(index) }));
  await commands.changeWorld(running.service, { accounts: { 'anna.berg': { visits } } });
};

/** Seconds of a minute so many hours ago, on this phone's clock. */
const hoursAgo = (hours: number) => Math.floor(Date.now() / 1000) - hours * 3600;

test('a log that does not load can be asked for again', async () => {
  await commands.breakNext(running.service, LOG, { status: 500 });
  await open('accessLogListPage');
  await expect.poll(() => document.querySelector('dialog p')?.textContent).toMatch(/^Connection error/);
  document.querySelector('dialog')!.close();
  await screen.getByRole('button', { name: 'Try again' }).click();
  await expect.poll(countRows).toBe(50);
});

test('a session tells when it was, by what and from where, and whether it was an administrator’s', async () => {
  const noon = new Date();
  noon.setHours(12, 5, 0, 0);
  noon.setDate(noon.getDate() - 1);
  const start = noon.getTime() / 1000;
  const sessions = [
    { start, end: start + 600, application: '<b>Web</b>', address: '192.0.2.1', byAdministrator: true },
    { start: start + 3600, end: 0, application: 'Phone', address: '2001:db8::1', byAdministrator: false },
  ];
  await changeVisits((index) => sessions[index], 2);
  await open('accessLogListPage');
  const pad = (number: number) => String(number).padStart(2, '0');
  const day = [noon.getDate(), noon.getMonth() + 1, noon.getFullYear() % 100].map(pad).join('.');
  await expect.poll(readRows).toEqual([
    [`Session start ${day} 13:05`, 'Session end', 'Application Phone', 'IP 2001:db8::1'],
    [
      `Session start ${day} 12:05`,
      `Session end ${day} 12:15`,
      'Application <b>Web</b>',
      'IP 192.0.2.1',
      'Impersonator: Admin',
    ],
  ]);
});

test('who scrolls to the end gets more, again after he has opened the page anew', async () => {
  await changeVisits((index) => ({ start: hoursAgo(200 - index) }), 120);
  const before = await countLoads();
  await open('accessLogListPage');
  await expect.poll(countRows).toBe(50);
  scrollToEnd();
  await expect.poll(countRows).toBe(100);
  scrollToEnd();
  await expect.poll(countRows).toBe(120);
  await open('optionsPage');
  await open('accessLogListPage');
  await rest();
  for (const count of [50, 100, 120]) {
    await expect.poll(countRows).toBe(count);
    scrollToEnd();
  }
  // The last load brings nothing new, and no other follows.
  await expect.poll(countLoads).toBe(before + 7);
  scrollToEnd();
  await rest();
  expect(await countLoads()).toBe(before + 7);
});
