import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

const SESSION_CHECK = 30;

test('from the sign-in page to the main menu, and from one user to the next', async () => {
  const { phone, service } = await startJourney();
  service.faults.next('settings.json', 'cut');
  await phone.open();
  await phone.answer('Connection error. Check the network settings.', 'Try again');
  await phone.type('Login:', 'anna.berg');
  await phone.type('Password:', 'lighthouse7');
  await phone.tap('Sign In');
  await phone.answer('Authorization error');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
  await phone.enterPin();
  await phone.tap('OK!');
  await phone.tap('Delivery van 2');
  await phone.check('Positions and trips');
  await phone.check('Service messages');
  await phone.tap('SUBMIT');
  await phone.sees('Delivery van 2', 'Commands', 'Status', 'Map', 'Messages', 'History', 'Options');
  await phone.tap('Menu');
  await phone.sees('Select tracker');
  await phone.close();

  service.faults.every('Login.aspx', 'cut');
  service.faults.every('selector/xml', 'cut');
  await phone.open();
  await phone.answer('Connection error. Check the network settings.');
  service.faults.clear();
  await phone.tap('Sign In');
  await phone.enterPin('1357');
  await phone.answer('Invalid PIN!');
  await phone.enterPin();
  await phone.sees('Delivery van 2');

  service.world.sessions = {};
  await phone.wait(SESSION_CHECK);
  await phone.answer('Error of reconnection to the server.');
  await expect.poll(() => Object.keys(service.world.sessions)).toHaveLength(1);
  await phone.sees('Delivery van 2');
  await phone.close();

  await phone.open();
  await phone.tap('Exit');
  await phone.answer('Are you sure', 'Yes');
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
  await phone.enterPin('8642');
  await phone.tap('OK!');
  await phone.sees('Blue hatchback', 'Options');
  expect(await phone.page.content()).not.toMatch(/anna\.berg|Delivery van/);
});
