import { expect, test } from 'vitest';
import { type Fix, fixes, LAP } from './driving';

const metresBetween = (a: Fix, b: Fix): number =>
  Math.hypot((b.lat - a.lat) * 111_195, (b.lng - a.lng) * 111_195 * Math.cos((a.lat * Math.PI) / 180));

test('a round is driven without a jump and waits at the lights', () => {
  const start = 1_800_000_000;
  const round = fixes({ ahead: 0 }, start, start + 2 * LAP);
  for (const [index, fix] of round.slice(1).entries()) {
    expect(metresBetween(round[index]!, fix)).toBeLessThan((54 / 3.6) * 5 + 1);
  }
  const states = round.map(({ state }) => state).join('');
  expect(states).toMatch(/01+2*30/);
  expect(states).toMatch(/0{10}/);
});
