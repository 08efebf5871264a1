import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test("yesterday's route stands on the map, and a vehicle that is found there is the selected one", async () => {
  const { phone } = await startJourney();
  await phone.open();
  await phone.signIn('anna.berg');
  await phone.tap('Silver estate');
  await phone.tap('Map');
  await phone.tap('Route menu');
  await phone.tap('Route history');
  await phone.sees('Choose date');

  const { page } = phone;
  await phone.touch(page.getByRole('option').nth(1));
  await phone.touch(page.getByRole('option', { name: '12:00' }));
  await phone.sees(/ 12:00 - 14:00$/);
  await phone.tap('Next');
  const isRouteShown = () => page.getByTitle('Parking').first().isVisible();
  await expect.poll(() => phone.wait(1).then(isRouteShown)).toBe(true);
  await page.getByText('This route').waitFor();
  await page.getByText(/^[\d.]+ km$/).waitFor();
  await phone.tap('Delete route');
  await page.getByText('This route').waitFor({ state: 'hidden' });

  await phone.tap('Search');
  await page.getByRole('combobox').fill('delivery');
  await phone.touch(page.getByRole('option', { name: 'Delivery van 2' }));
  await page.getByTitle('Delivery van 2').waitFor();
});
