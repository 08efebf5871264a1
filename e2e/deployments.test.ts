import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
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
