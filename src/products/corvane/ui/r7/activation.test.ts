import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { Errors, SOURCES } from '#core/devices/pod/Errors';
import { Command } from '#core/trackers/commands/user/Command';
import { R7Activation } from '#core/ui/devices/pod/R7Activation';
import { TAP_REQUIRED } from '#platform/bluetooth';
import { isOpen, open, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  Object.assign(R7Activation, { CONNECTING_TIMEOUT: 500, ACTIVATION_TIMEOUT: 500 });
  running = await startApplication(
    {
      mainMenuPage: 'Page',
      pinPage: 'Pin',
      trackerChooserPage: 'TrackerChooser',
      trackerActivationPage: 'Page',
    },
    ['r7'],
  );
  await signIn('otto.kern');
});
afterEach(() => vi.restoreAllMocks());

const sees = (text: string) => expect.element(screen.getByRole('status')).toHaveTextContent(text);

/** Chooses the new vehicle, as its user does. */
async function choose(): Promise<void> {
  await open('trackerChooserPage');
  await screen.getByRole('button', { name: 'New trailer' }).click();
  await isOpen('podActivationPage');
}

test('what ends after the user has left starts nothing', async () => {
  const connector = running.app.getR7Connector();
  const link = new Deferred<[], never>();
  const start = vi.spyOn(connector, 'start').mockReturnValue(link.promise());
  const send = vi.spyOn(Command.prototype, 'send');
  await choose();
  await vi.waitFor(() => expect(start).toHaveBeenCalled(), 20_000);
  await screen.getByRole('button', { name: 'Back' }).click();
  await isOpen('trackerChooserPage');
  link.resolve();
  expect(send).not.toHaveBeenCalled();
  await expect.poll(() => connector.get_service_isRunning()).toBe(false);
});

test('who leaves while the link ends is not called back', async () => {
  const { app } = running;
  const stopping = new Deferred<[], never>();
  const stop = vi.spyOn(app.getR7Connector(), 'service_stop');
  vi.spyOn(Command.prototype, 'send').mockReturnValue(rejected(undefined, 'error', 800155));
  const alert = vi.spyOn(app.getUIManager(), 'alert');
  await choose();
  stop.mockReturnValueOnce(stopping.promise());
  await vi.waitFor(() => expect(stop).toHaveBeenCalled(), 20_000);
  await screen.getByRole('button', { name: 'Back' }).click();
  await isOpen('trackerChooserPage');
  stopping.resolve();
  expect(alert).not.toHaveBeenCalled();
});

test('who has to enter his PIN while the link ends is told of the activation after that', async () => {
  const { app, uiManager } = running;
  const stopping = new Deferred<[], never>();
  const stop = vi.spyOn(app.getR7Connector(), 'service_stop');
  const send = vi.spyOn(Command.prototype, 'send').mockReturnValue(new Deferred());
  send.mockReturnValueOnce(rejected(undefined, 'error', 800155));
  const alert = vi.spyOn(app.getUIManager(), 'alert').mockReturnValue(new Deferred());
  await choose();
  stop.mockReturnValueOnce(stopping.promise());
  await vi.waitFor(() => expect(stop).toHaveBeenCalled(), 20_000);
  uiManager.showPin();
  await isOpen('pinPage');
  stopping.resolve();
  expect(alert).not.toHaveBeenCalled();
  app.getPinManager().validate('1234');
  await open('podActivationPage');
  await expect.poll(() => alert.mock.lastCall).toEqual([expect.stringContaining('activated'), 'Attention!']);
  await open('trackerChooserPage');
});

test('once the browser knows the tracker, nobody is asked for it any more', async () => {
  const start = vi.spyOn(running.app.getR7Connector(), 'start');
  start.mockReturnValue(rejected(Errors.createError(SOURCES.BLUETOOTH, TAP_REQUIRED)));
  await choose();
  const button = screen.getByRole('button', { name: 'Choose the tracker' });
  await expect.element(button).toBeVisible();
  start.mockReturnValue(new Deferred());
  await button.click();
  await sees('Connecting');
  await expect.element(button).not.toBeInTheDocument();
  await screen.getByRole('button', { name: 'Back' }).click();
  await isOpen('trackerChooserPage');
});

test('who has no connection when his tracker works comes to his main menu as soon as he has one', async () => {
  const { uiManager } = running;
  vi.spyOn(Command.prototype, 'send').mockReturnValue(rejected(undefined, 'error', 800155));
  vi.spyOn(uiManager, 'alert').mockReturnValue(resolved());
  const reEnter = vi.spyOn(uiManager, 'reEnterUser').mockReturnValue(new Deferred());
  reEnter.mockReturnValueOnce(rejected());
  await choose();
  await vi.waitFor(() => expect(reEnter).toHaveBeenCalledTimes(2));
  await open('trackerChooserPage');
});

test('a new R7 is activated step by step, and a step that fails is tried again', async () => {
  vi.spyOn(Command.prototype, 'send').mockReturnValueOnce(rejected(undefined, 'httpError', 0));
  await choose();
  await sees('Error during activation');
  const message = screen.getByRole('alertdialog').filter({ hasText: 'activated successfully' });
  await expect.element(message).toBeVisible();
  await message.getByRole('button').click();
  await isOpen('mainMenuPage');
  expect(running.app.getTracker()?.getIsActivated()).toBe(true);
});

test('over the background service an activated R7 needs no command, and nothing runs on after the page', async () => {
  const service = running.app.getR7BluetoothService!();
  const send = vi.spyOn(Command.prototype, 'send');
  running.container.setActivePageId('r7TrackerActivationPage');
  const imei = running.app.getTracker()?.getImei();
  await expect.poll(() => service.get_r7c_selectedDevice()?.imei).toBe(imei);
  await sees('Activated');
  expect(send).not.toHaveBeenCalled();
  running.container.setActivePageId('mainMenuPage');
  await expect.poll(() => service.get_service_isRunning()).toBe(false);
  await expect.poll(() => service.get_service_isRegisteredForBootStart()).toBe(false);
});
