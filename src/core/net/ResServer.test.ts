import { beforeAll, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { ResServer } from './ResServer';
import { urls } from './urls';

const PICTURE = 'data:image/png;base64,iVBORw0KGgo=';
let service: string;

beforeAll(async () => {
  service = await commands.startService();
  urls.serverUrl = `${service}data/`;
  urls.refresh();
  return () => commands.stopService(service);
});

/** How an upload ends whose answer is this text. */
async function upload(body?: string): Promise<unknown[]> {
  if (body !== undefined) await commands.breakNext(service, 'upload', { body });
  return new Promise((resolve) => {
    ResServer.imageUpload(PICTURE).always((...outcome: unknown[]) => resolve(outcome));
  });
}

test('a picture goes as the one file of a form, its fields in the address', async () => {
  const fields = { sessionid: 'a&b=c#+ d', contractid: 12, newmileage: 5000 };
  const [reply, status] = await new Promise<unknown[]>((resolve) => {
    ResServer.imageUpload(PICTURE, fields).done((...values) => resolve(values));
  });
  expect([reply, status]).toEqual([expect.objectContaining({ errorcode: '0' }), 'success']);
  const [asked] = await commands.readRequests(service, 'upload');
  expect(asked!.fields).toEqual({ sessionid: 'a&b=c#+ d', contractid: '12', newmileage: '5000' });
  expect(Object.keys(asked!.fields)).toEqual(Object.keys(fields));
  expect(asked!.body).toContain('Content-Type: image/jpeg');
});

test.each([
  { name: 'said yes', body: '<root><errorcode>0</errorcode><message>x</message></root>', end: 'success' },
  { name: 'names its reply otherwise', body: '<answer><id>7</id></answer>', end: 'success' },
  {
    name: 'said no',
    body: '<root><errorcode>5</errorcode><message>x</message></root>',
    end: ['error', 5, 'x'],
  },
  { name: 'answered in plain words', body: 'Thank you.', end: ['exception'] },
])('a server that $name', async ({ body, end }) => {
  const outcome = await upload(body);
  if (end === 'success') expect(outcome[1]).toBe(end);
  else expect(outcome.slice(0, end.length)).toEqual(end);
});

test('a transfer that fails tells so in its own record', async () => {
  await commands.breakNext(service, 'upload', { status: 500 });
  expect(await upload()).toEqual([expect.objectContaining({ errorcode: 3, httpStatus: 500 })]);
  const onFail = vi.fn();
  ResServer.imageUpload('missing').fail(onFail);
  await expect.poll(() => onFail.mock.calls).toEqual([[expect.objectContaining({ errorcode: 1 })]]);
});
