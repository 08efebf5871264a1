import $ from 'jquery';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { resolved } from '#core/base/Deferred';
import { Legend } from '#core/parsers/legend/Legend';
import { LegendManager } from '#core/parsers/legend/LegendManager';
import type { SensorDescEntry } from '#core/sensors/ISensorDesc';
import type { SensorValueEntry } from '#core/sensors/ISensorValue';
import { SensorDesc } from '#core/sensors/SensorDesc';
import { SensorValue } from '#core/sensors/SensorValue';
import type { TextInput } from '#core/ui/common/TextInput';
import { answered, hurryUntil } from '#platform/answers.fixture';
import {
  getPageId,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { SensorManagement } from './SensorManagement';

const PAGE = 'sensorManagementPage';
const STATUS = 'trackerStatusPage';
const DRIVING = 0;
const PARKED = 2;

let running: Awaited<ReturnType<typeof startApplication>>;
let page: SensorManagement;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    trackerStatusPage: 'TrackerStatus',
    trackerCommandSendPage: 'TrackerCommandSend',
    sensorManagementPage: 'SensorManagement',
    pinPage: 'Pin',
  });
  await signIn('anna.berg');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  page = running.container.getPage<SensorManagement>(PAGE)!;
});
beforeEach(() => {
  setUnits('SI');
  open('mainMenuPage');
  selectTracker(PARKED);
  open(STATUS);
});
afterEach(async () => {
  await commands.repair(running.service);
  vi.restoreAllMocks();
  wait(10);
  for (const dialog of document.querySelectorAll('dialog')) dialog.close();
});
afterAll(() => {
  vi.useRealTimers();
});

const setUnits = (system: string) => running.app.getMeasurementManager!()!.setSelected(system);

/** Seconds go by at once. */
const wait = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);

const open = (pageId: string) => {
  running.container.setActivePageId(pageId);
  wait(1);
  expect(getPageId()).toBe(pageId);
};

/** After a tap a control rests for a moment. */
const press = ([element]: JQuery) => {
  element.click();
  wait(0.8);
};
const tap = (name: string) =>
  press($(screen.getByRole('button', { name, exact: true }).element() as HTMLElement));

const findRow = (name: string) =>
  [...document.querySelectorAll<HTMLElement>(`#${STATUS} #itemList #rows > *`)].find(
    (row) => row.querySelector('#name')!.textContent === name,
  );
const readValue = (name: string) => findRow(name)?.querySelector('#value')?.textContent;

/** Taps a sensor of the status page. */
const manage = async (name: string) => {
  await hurryUntil(() => expect(findRow(name)).toBeTruthy());
  findRow(name)!.click();
  wait(1);
  expect(getPageId()).toBe(PAGE);
};

const find = (id: string) => page.ui<TextInput>(id)!;

const type = (id: string, text: string) => {
  const input = find(id).getInput();
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  wait(0.01);
};

const canSave = () => !find('saveButton').getDisabled();
const isWaiting = () => find('spinner').getVisible();
const isSeen = (id: string) => page.jq(id)[0].checkVisibility();

const countRequests = async (path: string) => (await commands.readRequests(running.service, path)).length;

const readCommands = () =>
  page
    .findJQ('#rows > *')
    .get()
    .map((row) => row.textContent.trim());

test('a sensor has the commands that belong to it, and no others', async () => {
  await manage('Siren');
  await hurryUntil(() => expect(readCommands()).toEqual(['Siren on', 'Siren off']));
  expect([isSeen('editorContainer'), isWaiting()]).toEqual([false, false]);
  tap('Siren off');
  await hurryUntil(() => expect(getPageId()).toBe('trackerCommandSendPage'));
});

test.each([
  ['Odometer', { odometerValueInput: '70000' }, '70000 km'],
  ['Moto hours', { sensorValueInput: '1200' }, '1200 h'],
  ['Automatic Engine Block', undefined, 'On'],
  ['Next Maintenance (old)', { sensorCriterionInput: '9000', emailInput: 'a@b.de, c@d.de' }, '9000 km'],
  ['Next Maintenance (time)', { sensorCriterionInput: '90,5', resetIntervalInput: '100' }, '90.5 h'],
])('%s is changed, and the status shows it', async (name, texts, shown) => {
  await manage(name);
  expect(canSave()).toBe(true);
  if (texts) for (const [id, text] of Object.entries(texts)) type(id, text);
  else press(page.jq('checkboxValue'));
  tap('Save');
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  await hurryUntil(() => expect(readValue(name)).toBe(shown));
});

