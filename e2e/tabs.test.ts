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

test('who signs out in one tab is signed out in another that could not sign in', async () => {
  const { phone, service } = await startJourney();
  await phone.open();
  const first = phone.page;
  await phone.signIn('paul.lind');
  await phone.sees('Blue hatchback');

  for (const path of ['Login.aspx', 'selector/xml']) service.faults.every(path, { status: 503 });
  await phone.open();
  const second = phone.page;
  await phone.answer('Connection error', 'OK!');
  service.faults.clear();
  phone.page = first;
  await phone.tap('Options');
  await phone.tap('Log out');
  await phone.answer('Are you sure you want to change the user', 'Yes');
  await phone.sees('Login:');
  for (const name of ['Login:', 'Password:'])
    await expect.poll(() => second.getByRole('textbox', { name }).inputValue()).toBe('');
});
