import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { type DirectoryEntry, FileErrorCode, resolveRoot } from './files';

let folder: DirectoryEntry;

beforeEach(async () => {
  const root = await resolveRoot('data');
  await root.getDirectory('test').then(
    (old) => old.remove(true),
    () => undefined,
  );
  folder = await root.getDirectory('test', { create: true });
});

test('a file is appended to and replaced', async () => {
  const file = await folder.getFile('log.txt', { create: true });
  await file.append('hello');
  await file.append(' world');
  expect(await (await file.file()).text()).toBe('hello world');
  await file.replace('bye');
  expect(await (await file.file()).text()).toBe('bye');
  const [entry] = await folder.readEntries();
  expect(entry).toMatchObject({ name: 'log.txt', isFile: true, fullPath: '/test/log.txt' });
});

test.each([
  ['a missing file', () => folder.getFile('none'), FileErrorCode.NOT_FOUND],
  ['a missing directory on the way', () => folder.getFile('a/b', { create: true }), FileErrorCode.NOT_FOUND],
  ['a file that is a directory', () => folder.getFile('sub'), FileErrorCode.TYPE_MISMATCH],
  [
    'an entry that exists',
    () => folder.getDirectory('sub', { create: true, exclusive: true }),
    FileErrorCode.PATH_EXISTS,
  ],
  ['a directory that is not empty', () => folder.remove(), FileErrorCode.INVALID_MODIFICATION],
])('%s fails with its code', async (_, job, code) => {
  await folder.getDirectory('sub', { create: true });
  await expect(job()).rejects.toMatchObject({ code });
});

/** As Safari before 26. */
function writeInWorkers(): void {
  const { prototype } = FileSystemFileHandle;
  const { createWritable } = prototype;
  onTestFinished(() => void Object.assign(prototype, { createWritable }));
  Reflect.deleteProperty(prototype, 'createWritable');
}

test('Safari before 26 writes its files in a worker', async () => {
  writeInWorkers();
  const file = await folder.getFile('log.txt', { create: true });
  await Promise.all([file.append('hello'), file.append(' world')]);
  expect(await (await file.file()).text()).toBe('hello world');
  await file.replace('bye');
  expect(await (await file.file()).text()).toBe('bye');
});

test('a worker that does not start fails, and keeps nobody else from writing', async () => {
  writeInWorkers();
  const file = await folder.getFile('log.txt', { create: true });
  const address = URL.createObjectURL(new Blob());
  URL.revokeObjectURL(address);
  const Lost = class extends Worker {
    constructor() {
      super(address);
    }
  };
  vi.stubGlobal('Worker', Lost);
  await expect(file.append('hello')).rejects.toMatchObject({ code: FileErrorCode.INVALID_STATE });
  vi.unstubAllGlobals();
  await file.append('world');
  expect(await (await file.file()).text()).toBe('world');
});

test.each(['writes in workers', 'writes by itself'])(
  'a full phone that %s keeps what it had',
  async (way) => {
    if (way === 'writes in workers') writeInWorkers();
    const file = await folder.getFile('log.txt', { create: true });
    await file.replace('hello');
    const { origin } = window.location;
    const setQuota = async (quotaSize?: number) => {
      await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize });
    };
    onTestFinished(() => setQuota());
    await setQuota(1_000_000);
    const text = '-'.repeat(2_000_000);
    const failure = { code: FileErrorCode.QUOTA_EXCEEDED };
    await expect(file.append(text)).rejects.toMatchObject(failure);
    await expect(file.replace(text)).rejects.toMatchObject(failure);
    expect(await (await file.file()).text()).toBe('hello');
  },
);
