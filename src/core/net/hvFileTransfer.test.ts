import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { hvFileTransfer } from './hvFileTransfer';

test('a file comes from a server and goes to one as a form', async () => {
  const service = await commands.startService();
  const { fileEntry } = await hvFileTransfer.download('copy.json', `${service}settings.json`);
  expect(await (await fileEntry.file()).text()).toContain('mainServer');

  const onFail = vi.fn();
  const target = `${service}data/no such page?a=%20b`;
  hvFileTransfer.upload('copy.json', target).fail(onFail);
  hvFileTransfer.upload('missing', target).fail(onFail);
  await vi.waitFor(() => expect(onFail).toHaveBeenCalledTimes(2));
  expect(onFail).toHaveBeenCalledWith(expect.objectContaining({ errorcode: 1, source: 'missing' }));
  expect(onFail).toHaveBeenCalledWith(expect.objectContaining({ errorcode: 3, httpStatus: 400 }));
  const [{ fields, body }] = await commands.readRequests(service, 'no such page');
  expect(fields).toEqual({ a: ' b' });
  expect(body).toMatch(/name="file"; filename="copy.json"\r\nContent-Type: text\/plain\r\n\r\n\{/);

  await commands.stopService(service);
});

test('a transfer fails when the connection breaks, when somebody else answers and when nobody does', async () => {
  const service = await commands.startService();
  const onFail = vi.fn();
  const startDownload = () =>
    hvFileTransfer
      .download('copy.json', `${service}settings.json`)
      .fail(({ errorcode }) => onFail(errorcode));
  await commands.breakNext(service, 'settings.json', 'cut');
  startDownload();
  await vi.waitFor(() => expect(onFail.mock.calls).toEqual([[3]]));

  await commands.breakNext(service, 'settings.json', { body: '<!DOCTYPE html><p>Sign in</p>' });
  startDownload();
  await vi.waitFor(() => expect(onFail.mock.calls).toEqual([[3], [3]]));

  await commands.breakNext(service, 'settings.json', 'hang');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  startDownload();
  vi.advanceTimersByTime(600_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(onFail.mock.calls).toEqual([[3], [3], [3]]));
  await commands.stopService(service);
});
