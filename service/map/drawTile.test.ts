import { expect, test } from 'vitest';
import { startService } from '../Service';
import { drawTile } from './drawTile';
import { Tile } from './Tile';

test('the settings lead to the tiles', async () => {
  const service = await startService();
  const { mapTiles } = (await (await fetch(`${service.url}settings.json`)).json()) as { mapTiles: string };
  const load = (z: number, x: number, y: number) =>
    fetch(mapTiles.replace('{z}', `${z}`).replace('{x}', `${x}`).replace('{y}', `${y}`));
  const tile = await load(16, 34580, 21179);
  expect([tile.headers.get('content-type'), await tile.text()]).toEqual([
    expect.stringContaining('image/svg+xml'),
    expect.stringMatching(/<text[^>]*>\p{L}+straße</u),
  ]);
  expect((await load(2, 4, 0)).status).toBe(404);
  await service.stop();
});

test.each([
  ['the sea north of Norway, in spite of a Russia that goes on behind the edge of the world', 72, 5, false],
  ['the east of Russia, which lies at the western edge', 66.5, -172, true],
  ['the west of Russia', 60, 40, true],
])('land: %s', (_, lat, lng, isLand) => {
  const { x, y } = new Tile(7, 0, 0).point({ lat, lng });
  expect(drawTile(7, Math.floor(x / 256), Math.floor(y / 256)).includes('id="land" d="M')).toBe(isLand);
});
