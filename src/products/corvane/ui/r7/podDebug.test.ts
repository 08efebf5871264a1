import { beforeAll, expect, test } from 'vitest';
import { page as screen } from 'vitest/browser';
import { FileStorageFactory } from '#core/storages/FileStorageFactory';
import { open, selectTracker, signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'Page' }, ['r7']);
  await signIn('otto.kern');
  selectTracker(0);
});

const press = (name: string) => screen.getByRole('button', { name, exact: true }).click();
const reads = (line: string | RegExp) => expect.element(screen.getByText(line).first()).toBeVisible();

test('an engineer links to a tracker by hand, asks it whatever he wants, and leaves no trace', async () => {
  const { app } = running;
  const [connector, manager] = [app.getR7Connector(), app.getR7CommandManager()];
  const own = connector.getSelectedDevice()!;
  connector.service_start();
  await open('podDebugPage');
  await expect.poll(() => connector.get_service_isRunning()).toBe(false);

  await press('Connect');
  await press('Start search');
  await expect.element(screen.getByRole('button', { name: 'Stop search' })).toBeVisible();
  await screen.getByRole('option', { name: own.name! }).click();
  await reads(`Selected device: ${own.name}`);
  await expect.element(screen.getByRole('button', { name: 'Start search' })).toBeVisible();
  await press('Connect');
  await expect.element(screen.getByRole('button', { name: 'Disconnect' })).toBeVisible();
  await expect.poll(() => app.getR7Bluetooth().getDiscoveringResult()).toBeTruthy();
  await press('Authorization');
  await reads(/Authorized/);
  await press('VER');
  await reads(/current version: fw: label: 82, ver: 7, bank: 1/);
  await press('SEND_FRAME');
  await reads(/Frame sent!/);
  await press('LOAD_LOG');
  // Block by block, a log takes longer than anything else here.
  await expect.element(screen.getByText(/download complete/).first(), { timeout: 90_000 }).toBeVisible();
  expect(app.getR7LogStorage().getTotalSize()).toBeGreaterThan(0);

  await press('PARAM');
  await press('SET');
  await reads(/parameter info: id: 17, offset: 0, size: 2, value: 5/);
  expect(manager.getR7Device()).not.toBe(own);

  await open('mainMenuPage');
  expect(manager.getR7Device()).toBe(own);
  expect(own.macAddressOrUuiD).not.toMatch('simulated');
});

test('a firmware file is written block by block', async () => {
  const storage = FileStorageFactory.createInstance();
  await storage.saveTextToFile('x'.repeat(300), 'new.bin');
  await open('podDebugPage');
  await screen.getByRole('textbox', { name: 'Pause' }).fill('20');
  await press('UPDATE_FW');
  await screen.getByRole('button', { name: 'Back' }).first().click();
  await press('UPDATE_FW');
  await screen.getByRole('button', { name: 'new.bin' }).click();
  await reads(/Updating fw has done successfully!/);
  await press('VER');
  await reads(/ver: 8/);

  await press('clear');
  await screen.getByRole('textbox', { name: 'Pause' }).fill('1500');
  await press('UPDATE_FW');
  await screen.getByRole('button', { name: 'new.bin' }).click();
  await reads(/sending FOTA_DATA/);
  await press('STOP_U');
  await reads(/Update stopped!/);
  await expect.element(screen.getByText(/Error while updating/)).not.toBeInTheDocument();

  // It goes on for whoever looks elsewhere meanwhile.
  const { app } = running;
  const hasOwnDevice = () =>
    app.getR7CommandManager().getR7Device() === app.getR7Connector().getSelectedDevice();
  await press('clear');
  await screen.getByRole('textbox', { name: 'Pause' }).fill('500');
  await press('UPDATE_FW');
  await screen.getByRole('button', { name: 'new.bin' }).click();
  await reads(/sending FOTA_DATA/);
  await open('mainMenuPage');
  expect(hasOwnDevice()).toBe(false);
  await expect.poll(hasOwnDevice).toBe(true);
  await open('podDebugPage');
  await press('VER');
  await reads(/ver: 9/);
});

test('whoever turns to another vehicle lets go of every tracker', async () => {
  const { app } = running;
  await press('Start search');
  await screen
    .getByRole('option')
    .filter({ hasNotText: app.getR7Connector().getSelectedDevice()!.name! })
    .click();
  await press('Connect');
  await expect.poll(() => app.getR7Bluetooth().getConnectedDevices()).toHaveLength(2);
  selectTracker(1);
  await expect.poll(() => app.getR7Bluetooth().getConnectedDevices()).toHaveLength(0);
  await expect.element(screen.getByRole('button', { name: 'Connect', exact: true })).toBeVisible();
  expect(app.getR7CommandManager().getR7Device()?.imei).toBe(app.getTracker()?.getImei());
});
