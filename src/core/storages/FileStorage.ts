import { fromPromise } from '#core/base/fromPromise';
import { Classes } from '#core/system/Classes';
import { type CreateOptions, type DirectoryEntry, type FileEntry, resolveRoot } from '#platform/files';
import type { DirectoryItem, FileOutcome, FileRecord, IFileStorage } from './IFileStorage';

/** Files below the storage that the phone shares among its applications. */
export class FileStorage implements IFileStorage {
  static {
    Classes.createClass(FileStorage, 'core.storages.FileStorage');
  }

  /** Stands before every path as it is: a directory ends with "/". */
  private readonly m_basePath: string;

  constructor(params?: { basePath?: string }) {
    this.m_basePath = params?.basePath ?? '';
  }

  createDirectory(dirName: string): FileOutcome<string> {
    return this.run(async (root) => {
      const directory = await root.getDirectory(this.m_basePath + dirName, { create: true });
      return directory.name;
    });
  }

  createFile(filePath: string): FileOutcome<FileRecord> {
    return this.getFileByPath(filePath, { create: true });
  }

  /** A byte order mark before the text is left out. */
  readTextFromFile(filePath: string, options?: CreateOptions): FileOutcome<string> {
    return this.run(async (root) => {
      const file = await root.getFile(this.m_basePath + filePath, options);
      return (await file.file()).text();
    });
  }

  saveTextToFile(text: string, filePath: string, options?: CreateOptions, append = false): FileOutcome {
    return this.run(async (root) => {
      const file = await root.getFile(this.m_basePath + filePath, { create: true, ...options });
      await (append ? file.append(text) : file.replace(text));
    });
  }

  readAsArrayBuffer(filePath: string, options?: CreateOptions): FileOutcome<Int8Array> {
    return this.run(async (root) => {
      const file = await root.getFile(this.m_basePath + filePath, options);
      return new Int8Array(await (await file.file()).arrayBuffer());
    });
  }

  deleteFile(filePath: string): FileOutcome {
    return this.run(async (root) => (await root.getFile(this.m_basePath + filePath)).remove());
  }

  deleteDirectory(dirPath: string, withContent = false): FileOutcome {
    return this.run(async (root) => {
      const directory = await root.getDirectory(this.m_basePath + dirPath);
      await directory.remove(withContent);
    });
  }

  readDirectoryEntries(dirPath: string): FileOutcome<DirectoryItem[]> {
    return this.run(async (root) => (await root.getDirectory(this.m_basePath + dirPath)).readEntries());
  }

  absoluteToLocalPath(path: string): FileOutcome<string> {
    return this.run(async ({ fullPath }) => (path.startsWith(fullPath) ? path.slice(fullPath.length) : path));
  }

  localPathToAbsolute(path: string): FileOutcome<string> {
    return this.run(async ({ fullPath }) => `${fullPath}${path}`);
  }

  getFileByPath(filePath: string, options?: CreateOptions): FileOutcome<FileRecord> {
    return this.run(async (root) => describe(await root.getFile(filePath, options)));
  }

  getFileByEntry({ fullPath }: Pick<DirectoryItem, 'fullPath'>): FileOutcome<FileRecord> {
    return this.getFileByPath(fullPath);
  }

  protected openRoot(): Promise<DirectoryEntry> {
    return resolveRoot('external');
  }

  private run<T>(job: (root: DirectoryEntry) => Promise<T>): FileOutcome<T> {
    return fromPromise(this.openRoot().then(job));
  }
}

async function describe(entry: FileEntry): Promise<FileRecord> {
  const { name, type, size, lastModified } = await entry.file();
  const fullPath = entry.fullPath.replace(/^\/+/, '');
  return { name, type, size, lastModifiedDate: new Date(lastModified), fullPath };
}
