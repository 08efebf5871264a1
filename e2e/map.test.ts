import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test('the map lets go of the vehicle when it is dragged away, and shows where something happened', async () => {
  const { phone } = await startJourney();
  await phone.open();
  await phone.signIn('anna.berg');
  await phone.tap('Silver estate');
  await phone.tap('Map');
  const { page } = phone;
  await page.getByTitle('Silver estate').waitFor();
  await phone.sees(/^\D+, \d+, Hamburg$/);

  const touches = await phone.context.newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    touches.send('Input.dispatchTouchEvent', { type, touchPoints });
  const isFollowed = page.getByRole('button', { name: 'Vehicle position', pressed: true });
  await isFollowed.waitFor();
  for (const _ of [1, 2]) {
    await touch('touchStart', { x: 200, y: 250 });
    for (let y = 300; y <= 600; y += 50) await touch('touchMove', { x: 200, y });
    await touch('touchEnd');
    await phone.wait(1);
  }
  await expect.poll(() => isFollowed.count()).toBe(0);

  await phone.tap('Menu');
  await phone.tap('History');
  await phone.sees('Events during last 24hrs');
  await phone.touch(page.getByRole('button', { name: /^Ignition off/ }).first());
  await phone.sees(/^Ignition off\. .*Address: .+, Hamburg$/);
  await phone.tap('Back');
  await phone.sees('Events during last 24hrs');
});
