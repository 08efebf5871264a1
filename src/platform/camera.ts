import { chooseFile } from './chooseFile';

export interface PictureOptions {
  /** The picture is scaled down to this size in pixels, whichever way round the phone was held. */
  targetWidth: number;
  targetHeight: number;
  /** Of the JPEG, up to 100. */
  quality: number;
  /** Turns the picture upright, as the phone was held. */
  correctOrientation?: boolean;
}

/** Lets the user take a picture with the back camera; a phone without one lets him choose a picture. */
const shoot = (): Promise<File> => chooseFile({ accept: 'image/*', capture: 'environment' });

async function draw(file: File, options: PictureOptions): Promise<Blob> {
  const { targetWidth, targetHeight, quality, correctOrientation } = options;
  // Upright unless somebody says otherwise: Safari before 17.2 does not know "from-image".
  const picture = await createImageBitmap(file, correctOrientation ? {} : { imageOrientation: 'none' });
  const { width, height } = picture;
  const scale = Math.min(
    Math.max(targetWidth, targetHeight) / Math.max(width, height),
    Math.min(targetWidth, targetHeight) / Math.min(width, height),
    1,
  );
  const canvas = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
}

/** Takes a picture and gives its address, which holds until `releasePicture`. Fails when its user turns away. */
export async function takePicture(options: PictureOptions): Promise<string> {
  return URL.createObjectURL(await draw(await shoot(), options));
}

export const releasePicture = (address: string): void => URL.revokeObjectURL(address);

export interface Barcode {
  text: string;
  /** The name of the symbology, such as "QR_CODE". */
  format: string;
}

/** The browser's own reader of codes, where there is one. */
interface Detector {
  detect(image: ImageBitmapSource): Promise<{ rawValue: string; format: string }[]>;
}

async function detect(file: File): Promise<Barcode | undefined> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: new () => Detector };
  if (!BarcodeDetector) return undefined;
  try {
    const [code] = await new BarcodeDetector().detect(await createImageBitmap(file));
    return code && { text: code.rawValue, format: code.format.toUpperCase() };
  } catch {
    // Some phones have the reader, but not what it works with.
    return undefined;
  }
}

async function decode(file: File): Promise<Barcode> {
  const { BarcodeFormat, BrowserMultiFormatReader } = await import('@zxing/browser');
  const address = URL.createObjectURL(file);
  try {
    const code = await new BrowserMultiFormatReader().decodeFromImageUrl(address);
    return { text: code.getText(), format: BarcodeFormat[code.getBarcodeFormat()] };
  } finally {
    URL.revokeObjectURL(address);
  }
}

/** Lets the user photograph a code, and reads it. Fails when he turns away, and when there is none in the picture. */
export async function scanBarcode(): Promise<Barcode> {
  const file = await shoot();
  return (await detect(file)) ?? decode(file);
}
