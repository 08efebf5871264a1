import { expect, test } from 'vitest';
import { type Journey, startJourney } from './startJourney';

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

test('no script is fetched ahead: Safari would never ask again for one that was lost', async () => {
  const { phone } = await startJourney();
  await phone.open();
  await phone.signIn('paul.lind');
  await phone.tap('Map');
  await phone.page.getByTitle('Blue hatchback').waitFor();
  expect(await phone.page.locator('link[rel=modulepreload]').count()).toBe(0);
});

/** Signs in while the pages behind the entrance are still on their way; they come when the answer is called. */
async function signInAhead({ phone }: Journey): Promise<() => void> {
  let release = () => undefined as unknown;
  await phone.context.route(LATER, (route) => {
    release = () => route.continue();
  });
  await phone.open();
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', 'Lighthouse7');
  const isLoaded = phone.page.waitForEvent('requestfinished', (request) =>
    request.url().includes('AccountInfoV2.aspx'),
  );
  await phone.tap('Sign In');
  await isLoaded;
  return () => void release();
}

test('pages that take a minute to come are waited for, when the PIN is set', async () => {
  const journey = await startJourney();
  const { phone } = journey;
  const release = await signInAhead(journey);
  await phone.sees('Set PIN');
  await phone.enterPin('2468');
  await phone.tap('OK!');
  await phone.wait(60);
  await phone.sees('Set PIN');
  release();
  await phone.sees('Blue hatchback');
});

test('a session that is lost while pages are still to come leads to no page without a PIN', async () => {
  const journey = await startJourney();
  const release = await signInAhead(journey);
  journey.service.world.sessions = {};
  await journey.phone.wait(SESSION_CHECK / 2);
  await journey.phone.wait(SESSION_CHECK / 2 - 2);
  release();
  await journey.phone.sees('Set PIN');
});

test('what draws the map comes with a fresh start where the browser does not ask for it again', async () => {
  const { phone } = await startJourney();
  // As Firefox does with a module that was lost on the way
  await phone.context.route(/\/LeafletMap-.*\.js/, (route) =>
    route.request().resourceType() === 'script' ? route.abort() : route.continue(),
  );
  await phone.open();
  await phone.type('Login:', 'paul.lind');
  await phone.type('Password:', 'Lighthouse7');
  await phone.tap('Sign In');
  await phone.enterPin('2468');
  await phone.tap('OK!');
  await phone.tap('Map');
  await phone.sees('Connection error. Check the network settings.');
  await phone.tap('Try again');
  await phone.sees('Enter PIN');
});
