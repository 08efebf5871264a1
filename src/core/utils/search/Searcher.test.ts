import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import { answered } from '#platform/answers.fixture';
import { Searcher } from './Searcher';
import { SearchTypes } from './SearchTypes';

Object.assign(Searcher, { SEARCHER_TIMEOUT: 50 });

let account: Account;
let searcher: Searcher;

beforeEach(async () => {
  account = await openAccount();
  searcher = new Searcher();
});

const search = (text: string) => searcher.search(text, SearchTypes.TRACKERS);

/** Puts vehicles with these names before the searcher. */
const giveNames = (...names: string[]) => {
  const trackers = names.map((name) => ({ getName: () => name }));
  searcher.setParams({ trackerManager: { getCollection: () => ({ toArray: () => trackers }) } });
  return trackers;
};

const readNames = () =>
  searcher
    .getResults()
    .toArray()
    .map((result) => result.getName());

test('vehicles come first, also two of one name, then addresses; those that stay keep their places', async () => {
  const trackers = giveNames('Linden van', 'Truck', 'LINDEN VAN', 'Linden van');
  search('linden');
  await expect.poll(readNames).toEqual(['Linden van', 'LINDEN VAN', 'Linden van', 'Lindenstraße 1, Hamburg']);
  const results = searcher.getResults().toArray().slice(0, 3);
  expect(results.map((result) => result.getValue())).toEqual([trackers[0], trackers[2], trackers[3]]);
  expect(results.map((result) => result.getWeight())).toEqual([0, 2, 3]);
  search('lindens');
  await expect.poll(readNames).toEqual(['Lindenstraße 1, Hamburg']);
  search('');
  expect(readNames()).toEqual([]);
});

/** Each test needs a text of its own: the geocoder remembers its answers. */
const countLookups = async () => (await commands.readRequests(account.service, 'geocoding/g/json')).length;

test('only the last text of a row is searched for, and ten results are the most', async () => {
  giveNames(...Array.from({ length: 12 }, (_, index) => `Ulmen ${index}`));
  search('ul');
  search('ulmen');
  await expect.poll(countLookups).toBe(1);
  await expect.poll(readNames).toHaveLength(10);
  expect(readNames().at(-1)).toBe('Ulmen 9');
});

test('ten addresses of the text before push no vehicle out', async () => {
  giveNames('Buche', 'Eiche');
  const answerNext = (text: string) => {
    const results = Array.from({ length: 10 }, (_, index) => ({ formatted_address: `${text} ${index}` }));
    const body = JSON.stringify({ status: 'OK', results });
    return commands.breakNext(account.service, 'geocoding/g/json', { body });
  };
  await answerNext('Buchenweg');
  search('buchen');
  await expect.poll(readNames).toHaveLength(10);
  await answerNext('Buchenhain');
  search('buche');
  await expect.poll(readNames).toContain('Buchenhain 0');
  expect(readNames()).toContain('Buche');
});

test('addresses for an earlier text are dropped', async () => {
  await commands.breakNext(account.service, 'geocoding/g/json', { pause: 100 });
  search('garten');
  await expect.poll(countLookups).toBe(1);
  search('');
  await answered();
  expect(readNames()).toEqual([]);
});
