import { BarcodeFormat, QRCodeWriter } from '@zxing/library';
import { afterEach, expect, test, vi } from 'vitest';
import { BarcodeScanner } from './BarcodeScanner';
import { BarcodeScannerMW } from './BarcodeScannerMW';
import { BarcodeScannerZBar } from './BarcodeScannerZBar';
import { Camera } from './Camera';
import { CameraFactory, TAKE_PHOTO_CAMERA_OPTIONS } from './CameraFactory';
import type { IBarcodeScanner } from './IBarcodeScanner';
import { makePhoto, onShot } from './shoot.fixture';

afterEach(() => void vi.restoreAllMocks());

async function measure(address: string): Promise<[width: number, height: number, type: string]> {
  const blob = await (await fetch(address)).blob();
  const { width, height } = await createImageBitmap(blob);
  return [width, height, blob.type];
}

/** How an outcome ends: with a value or a failure. */
const end = (outcome: { always(handler: (value: unknown) => void): unknown }): Promise<unknown> =>
  new Promise((resolve) => outcome.always(resolve));

test.each([
  { screen: [9, 16], photo: [2200, 1650], size: [1536, 1152] },
  { screen: [9, 16], photo: [1650, 2200], size: [1152, 1536] },
  { screen: [5, 8], photo: [2560, 640], size: [2048, 512] },
  { screen: [9, 16], photo: [2200, 1650], isTurned: true, size: [1152, 1536] },
  { screen: [9, 16], photo: [400, 300], size: [400, 300] },
])('a photo of $photo on a screen of $screen ends as $size', async ({ screen, photo, isTurned, size }) => {
  vi.spyOn(window, 'screen', 'get').mockReturnValue({ width: screen[0], height: screen[1] } as Screen);
  onShot(() => makePhoto(photo[0]!, photo[1]!, isTurned));
  const address = await CameraFactory.createInstance(TAKE_PHOTO_CAMERA_OPTIONS).getPicture();
  expect(await measure(address)).toEqual([...size, 'image/jpeg']);
});

test('a photo ends upright in Safari before 17.2, which does not know "from-image"', async () => {
  const draw = window.createImageBitmap;
  const drawInSafari = async (source: Blob, options?: ImageBitmapOptions) => {
    if (options?.imageOrientation === 'from-image') throw new TypeError('Type error');
    return draw(source, options);
  };
  vi.spyOn(window, 'createImageBitmap').mockImplementation(drawInSafari as typeof draw);
  onShot(() => makePhoto(400, 300, true));
  const address = await CameraFactory.createInstance(TAKE_PHOTO_CAMERA_OPTIONS).getPicture();
  expect(await measure(address)).toEqual([300, 400, 'image/jpeg']);
});

test('a camera opens once for all who ask, and again after a shot that was called off', async () => {
  const shots = [undefined, await makePhoto(4, 3)];
  const click = onShot(() => shots.shift());
  const camera = new Camera();
  const [first, second] = [camera.getPicture(), camera.getPicture()];
  expect([await end(first), await end(second), click.mock.calls.length]).toEqual([
    'cancelled',
    'cancelled',
    1,
  ]);
  expect(await end(camera.getPicture())).toMatch(/^blob:/);
  expect(document.querySelector('input[type=file]')).toBeNull();
});

async function makeCode(text: string): Promise<File> {
  const size = 120;
  const matrix = new QRCodeWriter().encode(text, BarcodeFormat.QR_CODE, size, size, new Map());
  const canvas = new OffscreenCanvas(size, size);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white';
  context.fillRect(0, 0, size, size);
  context.fillStyle = 'black';
  for (let x = 0; x < size; x++)
    for (let y = 0; y < size; y++) if (matrix.get(x, y)) context.fillRect(x, y, 1, 1);
  return new File([await canvas.convertToBlob()], 'code.png');
}

test.each<[string, IBarcodeScanner, unknown, unknown, unknown]>([
  ['tells all', new BarcodeScanner(), { text: 'LB-20', format: 'QR_CODE' }, expect.any(Error), 'cancelled'],
  ['never fails', new BarcodeScannerMW(), { text: 'LB-20' }, { text: 'empty' }, { text: 'empty' }],
  ['tells the text', new BarcodeScannerZBar(), { text: 'LB-20' }, expect.any(Error), expect.any(Error)],
])('a scanner that %s', async (_, scanner, code, nothing, cancelled) => {
  const shots = [await makeCode('LB-20'), await makePhoto(40, 30), undefined];
  onShot(() => shots.shift());
  expect([await end(scanner.scan()), await end(scanner.scan()), await end(scanner.scan())]).toEqual([
    code,
    nothing,
    cancelled,
  ]);
});
