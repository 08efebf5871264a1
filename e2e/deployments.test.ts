import { cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { inject, onTestFinished, test } from 'vitest';
import { startJourney } from './startJourney';

/** Puts the application into a folder of a web server. */
function deploy(): string {
  const site = mkdtempSync(join(tmpdir(), 'site-'));
  onTestFinished(() => rmSync(site, { recursive: true }));
  cpSync(inject('client'), site, { recursive: true });
  return site;
}

/** As another build leaves it: the start page, its script and the one with the map have changed. */
function deployAnew(site: string): void {
  const rename = (text: string) => text.replace(/\b(index|LeafletMap)-(?=[\w-]+\.js)/g, '$1-2');
  const assets = readdirSync(join(site, 'assets')).map((name) => join('assets', name));
  for (const name of ['index.html', ...assets.filter((name) => name.endsWith('.js'))]) {
    const path = join(site, name);
    writeFileSync(path, rename(readFileSync(path, 'utf8')));
    renameSync(path, join(site, rename(name)));
  }
}

test('who has the last version open when a new one comes can open his map', async () => {
  const site = deploy();
  const { phone } = await startJourney(site);
  await phone.open();
  await phone.signIn('anna.berg');
  await phone.tap('Silver estate');
  await phone.sees('Messages');
  deployAnew(site);
  await phone.tap('Map');
  // The new version begins with the PIN.
  await phone.sees('Enter PIN');
  await phone.enterPin();
  await phone.tap('Map');
  await phone.page.getByTitle('Silver estate').waitFor();
});

test('who gets the start page of the last version from his browser gets the new version', async () => {
  const site = deploy();
  const { phone, service } = await startJourney(site);
  const body = readFileSync(join(site, 'index.html'), 'utf8');
  await phone.context.route(service.url, (route) => route.fulfill({ contentType: 'text/html', body }), {
    times: 1,
  });
  deployAnew(site);
  await phone.open();
  await phone.sees('Login:');
});

test('a deployment in another folder of the same host knows nobody who has signed in to the first', async () => {
  const site = deploy();
  const { phone, service } = await startJourney(site);
  const settings = await (await fetch(`${service.url}settings.json`)).text();
  cpSync(inject('client'), join(site, 'other'), { recursive: true });
  writeFileSync(join(site, 'other/settings.json'), settings);
  await phone.open();
  await phone.signIn('anna.berg');
  await phone.sees('Silver estate');
  await phone.page.goto(`${service.url}other/index.html`);
  await phone.sees('Login:');
});
