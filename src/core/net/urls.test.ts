import { beforeEach, expect, test } from 'vitest';
import { settings } from '#platform/settings';
import { addUrls } from './accountUrls';
import { urls } from './urls';

beforeEach(() => {
  Object.assign(settings, { mainServer: 'https://main/', serverSelector: 'https://selector/xml' });
  urls.reset();
});

test('before a sign-in everything stands on the main server', () => {
  expect(urls).toMatchObject({
    USER_LOAD_URL: 'https://main/v1_5/sf/AccountInfoV2.aspx',
    USER_BALANCE: 'https://main/v1_5/bf/Balance.aspx',
    TRIP_REPORT_URL: 'https://main/v1_5/af/TripReport.aspx',
    ROUTES_DOWNLOAD_URL: 'https://main/v1_5/tavro_gr/download',
    SERVER_SELECTOR_MAIN_URL: 'https://selector/xml',
    OSTREL_GEOCODING_URL: '/?format={format}&search={lat},{lng}&language={language}',
  });
});

test('a host moves its own addresses, and only at a refresh', () => {
  urls.billingHost = 'https://account/';
  urls.serverUrl = 'https://data/';
  expect(urls.USER_LOAD_URL).toBe('https://main/v1_5/sf/AccountInfoV2.aspx');
  urls.refresh();
  expect(urls).toMatchObject({
    USER_LOAD_URL: 'https://account/v1_5/sf/AccountInfoV2.aspx',
    ROUTES_URL: 'https://data/v1_5/tavro_gr/',
    COORDS_RECEIVER_URL: 'https://data/mess?format=xml',
    SERVER_SELECTOR_MAIN_URL: 'https://selector/xml',
  });
  urls.refreshServerBase();
  urls.refresh();
  expect(urls.ROUTES_URL).toBe('https://main/v1_5/tavro_gr/');
});

test('addresses that come after a sign-in stand on its servers, and move with them', () => {
  urls.billingHost = 'https://account/';
  urls.refresh();
  const more = addUrls(({ BASE_BILLING_URL }) => ({ LATE: `${BASE_BILLING_URL}Late.aspx` }));
  expect(more.LATE).toBe('https://account/v1_5/sf/Late.aspx');
  urls.reset();
  expect(more.LATE).toBe('https://main/v1_5/sf/Late.aspx');
});

test.each(['https://geo', 'https://geo/'])('the geocoder %s', (host) => {
  urls.geocodingHost = host;
  urls.refresh();
  expect(urls.OSTREL_GEOCODING_URL).toMatch(/^https:\/\/geo\/\?format/);
  expect(urls.OSTREL_GC_GEOCODE_URL).toMatch(/^https:\/\/geo\/g\//);
});
