import { beforeAll, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { urls } from '#core/net/urls';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import { GeocoderFactory } from './GeocoderFactory';
import { GeocoderResult } from './GeocoderResult';

const HOUSE = { lat: 53.5489, lng: 9.9872 };

let account: Account;

beforeAll(async () => {
  account = await openAccount();
});

const make = (name: string) =>
  new GeocoderFactory().createInstance({ className: `core.geo.geocoders.${name}` });

const countRequests = async () => (await commands.readRequests(account.service, 'geocoding/')).length;
const countSearches = async () => (await commands.readRequests(account.service, 'geocoding/g/json')).length;

test('a position has an address, which is asked for once', async () => {
  const [first, second] = [make('OstrelGeocoder'), make('OstrelGeocoder')].map((geocoder) =>
    geocoder.reverseGeocode(HOUSE.lat, HOUSE.lng),
  );
  const address = await first;
  expect(await second).toBe(address);
  expect(address.getFullAddress()).toMatch(/^\D+, \d+, Hamburg$/);
  expect(address.getFullAddress()).toBe(address.getShortAddress());
  expect(address.getPostalCode()).toBeUndefined();
  expect(await countRequests()).toBe(1);
  await make('OstrelGeocoder').reverseGeocode(HOUSE.lat, HOUSE.lng + 0.000001);
  expect(await countRequests()).toBe(2);
});

test('a look-up that failed is begun anew, and a place may have no address', async () => {
  await commands.breakNext(account.service, 'geocoding/', { status: 503 });
  const look = () => make('OstrelGeocoder').reverseGeocode(50, 8);
  expect(await readFailure(look())).toEqual(['httpError', 503, 'Service Unavailable']);
  expect((await look()).getFullAddress()).toBeUndefined();
});

test('where no geocoder is known nobody is asked, least of all this site', async () => {
  const { geocodingHost } = urls;
  urls.geocodingHost = '';
  urls.refresh();
  const send = vi.spyOn(window, 'fetch');
  expect(await readFailure(make('OstrelGeocoder').reverseGeocode(51, 9))).toEqual([-1, 'no geocoder']);
  expect(send).not.toHaveBeenCalled();
  send.mockRestore();
  urls.geocodingHost = geocodingHost;
  urls.refresh();
});

test('an address has places, whatever was typed with it', async () => {
  const search = (text: string) => make('GoogleGeocoder').geocode(text);
  const [place] = await search('Lindenstraße 14');
  expect([place.getFullAddress(), place.getShortAddress()]).toEqual([
    'Lindenstraße 14, Hamburg',
    'Lindenstraße, 14, Hamburg',
  ]);
  const pos = place.getGeoPos()!;
  expect(place.getViewportSouthwestPoint()!.lat).toBeLessThan(pos.lat!);
  expect(place.getViewportNortheastPoint()!.lng).toBeGreaterThan(pos.lng!);
  expect(await search('  Lindenstraße 14 ')).toContain(place);
  expect(await countSearches()).toBe(1);

  expect(await search('Nowhere & beyond #5')).toEqual([]);
  const [, { fields }] = await commands.readRequests(account.service, 'geocoding/g/json');
  expect(fields).toMatchObject({ address: 'Nowhere & beyond #5', language: 'en_US' });

  const back = await make('GoogleGeocoder').reverseGeocode(pos.lat!, pos.lng!);
  expect(back.getFullAddress()).toBe('Lindenstraße 14, Hamburg');
});

test('a refused search is no empty answer: the next one asks again', async () => {
  const body = JSON.stringify({ status: 'OVER_QUERY_LIMIT', error_message: 'Later', results: [] });
  await commands.breakNext(account.service, 'geocoding/g/json', { body });
  const search = () => make('GoogleGeocoder').geocode('Kaiserkai');
  expect(await readFailure(search())).toEqual(['error', 'OVER_QUERY_LIMIT', 'Later']);
  expect(await search()).toHaveLength(1);
});

test.each([
  ['Main Street', '7', 'Springfield', 'springfield', 'Main Street, 7, Springfield'],
  ['Main Street', '7', 'Springfield', 'Lakeside', 'Main Street, 7, Springfield, Lakeside'],
  [undefined, undefined, undefined, 'Lakeside', 'Lakeside'],
  ['Main Street', '7', undefined, undefined, 'Main Street, 7'],
  [undefined, undefined, undefined, undefined, ''],
])('%s %s in %s, %s is in short "%s"', (street, number, city, district, short) => {
  const result = new GeocoderResult();
  result.setStreet(street);
  result.setHouseNumber(number);
  result.setCity(city);
  result.setDistrict(district);
  expect(result.getShortAddress()).toBe(short);
});
