import { beforeEach, expect, test } from 'vitest';
import { FileErrorCode } from '#platform/files';
import { FileStorage } from './FileStorage';
import { FileStorageEmulator } from './FileStorageEmulator';
import type { IFileStorage } from './IFileStorage';

const BOM = '\uFEFF';
const storage = new FileStorage({ basePath: 'box/' });

beforeEach(async () => {
  await storage.createDirectory('');
  await storage.deleteDirectory('', true);
  await storage.createDirectory('');
});

test('a text is made, replaced by a shorter one and added to', async () => {
  await storage.saveTextToFile('a long text', 'a.txt', undefined, true);
  await storage.saveTextToFile('short', 'a.txt');
  await storage.saveTextToFile('er', 'a.txt', undefined, true);
  expect(await storage.readTextFromFile('a.txt')).toBe('shorter');
});

test('writes that overlap follow each other', async () => {
  const letters = [...'abcdefghij'];
  await Promise.all(letters.map((letter) => storage.saveTextToFile(letter, 'a.txt', undefined, true)));
  expect([...(await storage.readTextFromFile('a.txt'))].sort()).toEqual(letters);
});

test('one byte order mark is left out, and bytes are signed', async () => {
  await storage.saveTextToFile(`${BOM}${BOM}2`, 'a.txt');
  expect(await storage.readTextFromFile('a.txt')).toBe(`${BOM}2`);
  await storage.saveTextToFile('2ÿ', 'b.txt');
  expect([...(await storage.readAsArrayBuffer('b.txt'))]).toEqual([50, -61, -65]);
});

test('the base path holds for names in the storage, not for paths from the root', async () => {
  await storage.saveTextToFile('12', 'a.txt');
  const [item] = await storage.readDirectoryEntries('');
  expect(item).toMatchObject({ name: 'a.txt', isFile: true });
  expect(await storage.getFileByEntry(item)).toMatchObject({ fullPath: 'box/a.txt', size: 2 });
  expect(await storage.createFile('box/b.txt')).toMatchObject({ fullPath: 'box/b.txt', size: 0 });
  expect(
    await storage.localPathToAbsolute('box/b.txt').then((path) => storage.absoluteToLocalPath(path)),
  ).toBe('box/b.txt');
  expect(await storage.absoluteToLocalPath('box/b.txt')).toBe('box/b.txt');
});

test.each<[string, (files: IFileStorage) => unknown, number]>([
  ['reading a missing file', (files) => files.readTextFromFile('none'), FileErrorCode.NOT_FOUND],
  ['writing where no directory is', (files) => files.saveTextToFile('', 'none/a'), FileErrorCode.NOT_FOUND],
  ['removing a missing file', (files) => files.deleteFile('none'), FileErrorCode.NOT_FOUND],
])('%s fails with its code', async (_, job, code) => {
  await expect(job(storage)).rejects.toMatchObject({ code });
  await expect(job(new FileStorageEmulator())).rejects.toMatchObject({ code });
});

test('a directory that holds something goes only with its content', async () => {
  await storage.createDirectory('full');
  await storage.saveTextToFile('', 'full/a');
  await expect(storage.deleteDirectory('full')).rejects.toBeDefined();
  await storage.deleteDirectory('full', true);
  expect(await storage.readDirectoryEntries('')).toEqual([]);
});

test('the emulator keeps its files in memory', async () => {
  const emulator = new FileStorageEmulator({ basePath: 'test/' });
  expect(await emulator.readDirectoryEntries('')).toHaveLength(19);
  await expect(emulator.createDirectory('folder1')).rejects.toMatchObject({
    code: FileErrorCode.PATH_EXISTS,
  });
  await emulator.createDirectory('new');
  await emulator.saveTextToFile('old', 'new/a.txt');
  await emulator.saveTextToFile('text', 'new/a.txt');
  expect(await emulator.readTextFromFile('new/a.txt')).toBe('text');
  expect(await emulator.getFileByPath('new/a.txt')).toMatchObject({ fullPath: 'test/new/a.txt', size: 4 });
  await expect(emulator.deleteDirectory('new')).rejects.toMatchObject({
    code: FileErrorCode.NO_MODIFICATION_ALLOWED,
  });
  await emulator.deleteDirectory('new', true);
  expect(await emulator.readDirectoryEntries('')).toHaveLength(19);
});
