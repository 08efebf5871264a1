import { beforeAll, expect, test, vi } from 'vitest';
import { page as screen, userEvent } from 'vitest/browser';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { ERROR_CODES, type ErrorRecord, Errors, SOURCES } from '#core/devices/pod/Errors';
import { toServiceError } from '#core/devices/pod/service/ServiceError';
import { TAP_REQUIRED } from '#platform/bluetooth';
import { open, selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'Page' }, ['r7']);
  await signIn('otto.kern');
  selectTracker(0);
});

const block = (name: RegExp) => screen.getByRole('button', { name });
const tapRequired = Errors.createError(SOURCES.BLUETOOTH, TAP_REQUIRED);

test('the owner switches the link on, sees it turn green, and it goes on without him', async () => {
  const connector = running.app.getR7Connector();
  const start = vi.spyOn(connector, 'service_start');
  await open('podPage');
  const onOff = screen.getByRole('switch');
  await onOff.click();
  await expect.element(block(/^Tracker Device is ok/)).toBeVisible();
  await expect.element(block(/^Bluetooth Bluetooth is turned on/)).toBeVisible();
  await expect.element(block(/^Server Synchroni/)).toBeVisible();
  await expect.element(screen.getByRole('status')).toHaveTextContent('No problems.');
  await block(/^Tracker/).click();
  await expect.element(screen.getByText('Device is ok').last()).toBeVisible();

  await open('mainMenuPage');
  expect(connector.get_service_isRunning()).toBe(true);
  await open('podPage');
  await expect.element(onOff).toBeChecked();
  expect(start).toHaveBeenCalledTimes(1);

  await onOff.click();
  await expect.element(onOff).not.toBeChecked();
  await expect.poll(() => connector.get_service_isRunning()).toBe(false);
  expect(connector.getStatus()).toBe('STOPPED');
});

test('the switch can be used again by the keyboard once it has rested', async () => {
  await open('podPage');
  const onOff = screen.getByRole('switch');
  await expect.element(onOff).toBeEnabled();
  onOff.element().focus();
  for (const isOn of [true, false]) {
    await userEvent.keyboard(' ');
    await expect.poll(() => running.app.getR7Connector().get_service_isRunning()).toBe(isOn);
    await expect.element(onOff).toBeEnabled();
    await expect.element(onOff).toHaveFocus();
  }
});

test('where no tap has shown the browser the tracker, the page asks for one', async () => {
  const { app } = running;
  const radio = app.getR7Bluetooth();
  const connect = vi.spyOn(radio, 'connect').mockImplementation(() => rejected(tapRequired));
  await open('podPage');
  await screen.getByRole('switch').click();
  const button = screen.getByRole('button', { name: 'Choose the tracker' });
  await expect.element(button).toBeVisible();
  const connection = new Deferred<never, [ErrorRecord]>();
  connect.mockReturnValue(connection);
  await button.click();
  await expect.element(button).not.toBeInTheDocument();
  connect.mockRestore();
  connection.reject(Errors.createError(SOURCES.BLUETOOTH, ERROR_CODES.CONNECTING_ERROR));
  await expect.element(block(/^Tracker (Device is ok|Synchronization)/)).toBeVisible();
});

test('on a phone without Bluetooth the page says so', async () => {
  const isSupported = vi.spyOn(running.app.getR7Bluetooth(), 'getIsSupported').mockReturnValue(false);
  await open('mainMenuPage');
  await open('podPage');
  await expect.element(screen.getByText(/does not support bluetooth/).first()).toBeVisible();
  await expect.element(screen.getByRole('switch')).not.toBeInTheDocument();
  isSupported.mockRestore();
});

test('the background service works with the selected vehicle, and ends for good when it is switched off', async () => {
  const { app } = running;
  const service = app.getR7BluetoothService!();
  await open('r7BluetoothServicePage');
  const onOff = screen.getByRole('switch');
  await expect.element(onOff).not.toBeChecked();
  await onOff.click();
  await expect.element(block(/^Tracker (Device is ok|Synchronization)/)).toBeVisible();
  expect(service.get_r7c_selectedDevice()?.imei).toBe(app.getTracker()?.getImei());
  expect(service.get_service_isRegisteredForBootStart()).toBe(true);

  // What a stop has cut off is no error; everything else is.
  const alert = vi.spyOn(app.getUIManager(), 'alert').mockReturnValue(resolved());
  const receiveVersion = vi.spyOn(service, 'r7c_receiveVersion');
  await screen.getByRole('button', { name: 'DEBUG' }).click();
  for (const code of [ERROR_CODES.CANCELED, ERROR_CODES.NOT_READY]) {
    const message = String(Errors.createError(SOURCES.R7_CONNECTOR, code));
    receiveVersion.mockReturnValueOnce(rejected(toServiceError({ type: 'R7ConnectorException', message })));
    await screen.getByRole('button', { name: 'FW VER' }).click();
  }
  await expect.poll(() => alert.mock.calls).toEqual([[expect.stringContaining('NOT_READY'), 'Error!']]);
  expect(receiveVersion).toHaveBeenCalledTimes(2);
  alert.mockRestore();

  await onOff.click();
  await expect.poll(() => service.get_service_isRunning()).toBe(false);
  await expect.poll(() => service.get_service_isRegisteredForBootStart()).toBe(false);
});
