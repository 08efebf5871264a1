import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { rejected } from '#core/base/Deferred';
import { LogStorage } from '#core/devices/pod/LogStorage';
import { Strings } from '#core/resources/Strings';
import { FileStorage } from '#core/storages/FileStorage';
import { appDomain } from '#core/system/appDomain';
import type { Button } from '#core/ui/common/Button';
import { build, tapControl } from '#core/ui/common/page.fixture';
import { putApp } from '#core/user/putApp.fixture';
import { FileError, FileErrorCode } from '#platform/files';
import '#core/resources/localeTables';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import '#core/ui/common/more/Checkbox';
import type { LogStorageControl } from './LogStorageControl';
import './LogStorageControl';
import logStorageControl from './logStorageControl.html?raw';

const KEY = 'LogStorageControl_autoUploadLogtestLog';

beforeAll(async () => {
  appDomain.skins = { logStorageControl };
  putApp();
  await Strings.setLocale('en_US');
});
beforeEach(() => appDomain.app.getLocalStorage().removeItem(KEY));

let count = 0;

async function open(autoSend: boolean) {
  const send = vi.fn(() => rejected(undefined, 'httpError', 500));
  const storage = new LogStorage({ path: `panel${count++}/`, sendOverHttpFunc: send, autoSend });
  await storage.checkCreated();
  await storage.eraseLogs();
  const [panel] = build<LogStorageControl>(
    '<div id="testLog" data-class="devices.pod.LogStorageControl"></div>',
  );
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  panel.setLogStorage(storage);
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  return { panel, storage, send };
}

test('the panel follows its log, and sends it at a tap', async () => {
  const { panel, storage, send } = await open(false);
  const button = panel.ui<Button>('uploadLogNowButton')!;
  const read = () => [
    panel.jq('phoneActivityLabel').text(),
    panel.jq('phoneLogSizeLabel').text(),
    button.getDisabled(),
  ];
  expect(read()).toEqual(['Ready', '0 kb', true]);
  await storage.saveString('x'.repeat(1536));
  expect(read()).toEqual(['Ready', '1.5 kb', false]);
  tapControl(button);
  await vi.waitFor(() => expect(read()).toEqual(['Sending to server', '1.5 kb', true]));
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  await storage.eraseLogs();
});

test('a log that finds no room is not "Ready"', async () => {
  appDomain.strings = { EVENTS_NOT_SAVED: 'Full' };
  const { panel, storage } = await open(false);
  const save = vi
    .spyOn(FileStorage.prototype, 'saveTextToFile')
    .mockReturnValue(rejected(new FileError(FileErrorCode.QUOTA_EXCEEDED)));
  await expect(storage.saveString('event')).rejects.toBeInstanceOf(FileError);
  expect(panel.jq('phoneActivityLabel').text()).toBe('Full');
  save.mockRestore();
  await storage.saveString('event');
  expect(panel.jq('phoneActivityLabel').text()).toBe('Ready');
  await storage.eraseLogs();
});

test.each([
  [null, true, true],
  [null, false, false],
  ['', true, false],
  ['true', false, true],
])('with the choice %s, a log that sends by itself (%s) does so: %s', async (choice, before, after) => {
  if (choice !== null) appDomain.app.getLocalStorage().setItem(KEY, choice);
  const { panel, storage } = await open(before);
  const checkbox = panel.ui<Checkbox>('autoUploadLogCB')!;
  expect([storage.getAutoSend(), checkbox.getSelected()]).toEqual([after, after]);
  checkbox.trigger(after ? 'swipeleft' : 'swiperight');
  expect(storage.getAutoSend()).toBe(!after);
  expect(appDomain.app.getLocalStorage().getItem(KEY)).toBe(after ? '' : 'true');
  storage.setAutoSend(after);
  expect(checkbox.getSelected()).toBe(after);
});
