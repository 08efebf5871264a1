import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

/** Seconds until the application asks where the vehicle is now. */
const POLL = 20;

test('whoever looks at the main menu sees his vehicle drive', async () => {
  const { phone, service } = await startJourney();
  const [imei] = service.world.accounts['paul.lind']!.vehicles;
  // It has just set off.
  service.world.vehicles[imei!]!.motion = { seed: 4, live: Math.floor(Date.now() / 1000) };
  await phone.open();
  await phone.signIn('paul.lind');
  await phone.sees('Blue hatchback');
  const read = (id: string) => phone.page.locator(`#mainMenuPage #${id}`).innerText();
  await expect.poll(() => read('addressLabel')).toMatch(/^\D+, \d+, Hamburg$/);
  const before = await read('lastPosPointTimeLabel');
  const readLater = async () => {
    await phone.wait(POLL);
    return read('lastPosPointTimeLabel');
  };
  await expect.poll(readLater, { interval: 1000 }).not.toBe(before);
});
