import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { elapsed, now, tellTime } from './clock';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A browser's timers and its stopwatch stand still in a phone that sleeps. Only the time of day goes on. */
const setClock = (change: number) => vi.setSystemTime(Date.now() + change);

test('the stopwatch runs on while the phone sleeps, and never backwards', () => {
  const start = elapsed();
  const readMinutes = () => Math.round((elapsed() - start) / MINUTE);
  vi.advanceTimersByTime(MINUTE);
  expect(readMinutes()).toBe(1);
  setClock(8 * HOUR);
  expect(readMinutes()).toBe(481);
  setClock(-HOUR);
  expect(readMinutes()).toBe(481);
  vi.advanceTimersByTime(MINUTE);
  expect(readMinutes()).toBe(482);
});

test.each([
  { phone: 'right', late: 0 },
  { phone: 'a second slow', late: 1000 },
  { phone: 'an hour slow', late: HOUR },
  { phone: 'a day fast', late: -24 * HOUR },
])('a phone that is $phone knows the time that a server has told', ({ late }) => {
  const truth = Date.now() + late;
  tellTime(truth);
  vi.advanceTimersByTime(MINUTE);
  // An answer that was under way for long tells nothing new.
  tellTime(truth + MINUTE - 5000);
  expect(now()).toBe(truth + MINUTE);
  setClock(-HOUR);
  expect(now()).toBe(truth + MINUTE);
  setClock(HOUR);
  tellTime(truth + MINUTE);
  expect(now()).toBe(truth + MINUTE);
});
