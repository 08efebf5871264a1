import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { type Account, openAccount, readFailure } from './account.fixture';
import type { ITracker } from './ITracker';
import { TrackerBlockedStatus } from './TrackerBlockedStatus';

let account: Account;
let tracker: ITracker;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  tracker = account.trackerManager.getTrackers().getItemAt(0)!;
});

const readRequests = async (page: string) =>
  (await commands.readRequests(account.service, page)).map(({ fields }) => fields);

test('a new name goes to the server, then to the tracker and its watchers', async () => {
  const onName = vi.fn();
  WatchHelper.addWatch('getName', tracker, onName);
  const editor = tracker.createEditor();
  await editor.commit();
  editor.setName('Family car');
  const saved = editor.commit();
  expect(tracker.getName()).toBe('Silver estate');
  await saved;
  expect([tracker.getName(), onName.mock.calls.length]).toEqual(['Family car', 1]);
  expect(await readRequests('TrackerUpdate.aspx')).toEqual([
    expect.objectContaining({ imei: tracker.getImei(), iconid: '1', name: 'Family car', comment: 'Empty' }),
  ]);
  expect(await readRequests('TrackerBlock.aspx')).toEqual([]);
});

test('the user blocks a tracker and frees it again', async () => {
  const editor = tracker.createEditor();
  for (const status of [TrackerBlockedStatus.USER, TrackerBlockedStatus.NONE]) {
    editor.setBlockedStatus(status);
    await editor.commit();
    expect(tracker.getBlockedStatus()).toBe(status);
  }
  const sent = await readRequests('TrackerBlock.aspx');
  expect(sent.map(({ isblockedbyuser }) => isblockedbyuser)).toEqual(['true', 'false']);
});

test('what the server refuses leaves the tracker as it was', async () => {
  await commands.breakNext(account.service, 'TrackerUpdate.aspx', {
    body: '<root><errorcode>5</errorcode></root>',
  });
  const editor = tracker.createEditor();
  editor.setName('Family car');
  expect(await readFailure(editor.commit())).toEqual(['error', 5, undefined]);
  expect(tracker.getName()).toBe('Silver estate');
});
