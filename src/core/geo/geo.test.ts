import { CRS, latLng } from 'leaflet';
import { expect, test } from 'vitest';
import { Classes } from '#core/system/Classes';
import { putApp } from '#core/user/putApp.fixture';
import { settings } from '#platform/settings';
import { GeoLocationPoint } from './GeoLocationPoint';
import { BaseGeocoder } from './geocoders/BaseGeocoder';
import { GeocoderFactory } from './geocoders/GeocoderFactory';
import { MapOsmType } from './maps/google/MapOsmType';
import { MapYandexType } from './maps/google/MapYandexType';
import type { TileSource } from './maps/tiles';

test('a fix goes to JSON and back; nothing changes nothing', () => {
  const point = new GeoLocationPoint();
  const fix = { lat: '53.55110', lng: '9.99370', accuracy: 3, timestamp: 4, speed: 5 };
  point.loadFromJson(fix);
  point.loadFromJson(null);
  expect(point.saveToJson()).toEqual(fix);
  point.loadFromJson({ lat: '6.00000', lng: '7.00000' });
  expect(point.saveToJson()).toEqual({ lat: '6.00000', lng: '7.00000' });
});

test('the open street map registers its tiles and is chosen by its id', () => {
  const tiles = new Map<string, TileSource>();
  const chosen: unknown[] = [];
  settings.mapTiles = 'https://tiles.test/{z}/{x}/{y}.png';
  const type = new MapOsmType('OSM', {
    ownTypes: [],
    registerTiles: (id, source) => void tiles.set(id, source),
    setMapType: (id) => void chosen.push(id),
  });
  expect(tiles.get('OSM')?.getTileUrl(3, 5, 4)).toBe('https://tiles.test/4/3/5.png');
  type.apply();
  expect(chosen).toEqual(['OSM']);
});

test('the Yandex map lays the world out on an ellipsoid', () => {
  let source: TileSource | undefined;
  putApp();
  settings.yandexTiles = 'map{host}.test';
  new MapYandexType('YANDEX', {
    ownTypes: [],
    registerTiles: (_, tiles) => {
      source = tiles;
    },
    setMapType: () => undefined,
  });
  expect(source!.getTileUrl(3, 4, 5)).toBe('https://map2.test/tiles?l=map&v=4.14&x=3&y=4&z=5&lang=de_CH');
  const { toPixel, toPlace } = source!.projection!;
  for (const lat of [-70, -33.9, 0.1, 55.75]) {
    const pixel = toPixel({ lat, lng: 37.6 });
    const { x, y } = CRS.EPSG3395.latLngToPoint(latLng(lat, 37.6), 0);
    expect([pixel.x, pixel.y]).toEqual([expect.closeTo(x, 2), expect.closeTo(y, 2)]);
    expect(toPlace(pixel)).toEqual({ lat: expect.closeTo(lat, 4), lng: expect.closeTo(37.6, 4) });
  }
});

test('a geocoder is made by the name of its class', () => {
  const factory = new GeocoderFactory();
  const className = 'core.geo.geocoders.Finder';
  const Finder = class extends BaseGeocoder {
    getName() {
      return 'Finder';
    }
  };
  Classes.createClass(Finder, className);
  const made = factory.createInstance({ className });
  expect(made.getName()).toBe('Finder');
  expect(factory.createInstance({ className })).not.toBe(made);
  expect(made.geocode('here').state()).toBe('rejected');
  expect(() => factory.createInstance({ className: 'core.none' })).toThrow('No geocoder core.none');
});
