import { expect, test } from 'vitest';
import { DAY } from '../seconds';
import { fixes, journeys, latestFix } from './driving';
import { findHouse, metresBetween, nearestHouse } from './town';

const NOW = 1_800_000_000;

test('a vehicle on the road moves without a jump, and stands for half a minute at most', () => {
  const live = { seed: 1, live: NOW - 900 };
  const drive = fixes(live, NOW, NOW + DAY / 2);
  let standing = 0;
  for (const [index, fix] of drive.slice(1).entries()) {
    const before = drive[index]!;
    expect(metresBetween(before, fix)).toBeLessThan((80 / 3.6) * 5);
    standing = fix.speed ? 0 : standing + fix.time - before.time;
    expect(standing).toBeLessThanOrEqual(30);
  }
  expect(drive.map(({ state }) => state).join('')).toMatch(/0{5}12*30/);
  const shortest = Math.min(...journeys(live, NOW, NOW + 7 * DAY).map(({ metres }) => metres));
  expect(shortest).toBeGreaterThan(0);
});

test('a parked vehicle stands where its last journey ended', () => {
  const parked = { seed: 2, parked: NOW - DAY };
  const last = journeys(parked, 0, NOW).at(-1)!;
  expect(last.end).toBeLessThan(NOW - DAY);
  expect(latestFix(parked, NOW)).toMatchObject({ ...last.to, speed: 0 });
  expect(journeys(parked, NOW - 183 * DAY, NOW).length).toBeGreaterThan(400);
});

test('a house is found again at its place', () => {
  const place = findHouse('lindenstraße', 14)!;
  expect(nearestHouse(place)).toMatchObject({ street: 'Lindenstraße', house: 14 });
});
