import { expect, test } from 'vitest';
import { create } from '#core/system/create';
import { ZonePolygon } from './ZonePolygon';

test('a corner that can not be read is left out of its zone', () => {
  const zone = create(ZonePolygon);
  const point = [
    { lat: '53.5', lng: '9.9' },
    { lat: '', lng: '9.9' },
    { lat: '53.6', lng: 'x' },
    { lat: '53.6', lng: '10' },
  ];
  zone.loadFromData({ id: '1', shape: 'polygon', color: '0', point });
  expect(zone.getPoints().map(({ lat, lng }) => [lat, lng])).toEqual([
    [53.5, 9.9],
    [53.6, 10],
  ]);
});
