import { expect, test, vi } from 'vitest';
import { BluetoothFactory } from './BluetoothFactory';
import { BluetoothSerial } from './BluetoothSerial';

test('operations reach the phone, and its answers and failures come back as they are', async () => {
  const request = vi.fn(async (operation: string) => {
    if (operation === 'read') throw 'gone';
    return operation;
  });
  const serial = new BluetoothSerial(request);
  expect([await serial.connect('10:BF'), await serial.getIsConnected()]).toEqual(['connect', true]);
  expect(request).toHaveBeenCalledWith('connect', '10:BF');
  await expect(serial.read()).rejects.toBe('gone');
});

test('a browser has no classic Bluetooth', async () => {
  const serial = BluetoothFactory.createInstance();
  expect(await serial.getIsEnabled()).toBe(false);
  const failure = await new Promise((resolve) => serial.subscribe('\n', vi.fn(), resolve));
  expect(failure).toMatchObject({ name: 'NotSupportedError' });
});
