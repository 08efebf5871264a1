import { beforeEach, expect, test, vi } from 'vitest';
import type { IApplication } from '#core/application/IApplication';
import { Deferred, rejected, resolved } from '#core/base/Deferred';
import { CollectionChange } from '#core/collections/CollectionChange';
import { HttpQueue, type HttpQueueOptions } from '#core/collections/HttpQueue';
import type { IJsonSerializable } from '#core/collections/IJsonSerializable';
import { appDomain } from '#core/system/appDomain';
import { FileStorage } from './FileStorage';
import './FileStorageFactory';

class Item implements IJsonSerializable {
  time = 0;

  loadFromJson({ time }: { time: number }): void {
    this.time = time;
  }

  saveToJson(): { time: number } {
    return { time: this.time };
  }
}

const files = new FileStorage({ basePath: 'queues/' });
const FILE = 'queue.json';

beforeEach(async () => {
  appDomain.app = { getAppPath: () => 'queues/' } as IApplication;
  await files.createDirectory('');
  await files.deleteDirectory('', true);
});

const make = (time: number) => Object.assign(new Item(), { time });
const times = (items: readonly { time: number }[]) => items.map(({ time }) => time);

const open = (httpSendFunc: HttpQueueOptions<Item>['httpSendFunc'] = vi.fn()) =>
  new HttpQueue<Item>([], { fileName: FILE, itemClass: Item, httpSendFunc });

const stored = async () => {
  const { version, objects } = JSON.parse(await files.readTextFromFile(FILE));
  return [version, times(objects)];
};

test('what an earlier run left comes first, and nothing pushed meanwhile is lost', async () => {
  const first = open();
  first.push(make(1));
  await first.load();
  first.push(make(2));
  await vi.waitFor(async () => expect(await stored()).toEqual([1, [1, 2]]));

  const second = open();
  second.push(make(3));
  const loading = second.load();
  second.push(make(4));
  await loading;
  expect(times(second.toArray())).toEqual([1, 2, 3, 4]);
  await vi.waitFor(async () => expect(await stored()).toEqual([1, [1, 2, 3, 4]]));
  second.removeAllItems();
  await vi.waitFor(async () => expect(await stored()).toEqual([1, []]));
});

test.each(['{', '{"version":1}'])('the broken file %s adds nothing', async (text) => {
  await files.createDirectory('');
  await files.saveTextToFile(text, FILE);
  const queue = open();
  await expect(queue.load()).rejects.toEqual({ code: 'exception' });
  expect(queue.getLength()).toBe(0);
});

test('a queue with an item that cannot be written tells so, and its file stays as it was', async () => {
  const queue = open();
  queue.push(make(1));
  await queue.load();
  await vi.waitFor(async () => expect(await stored()).toEqual([1, [1]]));
  const error = new Error('no text');
  const tellError = vi.fn();
  queue.on('error', (_, failure) => tellError(failure));
  queue.push(
    Object.assign(make(2), {
      saveToJson: () => {
        throw error;
      },
    }),
  );
  await vi.waitFor(() => expect(tellError).toHaveBeenCalledExactlyOnceWith(error));
  await expect(queue.saveToJsonFile()).rejects.toEqual({ code: HttpQueue.ERROR.SAVE_JSON });
  expect(await stored()).toEqual([1, [1]]);
});

test('items leave batch by batch, and those that were not taken stay', async () => {
  const answers = [resolved(), resolved(), rejected()];
  const send = vi.fn((items: readonly Item[]) => ({
    dfd: answers.shift()!,
    items: items.slice(0, 2),
  }));
  const queue = open(send);
  await queue.send();
  expect(send).not.toHaveBeenCalled();
  for (const time of [1, 2, 3, 4, 5]) queue.push(make(time));
  const notices = vi.fn();
  queue.onCBChange(notices);
  await expect(queue.send()).rejects.toEqual({ code: HttpQueue.ERROR.SEND_HTTP });
  expect(notices.mock.calls).toEqual([[CollectionChange.REMOVE], [CollectionChange.REMOVE]]);
  expect(times(queue.toArray())).toEqual([5]);
});

test('an item that comes during a send waits for the next one', async () => {
  const dfd = new Deferred();
  const queue = open((items) => ({ dfd, items }));
  queue.push(make(1));
  const sending = queue.send();
  queue.push(make(2));
  dfd.resolve();
  await sending;
  expect(times(queue.toArray())).toEqual([2]);
});
