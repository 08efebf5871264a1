import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test('two tabs have one PIN and one user', async () => {
  const { phone } = await startJourney();
  await phone.open();
  const first = phone.page;
  await phone.signIn('paul.lind');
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
