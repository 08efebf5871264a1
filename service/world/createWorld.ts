import { readdirSync } from 'node:fs';
import { createAccounts } from './accounts';
import { RATES } from './rates';
import type { World } from './World';

/** What a topic may do when the service starts: it adds its records to the world. */
interface Topic {
  begin?: (world: World, now: number) => void;
}

const files = readdirSync(new URL('.', import.meta.url)).filter(
  (file) => !file.endsWith('.test.ts') && file !== 'createWorld.ts',
);
const modules: Topic[] = await Promise.all(files.map((file) => import(/* @vite-ignore */ `./${file}`)));

/** The world as it is when the service starts, at the given time in milliseconds. */
export function createWorld(now: number): World {
  const world = {
    endPoints: { north: { rank: 2, backup: 'north-backup' }, south: { rank: 1 } },
    ...createAccounts(now),
    sessions: {},
    rates: structuredClone(RATES),
    policies: [
      {
        name: 'Positions and trips',
        text: 'We keep where your vehicle was and how it was driven, so that you can look it up.',
      },
      {
        name: 'Service messages',
        text: 'We write to you when something about your vehicle or your contract needs your attention.',
      },
    ],
    operatorKey: 'harbour-41',
    clientVersion: { needsUpdate: false, status: 'Live', message: '' },
  } as Partial<World> as World;
  for (const { begin } of modules) begin?.(world, now);
  return world;
}