test('the next service is set in kilometres, also by who thinks in miles', async () => {
  setUnits('US');
  await manage('Next Maintenance');
  const texts = ['sensorCriterionInput', 'resetIntervalInput'].map((id) => find(id).getText());
  expect([...texts, page.jq('sensorCriterionMeasurement').text()]).toEqual(['9321', '621', 'Mile']);
  type('resetIntervalInput', '500');
  tap('Save');
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  const { vehicles } = await commands.readWorld(running.service);
  expect(vehicles[running.app.getTracker()!.getImei()].service).toEqual({ interval: 15_000, notice: 805 });
});

test('a reminder is turned off at once, whatever its e-mail says', async () => {
  await manage('Next Maintenance (old)');
  type('emailInput', 'nobody');
  expect(canSave()).toBe(false);
  tap('Turn off');
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  await hurryUntil(() => expect(readValue('Next Maintenance (old)')).toBe('0 km'));
});

test('who can not save a reminder is led to what is missing', async () => {
  await manage('Next Maintenance (old)');
  type('emailInput', '');
  tap('Save');
  expect(document.activeElement!.id).toBe('emailInput');
});

test('who has saved a reminder types nothing more, which would be lost', async () => {
  await manage('Next Maintenance (time)');
  tap('Save');
  expect(page.findJQ('input:visible:enabled').length).toBe(0);
});

test('a refused save changes nothing, and can be tried again; two taps save once', async () => {
  await manage('Odometer');
  const before = structuredClone(page.getSensorValue()!.rawData);
  type('odometerValueInput', '80000');
  await commands.breakNext(running.service, 'add_sensors', { status: 500 });
  tap('Save');
  expect([isWaiting(), canSave()]).toEqual([true, false]);
  await hurryUntil(() => expect(document.querySelector('dialog p')?.textContent).toMatch('Connection error'));
  document.querySelector('dialog')!.close();
  expect([getPageId(), isWaiting(), canSave(), find('odometerValueInput').getText()]).toEqual([
    PAGE,
    false,
    true,
    '80000',
  ]);
  expect(page.getSensorValue()!.rawData).toEqual(before);

  const sent = await countRequests('add_sensors');
  tap('Save');
  press(find('saveButton').get$Dom());
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  expect((await countRequests('add_sensors')) - sent).toBe(1);
});

test('what was shown before a save does not come back, not even for a moment', async () => {
  await commands.breakEvery(running.service, 'get_sensors_data', { pause: 200 });
  await manage('Odometer');
  const before = readValue('Odometer');
  type('odometerValueInput', '82000');
  tap('Save');
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  expect(readValue('Odometer')).not.toBe(before);
  await hurryUntil(() => expect(readValue('Odometer')).toBe('82000 km'));
});

test('what comes while the page is locked is there after it, and who has saved by then is led back', async () => {
  const unlock = () => {
    running.app.getPinManager().validate('1234');
    running.container.setActivePageId(PAGE);
  };
  running.app.getCommandManager().getCollection().removeAllItems();
  for (const index of [DRIVING, PARKED]) selectTracker(index);
  await commands.breakNext(running.service, 'CommandsGet.aspx', 'late');
  await manage('Siren');
  open('pinPage');
  await commands.repair(running.service);
  await answered();
  unlock();
  await hurryUntil(() => expect(readCommands()).toEqual(['Siren on', 'Siren off']));

  open(STATUS);
  await manage('Odometer');
  tap('Save');
  open('pinPage');
  await hurryUntil(() => expect(isWaiting()).toBe(false));
  unlock();
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
});

test('who leaves while a sensor is saved, or turns to another, is not led back', async () => {
  await manage('Odometer');
  type('odometerValueInput', '81000');
  await commands.breakNext(running.service, 'add_sensors', 'late');
  tap('Save');
  tap('Back');
  await hurryUntil(() => expect(getPageId()).toBe(STATUS));
  await manage('Moto hours');
  await commands.repair(running.service);
  await answered();
  wait(5);
  expect([getPageId(), canSave()]).toEqual([PAGE, true]);
});

test('another vehicle takes the sensor away', async () => {
  await manage('Siren');
  open('mainMenuPage');
  selectTracker(DRIVING);
  expect(page.getSensorValue()).toBeUndefined();
  running.container.setActivePageId(PAGE);
  wait(1);
  expect(getPageId()).toBe('mainMenuPage');
});

/** Shows a reading on the page, as if it had been tapped. */
function show(desc: SensorDescEntry, raw: SensorValueEntry, shown: string): void {
  const value = new SensorValue();
  const entry = { ...raw, data: { name: desc.name, ...raw.data } };
  const formula = { type: 'string', f: `return "${shown}";` };
  value.setData(new SensorDesc(desc), entry);
  value.legend = new Legend(desc.name, { editable: 'true', function: formula }, new LegendManager());
  page.setSensorValue(value);
  open(PAGE);
}

