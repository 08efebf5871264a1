import { afterEach, expect, test, vi } from 'vitest';
import { loadSettings, settings } from './settings';

const LEAST = {
  mainServer: 'https://service.example/accounts',
  serverSelector: 'https://service.example/xml',
  appKey: 123456789012,
  mapTiles: 'https://tiles.example/{z}/{x}/{y}.png',
};

afterEach(() => void vi.restoreAllMocks());

const load = (entries: object) =>
  loadSettings(`data:application/json,${encodeURIComponent(JSON.stringify(entries))}`);

test('the least that a deployment has to say, as people write it', async () => {
  await expect(load({})).rejects.toThrow('no mainServer, serverSelector, appKey, mapTiles or mapProvider');
  await load(LEAST);
  expect(settings).toMatchObject({
    ...LEAST,
    mainServer: 'https://service.example/accounts/',
    appKey: '123456789012',
  });
});

test('an entry that is misspelt or of another kind is left out, and the console names it', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await load({
    ...LEAST,
    mapTile: '',
    features: { places: true },
    constructor: 'x',
    storePage: 'https://store.example',
  });
  expect(warn.mock.calls.map(([message]) => message)).toEqual([
    'The settings know no "mapTile": it is left out.',
    'The settings need a list […] for "features": it is left out.',
    'The settings know no "constructor": it is left out.',
  ]);
  expect([settings.features, settings.storePage]).toEqual([[], 'https://store.example']);
});

test('the console names what is no such address as an entry needs', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await load({
    ...LEAST,
    serverSelector: 'selector.example/xml',
    mapTiles: 'https://tiles.example/{Z}/{X}/{Y}.png',
    mapProvider: 'https://maps.example',
  });
  expect(warn.mock.calls.map(([message]) => /"(\w+)"/.exec(message)?.[1])).toEqual([
    'serverSelector',
    'mapTiles',
    'mapProvider',
  ]);
});
