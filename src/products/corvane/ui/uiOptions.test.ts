import { expect, test } from 'vitest';
import type { ImageFields } from '#core/resources/IImageDesc';
import { appDomain } from '#core/system/appDomain';
import './uiOptions';

test.each(['trackerIconDesc', 'selfIconDesc'])('the map can draw its %s', async (option) => {
  const { map } = appDomain.uiOptions['products.corvane.ui.Map'].default[option] as { map: ImageFields };
  const picture = new Image();
  picture.src = `/${map.url}`;
  await picture.decode();
  expect([picture.naturalWidth, picture.naturalHeight]).toEqual([map.w, map.h]);
});
