import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { rejected } from '#core/base/Deferred';
import type { AOAccelerometerSensor } from '#core/self_tracking/sensors/AOAccelerometerSensor';
import { AccEventCollector } from '#core/self_tracking/v2/AccEventCollector';
import { FileStorage } from '#core/storages/FileStorage';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import type { Page } from '#core/ui/common/Page';
import type { TextInput } from '#core/ui/common/TextInput';
import { takeAway } from '#platform/dialogs';
import { FileError, FileErrorCode } from '#platform/files';
import { settings } from '#platform/settings';
import { selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ logPage: 'Log' }, ['selfTracking']);
  await signIn('anna.berg');
  selectTracker(0);
});
afterEach(() => open('logPage'));

async function open(id: string) {
  running.container.setActivePageId(id);
  await vi.waitFor(() => expect(running.container.getActivePage()?.getId()).toBe(id));
  return running.container.getPage<Page>(id)!;
}

const type = (page: Page, texts: Record<string, string>) => {
  for (const [id, text] of Object.entries(texts)) page.ui<TextInput>(id)!.setText(text);
};

const getSensorStates = () =>
  running.app
    .getSelfTracker()
    .getSensors()
    .map((sensor) => sensor.getWatch());

test('sensors are on while their page shows what they tell', async () => {
  const page = await open('selfTrackerPage');
  expect(getSensorStates()).toEqual([true, true, true, true]);
  await vi.waitFor(() => expect(page.jq('accZLabel').text()).toMatch(/^9\.\d+$/));
  await vi.waitFor(() => expect(page.jq('latLabel').text()).toMatch(/^53\.\d{5}$/));
  expect(page.jq('accTimestampLabel').text()).toMatch(/^\d\d:\d\d:\d\d$/);
  await open('logPage');
  expect(getSensorStates()).toEqual([false, false, false, false]);
});

test('what the phone had learnt of the car is not shown when it has to learn it anew', async () => {
  const page = await open('selfTrackerPage');
  const sensor = running.app.getSelfTracker().getAOAccelerometerSensor() as AOAccelerometerSensor;
  const read = () => ['aoAccXLabel', 'aoAccOffsetXLabel', 'aoAccStateLabel'].map((id) => page.jq(id).text());
  sensor.__set3DPoint({ x: -5, y: 0, z: 0 });
  sensor.__setAngles({ x: 1, y: 0, z: 0 });
  expect(read()).toEqual(['-5', '1', 'PREPARING']);
  await open('logPage');
  await open('selfTrackerPage');
  expect(read()).toEqual(['', '', 'PREPARING']);
});

test('who leaves the settings has saved what he typed, as far as it is a number', async () => {
  const { app } = running;
  const tracker = app.getSelfTracker();
  type(await open('selfSensorSettingsPage'), {
    accelerometerFrequencyInput: '25 ms',
    compassFrequencyInput: 'often',
  });
  type(await open('accEventSettingsPage'), {
    xPlusThresholdInput: '0,4g',
    zMinusThresholdInput: '',
    averagingWindowInput: '2000.9',
  });
  await open('logPage');
  expect(tracker.getAccelerometerSensor().getFrequency()).toBe(25);
  expect(tracker.getCompassSensor().getFrequency()).toBe(40);
  const props = app.getDrivingStyle().getAccEventCollector().getEventProps();
  expect([props.getG_XPlus(), props.getG_ZMinus(), props.getAveragingWindowMS()]).toEqual([0.4, -0.25, 2000]);
  const other = await open('v1AccEventSettingsPage');
  expect(other.ui<TextInput>('xPlusThresholdInput')!.getText()).toBe('0.4');
  type(other, { xPlusThresholdInput: '0.3' });
  await open('logPage');
  expect(props.getG_XPlus()).toBe(0.3);
});

test('a lamp is lit while an event is recorded', async () => {
  const { app } = running;
  const props = app.getAccEventCollector().getEventProps();
  const keepAwake = vi.spyOn(navigator.wakeLock, 'request');
  const page = await open('accEventsPage');
  expect(keepAwake).toHaveBeenCalledOnce();
  const read = () => [page.jq('eventIndicator').attr('data-mode'), page.jq('eventInfoLabel').text()];
  expect(read()).toEqual(['idle', '']);
  props.setCaptureTimeMS(1500);
  props.setIntervalOfAveragingOfAcc(1);
  props.setG_ZPlus(-1);
  await vi.waitFor(() => expect(read()).toEqual(['event', expect.stringMatching(/^Axis: \w+, Value: /)]));
  props.setIntervalOfAveragingOfAcc(10_000);
  await vi.waitFor(() => expect(read()).toEqual(['idle', '']), 5000);
});

