import { vi } from 'vitest';

/** Answers each opening of the camera: with a picture, or with none when the user turns away. */
export function onShot(take: () => File | undefined | Promise<File | undefined>) {
  return vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(async function (
    this: HTMLInputElement,
  ) {
    const file = await take();
    const data = new DataTransfer();
    if (file) data.items.add(file);
    this.files = data.files;
    this.dispatchEvent(new Event(file ? 'change' : 'cancel'));
  });
}

/** A JPEG of that size, as a phone makes it: "turned" has its top at the left side. */
export async function makePhoto(width: number, height: number, isTurned = false): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')!.fillRect(0, 0, width, height);
  const blob = await canvas.convertToBlob({ type: 'image/jpeg' });
  const [start, rest] = [blob.slice(0, 2), blob.slice(2)];
  return new File([start, ...(isTurned ? [TURNED] : []), rest], 'photo.jpg', { type: 'image/jpeg' });
}

/** What a camera writes into a picture that has to be turned by a quarter: Exif with the one entry "orientation". */
const TURNED = new Uint8Array([
  ...[0xff, 0xe1, 0, 34, 0x45, 0x78, 0x69, 0x66, 0, 0, 0x4d, 0x4d, 0, 0x2a, 0, 0, 0, 8],
  ...[0, 1, 0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0],
]);
