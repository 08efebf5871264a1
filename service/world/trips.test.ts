import { expect, test } from 'vitest';
import { makeVehicle } from './accounts';
import { EventType, note } from './events';
import { tripsOf } from './trips';

const NOW = 1_800_000_000;

test('a trip without incidents has the best score, and each incident costs some of it', () => {
  const trips = tripsOf(makeVehicle(0, { motion: { seed: 2, parked: NOW } }), NOW);
  for (const { incidents, score } of trips) expect(score === 100).toBe(!incidents.length);
  const speeding = trips.flatMap(({ incidents }) => incidents.filter(({ kind }) => kind === 'speed'));
  expect(speeding.length).toBeGreaterThan(0);
  for (const { speed, limit } of speeding) expect(speed).toBeGreaterThan(limit);
});

test('nobody is told of a trip in privacy mode', () => {
  const vehicle = makeVehicle(0, { motion: { seed: 2, parked: NOW } });
  const [newest, next] = tripsOf(vehicle, NOW);
  const event = { type: EventType.COMMAND, codeName: 'PrivacyModeOn', name: 'Privacy mode on' };
  note(vehicle, { ...event, time: next!.end + 1 });
  expect(tripsOf(vehicle, NOW).map(({ id }) => id)).not.toContain(newest!.id);
  expect(tripsOf(vehicle, NOW)[0]!.id).toBe(next!.id);
});
