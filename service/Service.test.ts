import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { APP_KEY } from './Context';
import { type Service, startService } from './Service';
import { DEMO_PASSWORD } from './world/accounts';
import { findTexts } from './xml';

const SF = 'accounts/north/v1_5/sf';
const KEY = `applicationkey=${APP_KEY}`;
const letters: string[] = [];
let folder = '';
let service: Service;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'service-'));
  await mkdir(join(folder, 'client'));
  await writeFile(join(folder, 'client/index.html'), 'the client');
  await writeFile(join(folder, 'secret.txt'), 'secret');
  service = await startService({ folder: join(folder, 'client'), deliver: (_, text) => letters.push(text) });
});
afterAll(async () => {
  await service.stop();
  await rm(folder, { recursive: true });
});

async function ask(path: string, method = 'GET'): Promise<{ status: number; text: string }> {
  const reply = await fetch(service.url + path, { method });
  return { status: reply.status, text: await reply.text() };
}

async function read(path: string, element: string): Promise<string | undefined> {
  const { text } = await ask(path);
  return new RegExp(`<${element}>(.*?)</${element}>`).exec(text)?.[1];
}

const signIn = (login: string, password = DEMO_PASSWORD): string =>
  `v1_5/sf/Login.aspx?${KEY}&version=2.8.6&login=${login}&password=${password}`;

test('the client comes under the policy that README.md has others send', async () => {
  const { headers } = await fetch(service.url);
  const policy = `Content-Security-Policy: ${headers.get('content-security-policy')}\n`;
  expect(await readFile('README.md', 'utf8')).toContain(policy);
});

test('a client finds the account server, signs in, reads the account and signs out', async () => {
  const server = await read(
    `selector/xml?login=anna.berg&tz=1&appkey=${APP_KEY}&lang=en&prefix=en`,
    'primary',
  );
  expect(server).toBe(`${service.url}accounts/north/`);

  const session = await read(`accounts/north/${signIn('Anna.Berg')}`, 'sessionid');
  const { text } = await ask(`${SF}/AccountInfoV2.aspx?sessionid=${session}&${KEY}&o=json`);
  const { user, trackers } = JSON.parse(text);
  expect(user.login).toBe('anna.berg');
  expect(trackers.map(({ name }: { name: string }) => name)).toEqual([
    'Silver estate',
    'Delivery van 2',
    'Motorbike',
  ]);

  expect(await read(`${SF}/logout.aspx?sessionid=${session}`, 'errorcode')).toBe('0');
  expect(await read(`${SF}/checksession.aspx?sessionid=${session}`, 'errorcode')).toBe('100201');
});

test('a forgotten password is replaced with the key from the e-mail', async () => {
  const contact = 'email=nina.vogt@example.com';
  await ask(`${SF}/RestorePasswordRequest.aspx?${KEY}&${contact}`);
  const key = /\d{6}/.exec(letters.at(-1) ?? '')?.[0];
  const session = await read(
    `${SF}/RestorePasswordCheckKey.aspx?validationkey=${key}&${contact}`,
    'sessionid',
  );
  const { id } = service.world.accounts['nina.vogt']!;
  await ask(`${SF}/AccountUpdate.aspx?accountid=${id}&userpassword=New-harbour&sessionid=${session}`);
  expect(await read(`accounts/north/${signIn('nina.vogt', 'New-harbour')}`, 'needpasswordchange')).toBe(
    'false',
  );
});

test.each([
  ['a wrong password', `accounts/north/${signIn('anna.berg', 'lighthouse7')}`, '100101'],
  ['the account of another server', `accounts/south/${signIn('anna.berg')}`, '100101'],
  ['a dead session', `${SF}/checksession.aspx?sessionid=constructor`, '100201'],
  ['an unknown e-mail', `${SF}/RestorePasswordRequest.aspx?${KEY}&email=nobody@example.com`, '500211'],
])('%s is refused with its code', async (_, path, code) => {
  expect(await read(path, 'errorcode')).toBe(code);
});

test('a transaction is known by its method, and its parameters are fields', async () => {
  const parameters = '<p><rid>7</rid><tracker><imei>1</imei><imei>2</imei></tracker></p>';
  const body = `<r><sessionid>S</sessionid><t><m><n>gr_get_file</n>${parameters}</m></t></r>`;
  await fetch(`${service.url}data/v1_5/tavro_gr/?o=json`, { method: 'POST', body });
  const { path, fields, xml } = service.requests.at(-1)!;
  expect(path).toBe('data/v1_5/tavro_gr/gr_get_file');
  expect(fields).toEqual({ o: 'json', sessionid: 'S', rid: '7' });
  expect(findTexts(xml, 'tracker/imei')).toEqual(['1', '2']);
});

test.each([
  ['a missing field', 'GET', `${SF}/checksession.aspx`, 400],
  ['an unknown form of the reply', 'GET', `${SF}/checksession.aspx?sessionid=1&o=text`, 400],
  ['a wrong method', 'POST', `${SF}/checksession.aspx?sessionid=1`, 400],
  ['an unknown page', 'GET', `${SF}/Nothing.aspx`, 400],
  ['an unknown file', 'GET', 'nothing.js', 404],
])('%s is answered with %s %s: %i', async (_, method, path, status) => {
  expect((await ask(path, method)).status).toBe(status);
});

test.each(['..%2fsecret.txt', '%2e%2e%5csecret.txt', 'x%2f..%2f..%2fsecret.txt'])(
  'only files of the client are handed out, not %s',
  async (path) => {
    expect((await ask('')).text).toBe('the client');
    expect((await ask(path)).status).toBe(404);
  },
);