test('a value with many digits does not run into the button', async () => {
  const page = await open('accEventsPage');
  const [text, button] = ['eventInfoLabel', 'editButton'].map((id) => page.jq(id)[0]!);
  text!.textContent = `Axis: ZPlus, Value: 0.${'26'.repeat(30)}`;
  expect(text!.scrollWidth).toBe(text!.offsetWidth);
  expect(text!.getBoundingClientRect().bottom).toBeLessThan(button!.getBoundingClientRect().top);
});

test('a driver hears that his phone has no room for the events of his trip', async () => {
  const page = await open('drivingStylePage');
  const log = running.app.getDrivingStyle().getAccEventCollector().getLogStorage();
  const save = vi
    .spyOn(FileStorage.prototype, 'saveTextToFile')
    .mockReturnValue(rejected(new FileError(FileErrorCode.QUOTA_EXCEEDED)));
  const isTold = () => page.jq('fullPhoneNotice')[0]!.checkVisibility();
  expect(isTold()).toBe(false);
  await expect(log.saveString('event')).rejects.toBeInstanceOf(FileError);
  expect(isTold()).toBe(true);
  save.mockRestore();
  await log.saveString('event');
  await vi.waitFor(() => expect(isTold()).toBe(false));
});

test('who starts and stops a trip by the keyboard goes on from there', async () => {
  const page = await open('drivingStylePage');
  const [start, stop] = ['startTripButton', 'stopTripButton'].map((id) => page.jq(id)[0]!);
  start!.focus();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(document.activeElement).toBe(stop));
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(document.activeElement).toBe(start));
});

test('a trip is not drawn behind another page, and is up to date when its user is back', async () => {
  const page = await open('drivingStylePage');
  page.jq('startTripButton')[0]!.focus();
  await userEvent.keyboard('{Enter}');
  const read = () => page.jq('tripTimeLabel').text();
  await open('logPage');
  const left = read();
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(read()).toBe(left);
  await open('drivingStylePage');
  expect(read()).not.toBe(left);
  page.jq('stopTripButton')[0]!.focus();
  await userEvent.keyboard('{Enter}');
});

test('who asks for the log of his events sees it', async () => {
  const page = await open('drivingStylePage');
  page.jq('eventsLogButton')[0]!.click();
  const findEdge = (id: string, edge: 'top' | 'bottom') => page.jq(id)[0]!.getBoundingClientRect()[edge];
  await vi.waitFor(() => expect(page.ui('accEventsLogStorageControl')!.getVisible()).toBe(true));
  // A list rolls by whole pixels.
  const end = Math.floor(findEdge('accEventsLogStorageControl', 'bottom'));
  expect(end).toBeLessThanOrEqual(findEdge('tripContainer', 'top'));
});

test('logs that their user has stopped stay on the phone after the next start too', async () => {
  const page = await open('accEventsPage');
  const [box] = page.jq('autoUploadLogCB');
  const isSending = () => new AccEventCollector().getLogStorage().getAutoSend();
  expect(isSending()).toBe(true);
  await vi.waitFor(() => expect(page.ui<Checkbox>('autoUploadLogCB')!.getSelected()).toBe(true));
  box!.click();
  await vi.waitFor(() => expect(isSending()).toBe(false));
  // They are those of trips, too.
  expect(running.app.getDrivingStyle().getAccEventCollector().getLogStorage().getAutoSend()).toBe(false);
});

test('a browser that keeps the movement to itself is asked when its user taps', async () => {
  const { simulatedDrive } = settings;
  settings.simulatedDrive = { server: '', corners: [] };
  const ask = vi.fn<() => Promise<PermissionState>>().mockRejectedValue(new DOMException('no tap'));
  for (const event of [DeviceMotionEvent, DeviceOrientationEvent])
    Object.defineProperty(event, 'requestPermission', { value: ask, configurable: true });
  const page = await open('selfTrackerPage');
  const [allow] = page.jq('allowButton');
  await vi.waitFor(() => expect(allow!.checkVisibility()).toBe(true));
  // Some browsers never ask a second time.
  const alert = vi.spyOn(running.uiManager, 'alert');
  ask.mockResolvedValue('denied');
  allow!.click();
  await vi.waitFor(() =>
    expect(alert).toHaveBeenCalledWith(expect.stringContaining('settings'), expect.anything()),
  );
  takeAway();
  ask.mockResolvedValue('granted');
  allow!.click();
  await vi.waitFor(() => expect(allow!.checkVisibility()).toBe(false));
  expect(getSensorStates()).toEqual([true, true, true, true]);
  settings.simulatedDrive = simulatedDrive;
});
