import { expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import './imageTable';

const strips = new Map<string, Promise<HTMLImageElement>>();

function load(url: string): Promise<HTMLImageElement> {
  const strip = new Image();
  strip.src = `/${url}`;
  return strip.decode().then(() => strip);
}

test('every picture is drawn where the table says', async () => {
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  const missing: string[] = [];
  for (const [key, set] of Object.entries(appDomain.images!)) {
    for (const [kind, { url, offset, w = 24, h = 24 }] of Object.entries(set)) {
      if (kind === 'faIcon') continue;
      if (!strips.has(url!)) strips.set(url!, load(url!));
      const strip = await strips.get(url!)!;
      // The list shows trip events larger than the strip is, which covers the height of its element.
      const scale = url!.includes('trip_events') ? h / strip.naturalHeight : 1;
      [canvas.width, canvas.height] = [w, h];
      context.drawImage(strip, -offset!.x, 0, strip.naturalWidth * scale, strip.naturalHeight * scale);
      const { data } = context.getImageData(0, 0, w, h);
      const drawn = data.filter((value, index) => index % 4 === 3 && value > 127).length;
      if (drawn < (w * h) / 4) missing.push(`${key}.${kind}`);
    }
  }
  expect(missing).toEqual([]);
});
