import { beforeEach, expect, test } from 'vitest';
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

test('a file is written, appended to, overwritten in place and cut', async () => {
  const file = await folder.getFile('log.txt', { create: true });
  await file.write('hello');
  await file.write(' world');
  await file.write('J', 0);
  expect(await (await file.file()).text()).toBe('Jello world');
  await file.truncate(5);
  const [entry] = await folder.readEntries();
  expect(entry).toMatchObject({ name: 'log.txt', isFile: true, fullPath: '/test/log.txt' });
  expect((await file.file()).size).toBe(5);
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
