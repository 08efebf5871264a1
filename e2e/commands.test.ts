import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test('a vehicle is activated, takes commands, and tells what came of them', async () => {
  const { phone, service } = await startJourney();
  await phone.open();
  await phone.signIn('ida.falk');

  await phone.tap('New camper');
  await phone.sees('Activation command', 'NOT Activated');
  await phone.tap('Unit Activation');
  await phone.answer('Sending command: Unit Activation', 'Yes');
  await phone.wait(5);
  await phone.answer('Tracker has been activated successfully!');
  await phone.sees('New camper', 'Options');

  await phone.tap('Commands');
  await phone.tap('Block the engine');
  await phone.sees('Nobody can start the engine until you unblock it. An engine that runs is not stopped.');
  await phone.tap('Send');
  await phone.sees('Events during last 24hrs', 'Engine blocked', 'Unit activated');
  const [, imei] = service.world.accounts['ida.falk']!.vehicles;
  expect(service.world.vehicles[imei!]!.engineBlocked).toBe(true);
});
