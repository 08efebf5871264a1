import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

const LATER = /\/later-.*\.js/;
const SESSION_CHECK = 30;

test('pages that fail to come can be asked for again', async () => {
  const { phone } = await startJourney();
  await phone.context.route(LATER, (route) => route.abort());
  await phone.open();
  await phone.type('Login:', 'anna.berg');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.sees('Connection error. Check the network settings.');
  await phone.context.unroute(LATER);
  const reloaded = phone.page.waitForEvent('load');
  await phone.answer('Connection error. Check the network settings.', 'Try again');
  await reloaded;
  await phone.type('Login:', 'anna.berg');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
});

test('a session that is lost while pages are still to come leads to no page without a PIN', async () => {
  const { phone, service } = await startJourney();
  let release = () => undefined as unknown;
  await phone.context.route(LATER, (route) => {
    release = () => route.continue();
  });
  await phone.open();
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await expect.poll(() => Object.keys(service.world.sessions)).toHaveLength(1);
  service.world.sessions = {};
  await phone.wait(SESSION_CHECK / 2);
  await phone.wait(SESSION_CHECK / 2 - 2);
  release();
  await phone.sees('Set PIN');
});
