import { afterEach, expect, test, vi } from 'vitest';
import { bluetooth, TAP_REQUIRED } from './bluetooth';

afterEach(() => vi.unstubAllGlobals());

/** A browser whose user has chosen a device, or is to do so at the next tap. */
function stubBrowser(isTapped: boolean) {
  const value = Object.assign(new EventTarget(), {
    uuid: 'f1',
    service: { uuid: 's1' },
    properties: { notify: true, write: true },
    getDescriptors: () => Promise.reject(new DOMException('', 'NotFoundError')),
    startNotifications: vi.fn(async () => undefined),
    writeValueWithResponse: vi.fn(async () => undefined),
    value: new DataView(Uint8Array.of(0, 1, 2, 3).buffer, 1, 2),
    oncharacteristicvaluechanged: () => {},
  });
  const gatt = {
    connected: false,
    connect: vi.fn(async () => {
      gatt.connected = true;
    }),
    disconnect: () => {
      gatt.connected = false;
    },
    getPrimaryServices: async () => [{ uuid: 's1', getCharacteristics: async () => [value] }],
  };
  const device = { id: 'a1', name: 'Qd70', gatt, ongattserverdisconnected: () => {} };
  const requestDevice = vi.fn(async () => device);
  vi.stubGlobal('navigator', {
    bluetooth: { requestDevice, getAvailability: async () => true },
    userActivation: { isActive: isTapped },
  });
  return { device, gatt, value, requestDevice };
}

test('without a tap, and before any, no device can be looked for', async () => {
  stubBrowser(false);
  const found = vi.fn();
  await expect(bluetooth.startScan(found)).rejects.toMatchObject({ name: TAP_REQUIRED });
  await expect(bluetooth.connect('a1', vi.fn())).rejects.toMatchObject({ name: TAP_REQUIRED });
  expect([found.mock.calls, bluetooth.isScanning()]).toEqual([[], false]);
});

test('the device that its user chose is connected, read and found again without a tap', async () => {
  const { device, gatt, value } = stubBrowser(true);
  const found = vi.fn();
  await bluetooth.startScan(found);
  const dropped = vi.fn();
  await bluetooth.connect('a1', dropped);
  expect(bluetooth.getConnected()).toEqual([{ address: 'a1', name: 'Qd70' }]);
  device.ongattserverdisconnected();
  expect(dropped).toHaveBeenCalled();

  const properties = { notify: true, write: true };
  expect(await bluetooth.discover('a1')).toEqual([
    { id: 's1', characteristics: [{ id: 'f1', properties, descriptors: [] }] },
  ]);
  const place = { address: 'a1', service: 's1', characteristic: 'f1' };
  const heard = vi.fn();
  await bluetooth.subscribe(place, heard);
  value.oncharacteristicvaluechanged();
  await bluetooth.write(place, [5, 6]);
  expect(heard).toHaveBeenCalledWith([1, 2]);
  expect(value.writeValueWithResponse).toHaveBeenCalledWith(Uint8Array.of(5, 6));
  expect(gatt.connect).toHaveBeenCalledOnce();

  const { requestDevice } = stubBrowser(false);
  await bluetooth.startScan(found);
  expect(requestDevice).not.toHaveBeenCalled();
  expect(found.mock.calls).toEqual([[{ address: 'a1', name: 'Qd70' }], [{ address: 'a1', name: 'Qd70' }]]);
});

test('a connection that comes after it was given up is let go', async () => {
  const { gatt } = stubBrowser(true);
  await bluetooth.startScan(vi.fn());
  const connection = bluetooth.connect('a1', vi.fn());
  bluetooth.disconnect('a1');
  gatt.connected = true;
  await expect(connection).rejects.toMatchObject({ name: 'AbortError' });
  expect(gatt.connected).toBe(false);
});

test('what is written at once goes out one after the other', async () => {
  const { value } = stubBrowser(true);
  await bluetooth.startScan(vi.fn());
  await bluetooth.discover('a1');
  let finish = () => {};
  const first = new Promise<undefined>((resolve) => {
    finish = () => resolve(undefined);
  });
  value.writeValueWithResponse.mockReturnValueOnce(first);
  const place = { address: 'a1', service: 's1', characteristic: 'f1' };
  const both = Promise.all([bluetooth.write(place, [1]), bluetooth.write(place, [2])]);
  await vi.waitFor(() => expect(value.writeValueWithResponse).toHaveBeenCalled());
  expect(value.writeValueWithResponse).toHaveBeenCalledOnce();
  finish();
  await both;
  expect(value.writeValueWithResponse).toHaveBeenLastCalledWith(Uint8Array.of(2));
});

test('a search that nobody has asked for leaves the user alone, also after a tap on something else', async () => {
  const { requestDevice } = stubBrowser(true);
  await bluetooth.startScan(vi.fn(), [], true).catch(() => undefined);
  expect(requestDevice).not.toHaveBeenCalled();
});
