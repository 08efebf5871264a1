import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

const PHOTO = 'public/res/images/photo1.jpg';

test('a driver carries out the review that his vehicle needs', async () => {
  const { phone, service } = await startJourney();
  const takePhoto = async () => {
    const chooser = phone.page.waitForEvent('filechooser');
    await phone.tap('Take a photo');
    await (await chooser).setFiles(PHOTO);
    await phone.sees('Remove this photo');
  };
  const review = service.world.reviews.find(({ end }) => !end)!;

  await phone.open();
  await phone.signIn('anna.berg');
  await phone.tap('Silver estate');

  await phone.tap('Records');
  await phone.sees('needed');
  await phone.touch(phone.page.getByRole('button', { name: 'Vehicle reviews' }));
  await phone.touch(phone.page.getByRole('button', { name: /Silver estate .* open/ }));
  await phone.sees('Please look at your vehicle');
  await phone.tap('Begin');

  await phone.tap('On board');
  await phone.sees('First-aid kit');
  await phone.turn('Warning triangle');
  await phone.turn('First-aid kit Look at its date');
  await phone.tap('Send the answers');
  await phone.sees('Damage');
  expect(review.checks[1]!.items.map(({ isFine }) => isFine)).toEqual([true, true, false]);

  // The group stays open from photo to photo.
  await phone.tap('The vehicle from outside');
  for (const name of ['Front', 'Rear', 'Left side', 'Right side']) {
    await phone.tap(name);
    await phone.sees('There is no photo yet.');
    await takePhoto();
    await phone.tap('Send');
    await phone.sees('Damage');
  }
  await phone.tap('Dashboard');
  await phone.tap('Odometer');
  await takePhoto();
  await phone.tap('Send');

  await phone.tap('Add photos');
  await takePhoto();
  await takePhoto();
  await phone.tap('Send');
  await phone.answer('The photos have been sent.');
  await phone.sees('Check lists');
  expect(review.damages).toBe(2);

  await phone.tap('Complete the review');
  await phone.answer('Complete this review?', 'Yes');
  await phone.sees('Vehicle reviews');
  await expect.poll(() => review.end).toBeGreaterThan(0);
  await phone.tap('Back');
  await phone.sees('Records');
  await expect.poll(() => phone.page.getByText('needed').isVisible()).toBe(false);
  await phone.page.goBack();
  await phone.wait(1);
  await phone.sees('Options');
});
