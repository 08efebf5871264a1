import { beforeAll, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { startOwnService } from '#core/net/service.fixture';
import { putApp } from './putApp.fixture';
import { User } from './User';

let service: string;
const user = new User();

beforeAll(async () => {
  service = await startOwnService();
  putApp({ getUser: () => user });
  await user.authorize({ login: 'anna.berg', pass: 'Lighthouse7' });
  await user.load();
});

test('edits are the user’s once the server has accepted them', async () => {
  const editor = user.createEditor();
  editor.setLogin('anna.lund');
  editor.setLastName('Lund');
  editor.setMobilePhone('1713920099');
  editor.setHomePhone('1');
  editor.setPass('');
  expect(user.getLastName()).toBe('Berg');
  const saved = editor.save();
  editor.setLastName('Holm');
  await saved;
  expect([user.getLogin(), user.getLastName(), user.getMobilePhone(), user.getHomePhone()]).toEqual([
    'anna.lund',
    'Lund',
    '1713920099',
    '',
  ]);
  const [{ fields }] = await commands.readRequests(service, 'UserUpdate.aspx');
  expect(fields).toMatchObject({ firstname: 'Anna', company: '', email: 'anna.berg@example.com' });
  expect(fields).not.toHaveProperty('password');
});

test('what the server refuses changes nothing, and a new password is only sent', async () => {
  const editor = user.createEditor();
  editor.setLastName('Berg');
  editor.setPass('short');
  const refused = new Promise((resolve) => editor.commit().fail((_, kind, code) => resolve([kind, code])));
  expect(await refused).toEqual(['error', 100302]);
  expect(user.getLastName()).toBe('Lund');
  editor.setPass('Lighthouse8');
  await editor.commit();
  expect([user.getLastName(), user.getPass()]).toEqual(['Berg', 'Lighthouse7']);
});
