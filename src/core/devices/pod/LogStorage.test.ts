import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { startOwnService } from '#core/net/service.fixture';
import { FileStorage } from '#core/storages/FileStorage';
import { putApp } from '#core/user/putApp.fixture';
import { hurryUntil } from '#platform/answers.fixture';
import { FileErrorCode } from '#platform/files';
import type { ICommand } from './ICommand';
import type { SendOverHttpFunc } from './ILogStorage';
import { LogStorage } from './LogStorage';

const files = new FileStorage();
let service: string;
let count = 0;
let path: string;

beforeAll(async () => {
  service = await startOwnService();
  putApp();
});
beforeEach(async () => {
  // A storage keeps its files until its page goes.
  path = `logs${count++}/`;
  await files.createDirectory(path);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
});
afterEach(async () => {
  vi.useRealTimers();
  // A storage may still be deleting a file that has left.
  await vi.waitFor(() => files.deleteDirectory(path, true));
});

async function open(sendOverHttpFunc?: SendOverHttpFunc): Promise<LogStorage> {
  const storage = new LogStorage({ path, sendOverHttpFunc });
  await storage.checkCreated();
  return storage;
}

const read = async () => {
  const entries = await files.readDirectoryEntries(path);
  const names = entries.map(({ name }) => name).sort();
  return Promise.all(names.map((name) => files.readTextFromFile(path + name)));
};

/** A server that writes down what it gets. */
function createServer() {
  const taken: string[] = [];
  const send: SendOverHttpFunc = (text) => {
    taken.push(text);
    return resolved();
  };
  return { taken, send };
}

test('frames of a tracker reach the service, and their file goes', async () => {
  const storage = new LogStorage({ path, autoSend: true });
  const frame = { getEscapedPacketHexString: () => '105501' } as ICommand;
  vi.setSystemTime(1_500);
  await storage.savePacket(frame, null);
  await storage.savePacket(frame, '350000000000017');
  expect(await read()).toEqual(['null;2;105501\n350000000000017;2;105501\n']);
  expect(storage.getTotalSize()).toBe(39);
  vi.advanceTimersByTime(LogStorage.SEND_TIMEOUT);
  await hurryUntil(() => expect(storage.getState()).toBe('IDLING'));
  const [{ body }] = await commands.readRequests(service, 'vusk_pod/');
  expect(body).toBe('null;2;105501\n350000000000017;2;105501\n');
  expect([storage.getTotalSize(), storage.getLastSendError()]).toEqual([0, null]);
  await hurryUntil(async () => expect(await read()).toEqual(['']));
});

test('files of earlier runs leave one by one, the oldest first; the newest is written on', async () => {
  for (const name of ['data_30.log', 'data_4.log', 'data_200.log', 'notes.txt'])
    await files.saveTextToFile(`${name} `, path + name);
  await files.createDirectory(`${path}data`);
  const { taken, send } = createServer();
  const storage = await open(send);
  expect(storage.getTotalSize()).toBe(36);
  await storage.saveString('more');
  storage.sendOverHttp();
  await hurryUntil(() => expect(taken).toEqual(['data_4.log ', 'data_30.log ', 'data_200.log more']));
});

test('texts keep their order, and what comes while a file is sent waits for the next', async () => {
  const sending = new Deferred<[], RequestFailure>();
  const send = vi.fn<SendOverHttpFunc>(() => sending);
  const storage = await open(send);
  await Promise.all([...'abcdef'].map((letter) => storage.saveString(letter)));
  storage.sendOverHttp();
  await hurryUntil(() => expect(send).toHaveBeenCalled());
  await storage.saveString('g');
  storage.sendOverHttp();
  expect(await read()).toEqual(['abcdef', 'g']);
  expect([storage.getState(), send.mock.calls]).toEqual(['SENDING', [['abcdef']]]);
});

test('a file that was not taken stays first in line', async () => {
  await files.saveTextToFile('1', `${path}data_1.log`);
  await files.saveTextToFile('2', `${path}data_2.log`);
  const answers = [rejected(undefined, 'httpError', 500, 'Broken'), resolved(), resolved()];
  const send = vi.fn<SendOverHttpFunc>(() => answers.shift()!);
  const storage = await open(send);
  storage.sendOverHttp();
  await hurryUntil(() => expect(storage.getLastSendError()).toEqual({ code: 500, message: 'Broken' }));
  expect(storage.getLastSendTime()).toBe(null);
  await hurryUntil(() => expect(send.mock.calls).toEqual([['1'], ['1'], ['2']]));
  expect(storage.getLastSendError()).toBe(null);
});

test('a file that the server refuses holds up no other', async () => {
  await files.saveTextToFile('1', `${path}data_1.log`);
  await files.saveTextToFile('2', `${path}data_2.log`);
  const send = vi.fn<SendOverHttpFunc>((text) =>
    text === '1' ? rejected(undefined, 'httpError', 400, 'Bad Request') : resolved(),
  );
  const storage = await open(send);
  storage.sendOverHttp();
  await hurryUntil(() => expect(send.mock.calls).toEqual([['1'], ['2'], ['1']]));
  expect(storage.getTotalSize()).toBe(1);
});

test('a file that is gone holds up no other', async () => {
  await files.saveTextToFile('1', `${path}data_1.log`);
  await files.saveTextToFile('2', `${path}data_2.log`);
  const { taken, send } = createServer();
  const storage = await open(send);
  await files.deleteFile(`${path}data_1.log`);
  storage.sendOverHttp();
  await hurryUntil(() => expect(taken).toEqual(['2']));
});

test('a full file is sent at once', async () => {
  const { taken, send } = createServer();
  const storage = await open(send);
  storage.setAutoSend(true);
  const text = 'x'.repeat(LogStorage.FREEZE_SIZE + 1);
  await storage.saveString(text);
  vi.advanceTimersByTime(0);
  vi.useRealTimers();
  await vi.waitFor(() => expect(taken).toEqual([text]));
});

test('files that another tab uses are left alone', async () => {
  const { taken, send } = createServer();
  const other = await open(send);
  await other.saveString('theirs');
  const storage = await open(send);
  expect(storage.getTotalSize()).toBe(0);
  await storage.saveString('mine');
  await storage.eraseLogs();
  expect([storage.getTotalSize(), await read()]).toEqual([0, ['theirs']]);
  expect(taken).toEqual([]);
});

test('where a browser denies storage, whoever wants a text kept is told', async () => {
  vi.spyOn(navigator.locks, 'request').mockRejectedValueOnce(new DOMException('', 'SecurityError'));
  const storage = await open();
  const save = Promise.resolve(storage.saveString('lost'));
  await expect(save).rejects.toMatchObject({ code: FileErrorCode.SECURITY });
  await storage.saveString('kept');
  expect(await read()).toEqual(['kept']);
});
