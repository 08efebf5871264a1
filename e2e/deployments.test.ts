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

const findAsset = (site: string, name: RegExp): string =>
  readdirSync(join(site, 'assets')).find((file) => name.test(file))!;

/** As another build leaves it: all parts have other names. */
function deployAnew(site: string): void {
  const rename = (text: string) => text.replace(/-(?=[\w-]{8}\.(js|css|woff2)\b)/g, '-2');
  for (const name of [
    'index.html',
    ...readdirSync(join(site, 'assets')).map((name) => join('assets', name)),
  ]) {
    const path = join(site, name);
    if (!name.endsWith('.woff2')) writeFileSync(path, rename(readFileSync(path, 'utf8')));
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

test('who asks again for a part that was gone gets the new version as soon as it is there', async () => {
  const site = deploy();
  const { phone } = await startJourney(site);
  await phone.open();
  await phone.signIn('paul.lind');
  const map = join(site, 'assets', findAsset(site, /^LeafletMap-.*js/));
  renameSync(map, `${map}.old`);
  await phone.tap('Map');
  await phone.sees('Enter PIN');
  await phone.enterPin();
  await phone.tap('Map');
  await phone.sees('Connection error. Check the network settings.');
  renameSync(`${map}.old`, map);
  deployAnew(site);
  await phone.tap('Try again');
  await phone.sees('Enter PIN');
});

test('who asks for his map while the server is being looked after stays where he is', async () => {
  const { phone, service } = await startJourney();
  await phone.open();
  await phone.signIn('paul.lind');
  await phone.sees('Messages');
  for (const ending of ['.js', '.css']) service.faults.every(ending, { status: 503 });
  await phone.tap('Map');
  await phone.sees('Connection error. Check the network settings.');
  service.faults.clear();
  await phone.tap('Try again');
  await phone.page.getByTitle('Blue hatchback').waitFor();
});

test('half a script does not stay in the browser', async () => {
  const { phone, service } = await startJourney();
  service.faults.next(findAsset(inject('client'), /^index-.*js/), { body: 'import {' });
  // One whose clock runs
  phone.page = await phone.context.browser()!.newPage();
  await phone.page.goto(service.url);
  await phone.sees('Login:');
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

test('with the settings that README.md calls enough a user reads where his vehicle is', async () => {
  const { phone, service } = await startJourney();
  const settings = await (await fetch(`${service.url}settings.json`)).json();
  const [, enough] = /```json\n(.*?)```/s.exec(readFileSync('README.md', 'utf8'))!;
  const json = JSON.parse(enough, (name, value) => settings[name] ?? value);
  await phone.context.route('**/settings.json', (route) => route.fulfill({ json }));
  await phone.open();
  await phone.signIn('paul.lind');
  await phone.sees(/, Hamburg$/);
});
