import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { makePhoto, onShot } from '#core/media/shoot.fixture';
import type { Page } from '#core/ui/common/Page';
import { hurryUntil } from '#platform/answers.fixture';
import {
  isOpen,
  open,
  selectTracker,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

const { app, service, container } = await startApplication({}, ['records']);
const getPage = () => container.getPage<Page>('vehicleSensorsPage')!;

const CORRECTION = 'odometercorrection.aspx';
const asked = (path: string) => commands.readRequests(service, path);
const rows = (id: string) => getPage().ui(id)!.jq('rows').children().get();
const readOdometer = () => rows('trackerStatusCrmControl')[0]?.querySelector('#value')?.textContent;

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  await open('dashboardPage');
  container.setActivePageId('vehicleSensorsPage');
  await expect.poll(() => rows('trackerStatusCrmControl').length).toBe(3);
});
afterEach(() => commands.repair(service));

test('the odometer is corrected with a photo, also after a failure, and for the vehicle whose it is', async () => {
  const [estate, van] = app.getTrackerManager().getTrackers().toArray();
  await expect.poll(() => rows('trackerCrmStatusControl').length).toBe(4);
  rows('trackerStatusCrmControl')[0]!.click();
  await isOpen('sensorEditWithPhotoPage');
  const correction = container.getPage<Page>('sensorEditWithPhotoPage')!;
  expect(correction.jq('odometerValueInput').val()).toMatch(/^\d{5,}$/);

  onShot(() => makePhoto(40, 30));
  await tap('Take a photo');
  await screen.getByRole('textbox', { name: 'Odometer' }).fill('99 123');
  await expect.poll(() => correction.ui('sendPhotoButton')!.getDisabled()).toBe(false);
  app.setTracker(van!);
  await commands.breakNext(service, CORRECTION, { status: 500 });
  await tap('Send');
  await tap('OK!');
  await commands.breakNext(service, CORRECTION, 'late');
  await tap('Send');
  // What is typed while it is sent would be lost.
  expect(correction.jq('odometerValueInput').prop('inert')).toBe(true);
  await commands.repair(service);
  await expect.poll(async () => (await asked(CORRECTION)).length).toBe(2);
  const sent = await asked(CORRECTION);
  expect(sent.at(-1)!.fields).toMatchObject({
    contractid: String(estate!.getProfileId()),
    newmileage: '99123000',
  });
  await tap('OK!');
});

test('what comes after a failure takes its place, and goes again; a value without a time has none', async () => {
  await open('dashboardPage');
  selectTracker(1);
  await commands.breakNext(service, 'positionget.aspx', { status: 500 });
  const sensor = '<sensor><name>Oil</name><value>OK</value><date/></sensor>';
  await commands.breakNext(service, 'SensorsGet.aspx', { body: `<root><sensors>${sensor}</sensors></root>` });
  container.setActivePageId('vehicleSensorsPage');
  const notice = getPage().ui('trackerStatusCrmControl')!.ui('notice')!;
  await expect.poll(() => notice.getVisible()).toBe(true);
  await app.getTrackerPositionManager().crmPositionGet();
  await expect.poll(() => rows('trackerStatusCrmControl').length).toBe(3);
  expect(notice.getVisible()).toBe(false);
  await expect.poll(() => rows('trackerCrmStatusControl')[0]?.textContent).toMatch(/^\s*Oil\s*OK\s*$/);

  const body = '<root><position><lng>9.9</lng><lat>53.5</lat></position><sensors></sensors></root>';
  await commands.breakNext(service, 'positionget.aspx', { body });
  await app.getTrackerPositionManager().crmPositionGet();
  await expect.poll(() => notice.getVisible()).toBe(true);
  expect(rows('trackerStatusCrmControl')).toEqual([]);
});

test("with another vehicle the former one's values are gone", async () => {
  const before = readOdometer();
  await commands.breakNext(service, 'positionget.aspx', { pause: 300 });
  selectTracker(1);
  expect(readOdometer()).toBeUndefined();
  await expect.poll(readOdometer).toBeTruthy();
  expect(readOdometer()).not.toBe(before);
});

test('nobody asks for the values when their list is left', async () => {
  const count = async () => (await asked('positionget.aspx')).length;
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await open('dashboardPage');
  await open('vehicleSensorsPage');
  const before = await count();
  await hurryUntil(async () => expect(await count()).toBeGreaterThan(before + 2));
  await open('dashboardPage');
  const ask = vi.spyOn(window, 'fetch');
  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  expect(ask.mock.calls.filter(([url]) => String(url).includes('positionget'))).toEqual([]);
});