const event = (type: string, criterion: number, reset_interval: number) => ({
  event: {
    type,
    criterion,
    reset_interval,
    reactions: { reaction: { type: 'email_send', address: 'a@b.de' } },
  },
});
const LATE = 'on_time_odometer_greater_than';

test.each<[string, string, SensorDescEntry, SensorValueEntry, string, Record<string, string>, object]>([
  [
    'an odometer',
    'SI',
    { name: 'Odometer' },
    { raw_value: '2000', data: { name: '', multiplier: '10' } },
    '200 km',
    { odometerValueInput: '250' },
    { data: { summand: 50 } },
  ],
  [
    'an odometer in miles',
    'US',
    { name: 'Odometer' },
    { raw_value: '2000', data: { name: '', multiplier: '10' } },
    '124 mi',
    { odometerValueInput: '100' },
    { data: { summand: -39 } },
  ],
  [
    'an odometer that nobody touched',
    'US',
    { name: 'Odometer' },
    { raw_value: '2000', data: { name: '', summand: '7' } },
    '1247 mi',
    {},
    { data: { summand: '7' } },
  ],
  [
    'any other number',
    'SI',
    { name: 'Limit' },
    { raw_value: '3', data: { name: '', multiplier: '10' } },
    '3',
    { sensorValueInput: '12,5' },
    { raw_value: 12.5 },
  ],
  [
    'a reminder in miles',
    'US',
    { name: 'ServiceMaintenance' },
    { data: { name: '', multiplier: 1000, events: event('', 7, 5000) } },
    '0,3',
    { sensorCriterionInput: '0.621371192' },
    { data: { events: { event: { criterion: expect.closeTo(1000), reset_interval: 5000 } } } },
  ],
  [
    'a reminder in hours',
    'US',
    { name: 'ServiceMaintenance', units: 'sec' },
    { data: { name: '', multiplier: 3600, events: event('', 3600, 7200) } },
    '1,2',
    { sensorCriterionInput: '2', messageSensorInput: 'Oil' },
    {
      data: {
        events: {
          event: {
            criterion: 7200,
            reset_interval: 7200,
            reactions: { reaction: { address: 'a@b.de', message: 'Oil', subject: /^Motorbike: / } },
          },
        },
      },
    },
  ],
  [
    'a reminder without a multiplier',
    'SI',
    { name: 'ServiceMaintenanceTime' },
    { data: { name: '', events: event(LATE, 100, 0) } },
    '',
    { resetIntervalInput: '50' },
    { data: { events: { event: { criterion: 100, reset_interval: 50 } } } },
  ],
  [
    'the time from one service to the next',
    'SI',
    { name: 'NextMaintenanceTime' },
    {
      data: {
        name: '',
        multiplier: 60,
        events: {
          event: [
            { type: 'update_on_odometer_exceed', reset_interval: 120 },
            { type: 'on_diff_odometer_less', criterion: 60 },
          ],
        },
      },
    },
    '',
    { sensorCriterionInput: '1,5' },
    { data: { events: { event: [{ reset_interval: 90 }, { criterion: 60 }] } } },
  ],
])('%s is sent in the units of its sensor', async (_, system, desc, raw, shown, texts, sent) => {
  setUnits(system);
  const manager = running.app.getSensorManager();
  const updates = [vi.spyOn(manager, 'updateSensor'), vi.spyOn(manager, 'updateSensorValue')];
  for (const update of updates) update.mockReturnValue(resolved());
  show(desc, raw, shown);
  for (const [id, text] of Object.entries(texts)) type(id, text);
  tap('Save');
  expect(updates.flatMap((update) => update.mock.calls)).toEqual([
    [expect.objectContaining({}), running.app.getTracker()!.getImei()],
  ]);
  expect(updates.flatMap((update) => update.mock.calls)[0][0]).toMatchObject(sent);
});

test('a reminder that the sensor does not have can not be saved', () => {
  show({ name: 'ServiceMaintenanceTime' }, { data: { name: '', events: event('other', 1, 1) } }, '');
  expect([find('sensorCriterionInput').getText(), canSave()]).toEqual(['0', false]);
  show({ name: 'ServiceMaintenance' }, {}, '1,2');
  type('emailInput', 'a@b.de');
  expect([canSave(), find('resetButton').getDisabled()]).toEqual([false, true]);
});

test.each(['true', true])('a switch comes before whatever else a sensor is; it is on for %j', (raw_value) => {
  show({ name: 'Odometer', data_type: 'bool' }, { raw_value }, '');
  expect(page.jq('checkboxValue').attr('aria-checked')).toBe('true');
});
