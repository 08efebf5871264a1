import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Command } from '#core/devices/pod/Command';
import { KNOWN_DESCS } from '#core/devices/pod/KNOWN_DESCS';
import { BluetoothEmulator } from './BluetoothEmulator';
import { BluetoothLEAndroid } from './BluetoothLEAndroid';

const IMEI = '123456789012345';
const NAME = 'Qd7048860DDF79';

let radio: BluetoothEmulator;
let bluetooth: BluetoothLEAndroid;

beforeEach(() => {
  vi.useFakeTimers();
  radio = new BluetoothEmulator(() => [{ imei: IMEI, authKey: '00'.repeat(16) }]);
  bluetooth = new BluetoothLEAndroid(radio);
});
afterEach(() => vi.useRealTimers());

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

async function findAddress(): Promise<string> {
  bluetooth.startScan();
  await wait(300);
  bluetooth.stopScan();
  return bluetooth.isScanned(NAME)!.address;
}

test('a scan tells of each device once, and fails when nobody stops it', async () => {
  const found = vi.fn();
  const failed = vi.fn();
  const scan = bluetooth.startScan().progress(found).fail(failed);
  expect(bluetooth.startScan()).toBe(scan);
  await wait(2000);
  expect(found.mock.calls).toEqual([['scanResult', expect.objectContaining({ name: NAME })]]);
  expect(failed).toHaveBeenCalledWith(
    expect.objectContaining({ source: 'BLUETOOTH', code: 'OPERATION_TIMEOUT' }),
  );
  const device = bluetooth.isScanned(NAME);

  const stopped = vi.fn();
  bluetooth.startScan().done(stopped);
  expect(bluetooth.isScanned(NAME)).toBe(undefined);
  await wait(300);
  expect(bluetooth.isScanned(NAME)).toBe(device);
  bluetooth.stopScan();
  expect(stopped).toHaveBeenCalled();
});

test('while the user chooses a device, the time does not run', async () => {
  let choose = () => {};
  const choice = new Promise<void>((resolve) => {
    choose = resolve;
  });
  const { startScan } = radio;
  radio.startScan = async (onFound) => {
    await choice;
    await startScan.call(radio, onFound);
  };
  const scan = bluetooth.startScan();
  await wait(60_000);
  expect(scan.state()).toBe('pending');
  choose();
  await wait(300);
  expect(bluetooth.isScanned(NAME)).toBeDefined();
});

test('a search ends with the choice of the user', async () => {
  radio.startScan = async (onFound) => onFound({ address: 'a1', name: NAME });
  const scan = bluetooth.startScan();
  await wait(0);
  expect([scan.state(), bluetooth.isScanned(NAME)?.address]).toEqual(['resolved', 'a1']);
});

test('whoever watches a device hears of each change with the state before it', async () => {
  const address = await findAddress();
  const heard = vi.fn();
  bluetooth.addCBConnectionStatusChanged(address, heard);
  bluetooth.addCBConnectionStatusChanged(address, heard);
  bluetooth.connect(address);
  await wait(200);
  expect(bluetooth.getIsConnected(address)).toBe(true);
  expect(bluetooth.getConnectedDevices()).toEqual([{ address, name: NAME }]);
  radio.getTracker(IMEI).disconnect();
  bluetooth.connect(address);
  bluetooth.disconnect(address);
  await wait(1000);
  expect(heard.mock.calls.map(([status, , old]) => [old, status])).toEqual([
    ['disconnected', 'connecting'],
    ['connecting', 'connected'],
    ['connected', 'disconnected'],
    ['disconnected', 'connecting'],
    ['connecting', 'disconnected'],
  ]);
  expect(bluetooth.getIsConnected(address)).toBe(false);
});

test('a device that nobody chose is refused at once', async () => {
  const failed = vi.fn();
  bluetooth.connect('70:48').fail(failed);
  await wait(0);
  expect(failed).toHaveBeenCalledWith(expect.objectContaining({ source: 'BLUETOOTH', code: 'TapRequired' }));
  expect(bluetooth.getConnectionStatus('70:48')).toBe('disconnected');
});

test('values of a device that is connected can be written and followed', async () => {
  const address = await findAddress();
  bluetooth.connect(address);
  await wait(200);
  bluetooth.discover(address);
  await wait(0);
  const [{ id, characteristics }] = bluetooth.getDiscoveringResult()!;
  const heard = vi.fn();
  bluetooth.subscribe(address, id, characteristics[0].id).progress(heard);
  const ping = new Command();
  ping.setDesc(KNOWN_DESCS.PING_GET);
  bluetooth.write(address, id, characteristics[0].id, ping.getPacket());
  await wait(20);
  expect(heard.mock.calls).toEqual([['subscribed'], ['subscribedResult', ping.getPacket()]]);
  expect(bluetooth.getLastReadWriteTimeMs()).toBe(Date.now());
});

test('the phone is asked again and again whether its Bluetooth is on', async () => {
  expect(await new Promise((resolve) => bluetooth.initialize().done(resolve))).toBe(true);
  expect(bluetooth.getIsEnabled()).toBe(true);
  radio.isOn = false;
  await wait(1000);
  expect(bluetooth.getIsEnabled()).toBe(false);
});
