import type { Route } from 'playwright';
import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

test('without its settings the application says what is missing', async () => {
  const { phone, service } = await startJourney();
  service.faults.next('settings.json', { status: 404 });
  await phone.open();
  await phone.answer("The settings of this application can't be read. (settings.json: 404)", 'Try again');
  await phone.sees('Login:');
});

test.each([
  ['the application itself', /\/index-.*\.js/],
  ['what gives it its looks', /\/index-.*\.css/],
])('when %s is lost on the way it can be asked for again', async (_, part) => {
  const { phone } = await startJourney();
  await phone.context.route(part, (route) => route.abort(), { times: 1 });
  await phone.open();
  const retry = phone.page.locator('#splash a');
  await retry.evaluate((link) => link.getAnimations()[0].finish());
  await retry.tap();
  await phone.sees('Login:');
  const button = phone.page.getByRole('button', { name: 'Sign In' });
  expect((await button.boundingBox())?.height).toBeGreaterThan(40);
  expect(await retry.isVisible()).toBe(false);
});

test('what gives it its looks may come after the application itself, as in Safari', async () => {
  const { phone, service } = await startJourney();
  await phone.context.route(service.url, async (route) => {
    const page = await (await route.fetch()).text();
    // Not fetched before somebody enables it
    const body = page.replace('<link rel="stylesheet"', '<link rel="stylesheet" disabled');
    await route.fulfill({ contentType: 'text/html', body });
  });
  await phone.open();
  await phone.page.locator('link[disabled]').evaluate((link: HTMLLinkElement) => {
    link.disabled = false;
  });
  await phone.sees('Login:');
});

test('a browser that is too old to read the application says so', async () => {
  const { phone } = await startJourney();
  await phone.context.route(/\/index-.*\.js/, (route) => route.abort(), { times: 1 });
  await phone.open();
  const message = "SyntaxError: Unexpected token '{'";
  await phone.page.evaluate((message) => dispatchEvent(new ErrorEvent('error', { message })), message);
  await phone.sees(/^This browser is too old/);
});

test.each([
  ['has no connection', (route: Route) => route.abort()],
  ['comes while the server is being looked after', (route: Route) => route.fulfill({ status: 503 })],
])('who %s is told so in his language', async (_, handle) => {
  const { phone } = await startJourney();
  await phone.context.addInitScript(() => Object.defineProperty(navigator, 'language', { value: 'de-AT' }));
  await phone.context.route(/settings\.json/, handle, { times: 1 });
  await phone.open();
  await phone.answer('Keine Verbindung', 'Erneut versuchen');
  await phone.sees('Benutzername:');
});

test('who gets neither the settings nor his language is told so in English, and can try again', async () => {
  const { phone } = await startJourney();
  const lost = /settings\.json|strings-/;
  await phone.context.route(lost, (route) => route.abort());
  await phone.open();
  await phone.page.getByText('Connection error').waitFor();
  await phone.context.unroute(lost);
  await phone.answer('Connection error', 'Try again');
  await phone.sees('Login:');
});
