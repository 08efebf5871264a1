import { rejected, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { type CreateOptions, FileError, FileErrorCode } from '#platform/files';
import type { DirectoryItem, FileOutcome, FileRecord, IFileStorage } from './IFileStorage';

type Content = string | Int8Array;
type Directory = Map<string, Directory | Content>;

const DIRECTORY_NUMBERS = [2, 1, 3, 4, 5, 6, 7, 8, 9, 11, 21, 22, 23];
const FILE_NAMES = ['notes.txt', 'route.txt', 'log.txt', 'car.png', 'map.png', 'photo.png'];

const fail = (code: number) => rejected(new FileError(code));

/** Files that are kept in memory, some samples among them: for a run without a device. */
export class FileStorageEmulator implements IFileStorage {
  static {
    Classes.createClass(FileStorageEmulator, 'core.storages.FileStorageEmulator');
  }

  static readonly INITAL_FS: Directory = new Map([
    [
      'test',
      new Map<string, Directory | Content>([
        ...DIRECTORY_NUMBERS.map((number) => [`folder${number}`, new Map()] as const),
        ...FILE_NAMES.map((name) => [name, ''] as const),
      ]),
    ],
    ['corvane', new Map([['firmware.bin', new Int8Array([0, -1, 50])]])],
    [
      'contacts',
      new Map([
        ['service.csv', 'Автосервис;\n\t+7 000 000 00 01;Садовая, 1;'],
        ['wash.csv', 'Мойка;\n\t+7 000 000 00 02;Речная, 2;'],
        [
          'help.csv',
          'Эвакуатор;\n\t+7 000 000 00 03;Лесная, 3;\nШиномонтаж;\n\t+7 000 000 00 04;Полевая, 4;',
        ],
      ]),
    ],
  ]);

  private readonly m_basePath: string;
  /** Every emulator works on the same files. */
  private readonly m_fs = FileStorageEmulator.INITAL_FS;

  constructor(params?: { basePath?: string }) {
    this.m_basePath = params?.basePath ?? '';
  }

  createDirectory(dirName: string): FileOutcome<string> {
    const { directory, name, node } = this.find(dirName);
    if (node !== undefined) return fail(FileErrorCode.PATH_EXISTS);
    if (!directory) return fail(FileErrorCode.NOT_FOUND);
    directory.set(name, new Map());
    return resolved(name);
  }

  createFile(filePath: string): FileOutcome<FileRecord> {
    if (this.find(filePath).node !== undefined) return fail(FileErrorCode.PATH_EXISTS);
    return this.getFileByPath(filePath, { create: true });
  }

  readTextFromFile(filePath: string, options?: CreateOptions): FileOutcome<string> {
    return this.read(filePath, options).then(String);
  }

  saveTextToFile(text: string, filePath: string, options?: CreateOptions): FileOutcome {
    return this.read(filePath, { create: true, ...options }).then(() => {
      const { directory, name } = this.find(filePath);
      directory?.set(name, text);
    });
  }

  readAsArrayBuffer(filePath: string, options?: CreateOptions): FileOutcome<Int8Array> {
    return this.read(filePath, options).then((content) =>
      typeof content === 'string' ? new Int8Array(new TextEncoder().encode(content)) : content,
    );
  }

  deleteFile(filePath: string): FileOutcome {
    return this.read(filePath).then(() => {
      const { directory, name } = this.find(filePath);
      directory?.delete(name);
    });
  }

  deleteDirectory(dirPath: string, withContent = false): FileOutcome {
    const { directory, name, node } = this.find(dirPath);
    if (!(node instanceof Map)) return fail(FileErrorCode.NOT_FOUND);
    if (node.size && !withContent) return fail(FileErrorCode.NO_MODIFICATION_ALLOWED);
    directory?.delete(name);
    return resolved();
  }

  readDirectoryEntries(dirPath: string): FileOutcome<DirectoryItem[]> {
    const { path, node } = this.find(dirPath);
    if (node === undefined) return fail(FileErrorCode.NOT_FOUND);
    if (!(node instanceof Map)) return fail(FileErrorCode.NOT_READABLE);
    return resolved(
      Array.from(node, ([name, child]) => ({
        isFile: !(child instanceof Map),
        isDirectory: child instanceof Map,
        name,
        fullPath: path ? `${path}/${name}` : name,
      })),
    );
  }

  absoluteToLocalPath(path: string): FileOutcome<string> {
    return resolved(this.m_basePath + path);
  }

  localPathToAbsolute(path: string): FileOutcome<string> {
    return resolved(this.m_basePath + path);
  }

  getFileByPath(filePath: string, options?: CreateOptions): FileOutcome<FileRecord> {
    return this.read(filePath, options).then((content) => {
      const { path, name } = this.find(filePath);
      return { name, fullPath: path, type: '', lastModifiedDate: new Date(), size: content.length };
    });
  }

  getFileByEntry({ fullPath }: Pick<DirectoryItem, 'fullPath'>): FileOutcome<FileRecord> {
    return new FileStorageEmulator().getFileByPath(fullPath);
  }

  /** The content of a file, which is made when it is missing and `create` is set. */
  private read(filePath: string, { create }: CreateOptions = {}): FileOutcome<Content> {
    const { directory, name, node } = this.find(filePath);
    if (node !== undefined) return node instanceof Map ? fail(FileErrorCode.TYPE_MISMATCH) : resolved(node);
    if (!directory || !create) return fail(FileErrorCode.NOT_FOUND);
    directory.set(name, '');
    return resolved('');
  }

  private find(partPath: string): {
    path: string;
    name: string;
    directory?: Directory;
    node?: Directory | Content;
  } {
    const path = (this.m_basePath + partPath).replace(/\/$/, '');
    if (!path) return { path, name: '', node: this.m_fs };
    const names = path.split('/');
    const name = names.pop()!;
    let directory: Directory | Content | undefined = this.m_fs;
    for (const part of names) directory = directory instanceof Map ? directory.get(part) : undefined;
    return directory instanceof Map ? { path, name, directory, node: directory.get(name) } : { path, name };
  }
}
