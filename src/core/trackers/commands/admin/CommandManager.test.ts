import { beforeEach, expect, test } from 'vitest';
import { commands as service } from 'vitest/browser';
import '#core/resources/imageTable';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import { CommandManager } from './CommandManager';
import { CommandParam } from './CommandParam';

let account: Account;
let manager: CommandManager;
let imei: string;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  manager = new CommandManager();
  manager.setParams(account);
  imei = account.trackerManager.getTrackers().toArray()[0]!.getImei();
});

const read = (of = imei) => manager.getCollection().getItem(of)!.toArray();

const answerNext = (commands: string) =>
  service.breakNext(account.service, 'adminCommands.aspx', {
    body: `<root><commands>${commands}</commands></root>`,
  });

test('a command with values reaches the vehicle', async () => {
  await manager.load();
  const [restart, interval] = read();
  expect([restart!.isValid(), interval!.isValid(), interval!.getPriority()]).toEqual([true, false, 1]);
  const [seconds, profile] = interval!.getParams();
  expect([seconds!.getName(), seconds!.getDefaultValue(), seconds!.getRegexpHint()]).toEqual([
    'Seconds',
    '30',
    '1 to 9999',
  ]);
  profile!.setValue('night');
  seconds!.setValue('soon');
  expect(interval!.isValid()).toBe(false);
  await readFailure(interval!.send());
  seconds!.setValue(60);
  expect(interval!.isValid()).toBe(true);
  await interval!.send();
  const { vehicles } = await service.readWorld(account.service);
  expect(JSON.stringify(vehicles[imei])).toContain('SetPositionInterval');
});

test('a value is valid when it matches the pattern, or without one has up to 32 letters and digits', () => {
  const isValid = (regexp: string | undefined, value: string) => {
    const param = new CommandParam();
    param.loadFromData({ name: 'x', regexp });
    param.setValue(value);
    return param.isValid();
  };
  expect([isValid(undefined, 'a'.repeat(32)), isValid('', 'a'.repeat(33))]).toEqual([true, false]);
  expect([isValid(undefined, 'a-b'), isValid('\\d', 'room 7'), isValid('[', '[')]).toEqual([
    false,
    true,
    false,
  ]);
});

test('no parameter takes the place of the vehicle, the session or the command', async () => {
  const parameters = ['imei', 'sessionid', 'commandid'].map(
    (name) => `<parameter><name>${name}</name></parameter>`,
  );
  await answerNext(`<command><id>2101</id><parameters>${parameters.join('')}</parameters></command>`);
  await manager.loadByImei(imei);
  const [command] = read();
  for (const param of command!.getParams()) param.setValue('other');
  await command!.send();
  const [{ fields }] = await service.readRequests(account.service, 'AdminCommandSend.aspx');
  expect(fields).toMatchObject({ imei, sessionid: account.user.getSessionId(), commandid: '2101' });
});

test('each load makes new records, also of a list that has become empty', async () => {
  await manager.loadByImei(imei);
  const [first] = read();
  await manager.loadByImei(imei);
  expect(read()[0]).not.toBe(first);
  await answerNext('');
  await manager.loadByImei(imei);
  expect(read()).toEqual([]);
});
