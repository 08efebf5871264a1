import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

const PIN = '2468';

test('two tabs have one PIN and one user', async () => {
  const { phone } = await startJourney();
  await phone.open();
  const first = phone.page;
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
  await phone.enterPin(PIN);
  await phone.tap('OK!');
  await phone.sees('Blue hatchback');

  await phone.open();
  await phone.sees('Enter PIN');
  await phone.tap('Exit');
  await phone.answer('Are you sure you want to change the user', 'Yes');
  await phone.sees('Login:');
  phone.page = first;
  await phone.sees('Login:');
  expect(await first.getByRole('textbox', { name: 'Password:' }).inputValue()).toBe('');
});
