import { expect, test } from 'vitest';
import { createWorld } from './createWorld';
import { findMessages } from './messages';

test('news come of the vehicle that drives alone, and no two vehicles of an account tell the same', () => {
  const now = Date.UTC(2027, 0, 15, 12);
  const world = createWorld(now);
  world.writesMessages = true;
  const signedIn = now / 1000;
  const messages = world.accounts['anna.berg']!.vehicles.map((imei) =>
    findMessages(world, imei, signedIn + 60, signedIn),
  );
  expect(messages.map((own) => own.filter(({ isRead }) => !isRead).length)).toEqual([1, 0, 0]);
  expect(new Set(messages.map(([{ title }]) => title)).size).toBe(3);
});
