import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test('a person sees how he has driven, looks at a trip, names it and changes its type', async () => {
  const { phone } = await startJourney();
  await phone.open();
  await phone.signIn('ida.falk');
  await phone.tap('Red coupé');
  await phone.tap('Score');
  await phone.sees('Score of driving', 'Distance', 'Trips');

  const trip = phone.page.locator('#tripScoringPage #trip').first();
  const isBusiness = () => trip.getByText('Business trip').isVisible();
  const address = await trip.locator('#addressLabel').innerText();
  const wasBusiness = await isBusiness();
  await phone.touch(trip);
  await phone.tap('Trips details');
  await phone.sees('Trips details', 'Max speed', address);
  await phone.tap('Edit');
  await phone.type('Trip name:', 'To the fair');
  await phone.check('Set as a business trip');
  await phone.tap('Save');
  await expect.poll(() => phone.wait(4).then(() => phone.page.getByRole('alertdialog').count())).toBe(1);
  await phone.answer('Editing completed successfully');
  await phone.sees('Trips details', 'To the fair');
  await phone.tap('Back');
  await phone.sees('Score of driving', 'To the fair');
  expect(await isBusiness()).toBe(!wasBusiness);
});
