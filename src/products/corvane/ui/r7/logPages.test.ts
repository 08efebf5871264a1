import { beforeAll, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { ERROR_CODES, Errors, SOURCES } from '#core/devices/pod/Errors';
import { R7C_States } from '#core/devices/pod/R7C_States';
import type { R7Connector } from '#core/devices/pod/R7Connector';
import { open, selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'Page' }, ['r7']);
  await signIn('otto.kern');
  selectTracker(0);
});

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const seconds = (count: number) => ({ timeout: count * 1000 });
const logInfo = screen.getByText(/^[\d.]+ of [\d.]+ kb$/);
const fail = (source: SOURCES, code: string) => () => rejected(Errors.createError(source, code));
const countSent = async () => (await commands.readRequests(running.service, 'vusk_pod/')).length;

test('an engineer fetches the log of the tracker, and sends it on', async () => {
  const connector = running.app.getR7Connector();
  await open('podSimpleDebugPage');
  await expect.element(screen.getByRole('heading', { level: 1 })).toHaveTextContent(/^Qd/);
  await expect.element(logInfo, seconds(20)).toBeVisible();
  await expect.element(button('Start download log')).toBeEnabled();

  // The phone takes its time to save the first packet.
  const save = vi.spyOn(running.app.getR7LogStorage(), 'savePacket').mockReturnValue(new Deferred());
  const alert = vi.spyOn(running.app.getUIManager(), 'alert');
  await button('Start download log').click();
  await expect.poll(() => save, seconds(20)).toHaveBeenCalled();
  await button('Stop download log').click();
  await expect.element(button('Start download log'), seconds(20)).toBeEnabled();
  expect(alert).not.toHaveBeenCalled();
  save.mockRestore();

  await button('Start download log').click();
  await expect.element(button('Upload log now'), seconds(20)).toBeEnabled();
  expect(await countSent()).toBe(0);
  await button('Upload log now').click();
  await expect.poll(countSent, seconds(20)).toBeGreaterThan(0);
  await open('mainMenuPage');
  await expect.poll(() => connector.getStatus(), seconds(20)).toBe('STOPPED');
});

test('a download by hand tells why it failed; one by itself fails in silence', async () => {
  const { app } = running;
  await open('podSimpleDebugPage');
  await expect.element(button('Start download log'), seconds(20)).toBeEnabled();
  const alert = vi.spyOn(app.getUIManager(), 'alert').mockReturnValue(resolved());
  const download = vi.spyOn(app.getR7Connector(), 'downloadLog');
  download.mockImplementationOnce(fail(SOURCES.BLUETOOTH, ERROR_CODES.BLUETOOTH_ERROR));
  await button('Start download log').click();
  await expect.poll(() => alert.mock.lastCall).toEqual([expect.stringContaining('within range'), 'Error!']);

  await screen.getByRole('switch', { name: 'Automatic download data' }).click();
  await open('mainMenuPage');
  download.mockImplementationOnce(fail(SOURCES.BLUETOOTH, ERROR_CODES.BLUETOOTH_ERROR));
  await open('podSimpleDebugPage');
  await expect.poll(() => download, seconds(20)).toHaveBeenCalledTimes(2);
  expect(alert).toHaveBeenCalledTimes(1);
  await screen.getByRole('switch', { name: 'Automatic download data' }).click();
  vi.restoreAllMocks();
});

test('a tracker that does not answer for long is still being connected to', async () => {
  await open('podSimpleDebugPage');
  await expect.element(logInfo, seconds(20)).toBeVisible();
  (running.app.getR7Connector() as R7Connector).__setState(R7C_States.CONNECTING_IDLE);
  await expect.element(screen.getByText('Connecting', { exact: true })).toBeVisible();
  await open('mainMenuPage');
});

test('whoever tries another device leaves the vehicle its own', async () => {
  const connector = running.app.getR7Connector();
  const own = connector.getSelectedDevice()!;
  await open('podSimpleDebugPage');
  await expect.element(button('Change device'), seconds(20)).toBeEnabled();
  await button('Change device').click();
  await screen.getByRole('option').nth(1).click();
  await expect.poll(() => connector.getSelectedDevice()?.name, seconds(20)).not.toBe(own.name);
  expect(connector.getSelectedDevice()?.imei).toBe(own.imei);
  await expect.element(button('TRY_START'), seconds(40)).toBeVisible();
  await open('mainMenuPage');
  await expect.poll(() => connector.getSelectedDevice(), seconds(20)).toBe(own);
  expect(connector.getStatus()).toBe('STOPPED');
});

test('the background service fetches the log at a tap, and each mark explains itself', async () => {
  const service = running.app.getR7BluetoothService!();
  await open('r7BluetoothServiceDebugPage');
  await expect.element(button('Start download log')).not.toBeInTheDocument();
  await button('Start service').click();
  await expect.element(logInfo, seconds(40)).toBeVisible();
  await button('Start download log').click();
  await expect.element(button('Upload log now'), seconds(20)).toBeEnabled();
  await button(/^Server/).click();
  await expect.element(screen.getByText('Synchronised').last()).toBeVisible();
  await screen.getByRole('switch', { name: 'Automatic download data' }).click();
  await expect.poll(() => service.get_r7c_autoDownloadLogInterval(), seconds(20)).toBe(30_000);
  await button('Stop service').click();
  await expect.element(button('Start service'), seconds(20)).toBeVisible();
  expect(service.get_service_isRunning()).toBe(false);
});
