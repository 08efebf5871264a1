import { test } from 'vitest';
import { APP_KEY } from '../service/Context';
import { DEMO_PASSWORD } from '../service/world/accounts';
import type { Phone } from './Phone';
import { startJourney } from './startJourney';

/** What stands between the sign-in and the main menu. `signIn.test.ts` and `restorePassword.test.ts` meet the others. */

const SESSION_CHECK = 30;

/** Begins anew, as somebody who was signed in. */
async function restart(phone: Phone): Promise<void> {
  await phone.close();
  await phone.open();
  await phone.sees('Enter PIN');
  await phone.enterPin();
}

async function accept(phone: Phone): Promise<void> {
  await phone.sees('App policy');
  await phone.check('Positions and trips');
  await phone.check('Service messages');
  await phone.tap('SUBMIT');
}

test('policies stand behind the PIN until they are accepted, and once more when there are new ones', async () => {
  const { phone, service } = await startJourney();
  await phone.open();
  await phone.signIn('vera.sand');
  await phone.sees('App policy');
  await restart(phone);
  await phone.sees('App policy');
  service.world.sessions = {};
  await phone.wait(SESSION_CHECK);
  await phone.answer('Error of reconnection to the server.');
  await accept(phone);
  await phone.sees('City car', 'Options');
  await restart(phone);
  await phone.sees('City car', 'Options');

  const [imei] = service.world.accounts['vera.sand']!.vehicles;
  service.world.vehicles[imei!]!.policyAccepted = false;
  await restart(phone);
  await accept(phone);
  await phone.sees('City car', 'Options');
});

test('who has no vehicle reads so, and finds the main menu as soon as he has one', async () => {
  const { phone, service } = await startJourney();
  const { accounts } = service.world;
  await phone.open();
  await phone.signIn('lars.holm');
  await phone.sees('There are no trackers in your account.', 'Log out');
  await restart(phone);
  await phone.sees('There are no trackers in your account.');
  accounts['lars.holm']!.vehicles = accounts['nina.vogt']!.vehicles;
  await restart(phone);
  await phone.sees('Camper', 'Options');
});

test('a vehicle that waits for its activation keeps nobody from the others, nor after a restart', async () => {
  const { phone } = await startJourney();
  await phone.open();
  await phone.signIn('ida.falk');
  await phone.tap('New camper');
  await phone.sees('Activation command');
  await phone.tap('Log out');
  await phone.answer('Are you sure', 'No');
  await restart(phone);
  await phone.tap('Red coupé');
  await phone.sees('Red coupé', 'Options');
  await restart(phone);
  await phone.sees('Red coupé', 'Options');
});

test('who comes with a session that another application hands over has a PIN of his own', async () => {
  const { phone, service } = await startJourney();
  await phone.open();
  await phone.signIn('vera.sand');
  await phone.sees('App policy');
  await phone.close();

  const login = 'paul.lind';
  const fields = { applicationkey: APP_KEY, version: '1', login, password: DEMO_PASSWORD, o: 'json' };
  const page = `${service.url}accounts/south/v1_5/sf/Login.aspx`;
  const { sessionid } = await (await fetch(`${page}?${new URLSearchParams(fields)}`)).json();
  const address = `${service.url}?${new URLSearchParams({ login, sessionid })}`;
  const [imei] = service.world.accounts[login]!.vehicles;
  service.world.vehicles[imei!]!.isActivated = false;
  service.faults.next('AccountInfoV2.aspx', 'cut');
  await phone.open(address);
  await phone.answer('Connection error', 'Try again');
  await phone.sees('Set PIN');
  await phone.enterPin('1357');
  await phone.tap('OK!');
  // He is signed in anew for that, without a password.
  await phone.tap('Unit Activation');
  await phone.answer('Sending command: Unit Activation', 'Yes');
  await phone.wait(5);
  await phone.answer('Tracker has been activated successfully!');
  await phone.sees('Blue hatchback', 'Options');
  await phone.close();

  await phone.open(address);
  await phone.sees('Enter PIN');
  await phone.enterPin('1357');
  await phone.sees('Blue hatchback', 'Options');

  await restart(phone);
  await phone.sees('App policy');
});

test('a service that is down lets in nobody, and everybody as soon as it is back', async () => {
  const { phone, service } = await startJourney();
  const breakDown = () => {
    for (const path of ['Login.aspx', 'selector/xml']) service.faults.every(path, { status: 503 });
  };
  breakDown();
  await phone.open();
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', DEMO_PASSWORD);
  await phone.tap('Sign In');
  await phone.answer('Connection error. Check the network settings.');
  service.faults.clear();
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
  await phone.enterPin();
  await phone.tap('OK!');
  await phone.sees('Blue hatchback', 'Options');
});
