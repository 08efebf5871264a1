import { expect, test, vi } from 'vitest';
import { R7Device } from './R7Device';

const KEY = '00112233445566778899aabbccddeeff';

test('name and address follow from the IMEI until the tracker is found', () => {
  const device = new R7Device();
  const found = vi.fn();
  device.whenMacAddressOrUuiD().done(found);
  expect(found).not.toHaveBeenCalled();
  device.updateFromTracker({ getImei: () => '123456789012345', getAuthKey: () => KEY });
  expect(found).toHaveBeenCalledOnce();
  expect(device).toMatchObject({ name: 'Qd7048860DDF79', macAddressOrUuiD: '70:48:86:0D:DF:79' });
  device.updateFromBluetoothDevice({ address: 'f1b6', name: 'Qd7048860DDF79' });
  expect(device).toMatchObject({ imei: '123456789012345', macAddressOrUuiD: 'f1b6' });
  expect(String(device)).not.toContain(KEY);
  expect(R7Device.loadFrom(device.saveToString())).toMatchObject({ authKey: KEY, macAddressOrUuiD: 'f1b6' });
});

test('a tracker advertises its IMEI', () => {
  const device = new R7Device();
  device.parseAdvertisement(null);
  device.parseAdvertisement([]);
  expect(device.imei).toBe(null);
  device.parseAdvertisement([0x79, 0xdf, 0x0d, 0x86, 0x48, 0x70, 0]);
  expect(device).toMatchObject({ imei: '123456789012345', name: 'Qd7048860DDF79', macAddressOrUuiD: null });
});

test.each([null, '', '{', 'null'])('the text %s holds no device', (text) => {
  expect(R7Device.loadFrom(text)).toBe(null);
});
