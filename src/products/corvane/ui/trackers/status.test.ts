import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { Page } from '#core/ui/common/Page';
import type { SensorPage, TrackerStatusGroupControl } from '#core/ui/trackers/TrackerStatusGroupControl';
import {
  isOpen,
  open,
  rest,
  selectTracker,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

/** Two vehicles of the user. */
const DRIVING = 0;
const PARKED = 2;

let running: Awaited<ReturnType<typeof startApplication>>;
let imei: string;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    trackerStatusPage: 'TrackerStatus',
    sensorManagementPage: 'Page',
  });
  await signIn('anna.berg');
});
afterEach(() => commands.repair(running.service));

async function visit(index: number): Promise<void> {
  await open('mainMenuPage');
  const tracker = running.app.getTrackerManager().getTrackers().toArray()[index];
  running.app.setTracker(tracker);
  imei = tracker.getImei();
  await open('trackerStatusPage');
}

const rows = () => [...document.querySelectorAll('#itemList #rows > *')];
const row = (name: string) => rows().find((one) => one.querySelector('#name')!.textContent === name);
const readValue = (name: string) => row(name)?.querySelector('#value')?.textContent;

test('the sensors stand in their groups with their values, fresh at each visit and on request', async () => {
  await visit(PARKED);
  await expect.poll(() => readValue('Ignition')).toBe('Off');
  const readHeaders = () =>
    [...document.querySelectorAll('#trackerStatusPage #groupList #header')].map((one) => one.textContent);
  await expect.poll(readHeaders).toEqual(['Dashboard', 'System Status', 'Diagnostic']);
  await expect.poll(() => row('Privacy')?.textContent).toMatch(/\d\d\.\d\d\.\d\d, \d\d:\d\d:\d\d\s*Disabled/);
  await expect.poll(() => readValue('Next Maintenance')).toMatch(/^\d+ Km\.$/);
  expect(row('EngineOn')).toBeUndefined();

  await commands.changeWorld(running.service, { vehicles: { [imei]: { sirenOn: true } } });
  await tap('Update');
  await expect.poll(() => readValue('Siren')).toBe('On');
  await commands.changeWorld(running.service, { vehicles: { [imei]: { sirenOn: false } } });
  await open('mainMenuPage');
  await open('trackerStatusPage');
  await expect.poll(() => readValue('Siren')).toBe('Off');
});

test('a sensor without a reading shows none, not the last one', async () => {
  await visit(PARKED);
  // The visit has an answer of its own, which must not be the broken one.
  await rest();
  expect(readValue('Siren')).toBeTruthy();
  const sensor = '<data><name>Siren</name></data><device_time>1</device_time>';
  const device = `<uid>${imei}</uid><sensors><sensor>${sensor}</sensor></sensors>`;
  const body = `<root><devices><device>${device}</device></devices></root>`;
  await commands.breakNext(running.service, 'get_sensors_data', { body });
  await tap('Update');
  await expect.poll(() => readValue('Siren')).toBe('');
});

test('a sensor that can be changed, or has commands, leads to its page; others can not be tapped', async () => {
  const page = running.container.getPage<SensorPage>('sensorManagementPage')!;
  const shown: unknown[] = [];
  page.setSensorValue = ({ desc }) => void shown.push(desc?.getName());
  await visit(PARKED);
  await expect.poll(() => row('Siren')).toBeTruthy();
  expect(row('Ignition')!.getAttribute('role')).toBeNull();
  await screen.getByText('Siren').click();
  await isOpen('sensorManagementPage');
  expect(shown).toEqual(['Siren']);
});

test('another vehicle takes the place of the one before it', async () => {
  await visit(PARKED);
  await expect.poll(() => readValue('Ignition')).toBe('Off');
  selectTracker(DRIVING);
  expect(rows()).toEqual([]);
  await expect.poll(() => readValue('Ignition')).toBeTruthy();
});

test('sensors that can not be loaded are told, and can be asked for again', async () => {
  await commands.breakNext(running.service, 'get_sensors_data', { status: 500 });
  await visit(PARKED);
  await expect
    .poll(() => document.querySelector('dialog p')?.textContent)
    .toBe('Error loading device status!');
  await tap('OK!');
  await tap('Try again');
  await expect.poll(() => readValue('Ignition')).toBeTruthy();
});

test('who asks for the sensors again and again is told once that they can not be loaded', async () => {
  await visit(PARKED);
  const page = running.container.getPage<Page>('trackerStatusPage')!;
  const control = page.ui<TrackerStatusGroupControl>('trackerStatusControl')!;
  await control.load();
  const alert = vi.spyOn(running.uiManager, 'alert');
  await commands.breakNext(running.service, 'get_sensors_data', { status: 500 });
  control.load();
  await new Promise((resolve) => control.load().fail(resolve));
  expect(alert).toHaveBeenCalledOnce();
  await tap('OK!');
});
