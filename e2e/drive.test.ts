import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

/** Seconds until the application asks where the vehicle is now, and until it has parked and set off again at the latest. */
const POLL = 20;
const PARKED = 40;

test('whoever looks at the main menu sees his vehicle drive', async () => {
  const { phone } = await startJourney();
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
  await expect.poll(readLater, { timeout: PARKED * 1000, interval: 1000 }).not.toBe(before);
});
