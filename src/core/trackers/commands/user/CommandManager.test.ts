import { beforeEach, expect, test } from 'vitest';
import { commands as service } from 'vitest/browser';
import { Consts } from '#core/consts/Consts';
import '#core/resources/imageTable';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { Command } from './Command';
import { CommandManager } from './CommandManager';

let account: Account;
let manager: CommandManager;
let imei: string;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  manager = new CommandManager();
  manager.setParams(account);
  imei = account.trackerManager.getTrackers().toArray()[0].getImei();
});

const read = (of = imei) => manager.getCollection().getItem(of)?.toArray() ?? [];

const answerNext = (list: string) =>
  service.breakNext(account.service, 'CommandsGet.aspx', {
    body: `<root><commands>${list}</commands></root>`,
  });

const isLoaded = (of?: string) => manager.checkLoaded(of).state() === 'resolved';

test("a tracker's commands come in the server's order, with their pictures and parameters", async () => {
  const parameters = ['delay', 'count'].map(
    (name) => `<parameter><name>${name}</name><type>INT</type></parameter>`,
  );
  await answerNext(
    `<command><id>7</id><codename>SirenOnRequest</codename><priority>9</priority></command>
     <command><id>2</id><codename>constructor</codename><parameters>${parameters.join('')}</parameters></command>`,
  );
  await manager.loadByImei(imei);
  const [siren, other] = read();
  expect(read().map((command) => [command.getId(), command.getPriority()])).toEqual([
    ['7', 0],
    ['2', 1],
  ]);
  expect([siren, other].map((command) => command.getIcons()?.faIcon?.style)).toEqual(['sirenOn', 'gear']);
  expect(other.getParams().map((param) => param.getId())).toEqual(['delay', 'count']);
  expect([isLoaded(imei), isLoaded()]).toEqual([true, false]);

  const copy = (other as Command).clone();
  copy.setImei('35');
  expect([`${copy}`, copy.getParams() === other.getParams(), other.getImei()]).toEqual([
    'constructor',
    true,
    imei,
  ]);
});

test('what is still listed keeps its record, and a reply without a list takes nothing away', async () => {
  await manager.loadByImei(imei);
  const [first] = read();
  await answerNext(`<command><id>${first.getId()}</id><name>New name</name></command>`);
  await manager.loadByImei(imei);
  expect([read()[0] === first, read().length, first.getName()]).toEqual([true, 1, 'New name']);
  await answerNext('');
  await manager.loadByImei(imei);
  expect(read()).toEqual([first]);
});

test.each([
  ['in one request', () => manager.load()],
  ['one after the other', () => manager.loadPerTrackerCommands()],
])('the commands of all trackers are loaded %s, also after a failure', async (_, load) => {
  await service.breakNext(account.service, 'CommandsGet.aspx', { status: 500 });
  await readFailure(manager.load());
  load();
  await manager.checkLoaded();
  const imeis = account.trackerManager.getTrackers().toArray();
  expect(imeis.map((tracker) => read(tracker.getImei()).length > 5)).toEqual([true, true, true]);
});

test('a command reaches its vehicle, and who sent it learns of a refusal', async () => {
  await manager.loadByImei(imei);
  const block = read().find((command) => command.getCodeName() === 'EngineBlockRequest')!;
  await block.send();
  expect((await service.readWorld(account.service)).vehicles[imei].engineBlocked).toBe(true);
  await service.breakNext(account.service, 'CommandSend.aspx', {
    body: '<root><errorcode>7</errorcode></root>',
  });
  expect(await readFailure(block.send())).toEqual(['error', 7, undefined]);
});

test('a deployment without commands asks for none', async () => {
  Consts.configure({ COMMANDS_ENABLED: false });
  await manager.loadByImei(imei);
  await manager.load();
  Consts.configure({ COMMANDS_ENABLED: true });
  expect([read(), isLoaded(imei), isLoaded()]).toEqual([[], true, true]);
  expect(await service.readRequests(account.service, 'CommandsGet.aspx')).toEqual([]);
});
