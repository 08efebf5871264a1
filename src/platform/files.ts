import type { FileWriting } from './fileWriter';
import FileWriter from './fileWriter?worker&inline';
import { nameInStore } from './storage';

/** The error codes of the W3C file system interface, as far as a browser's own file system raises them. */
export const FileErrorCode = {
  NOT_FOUND: 1,
  SECURITY: 2,
  NOT_READABLE: 4,
  NO_MODIFICATION_ALLOWED: 6,
  INVALID_STATE: 7,
  INVALID_MODIFICATION: 9,
  QUOTA_EXCEEDED: 10,
  TYPE_MISMATCH: 11,
  PATH_EXISTS: 12,
} as const;

const CODES: Record<string, number> = {
  NotFoundError: FileErrorCode.NOT_FOUND,
  SecurityError: FileErrorCode.SECURITY,
  NotAllowedError: FileErrorCode.SECURITY,
  NotReadableError: FileErrorCode.NOT_READABLE,
  NoModificationAllowedError: FileErrorCode.NO_MODIFICATION_ALLOWED,
  InvalidStateError: FileErrorCode.INVALID_STATE,
  InvalidModificationError: FileErrorCode.INVALID_MODIFICATION,
  QuotaExceededError: FileErrorCode.QUOTA_EXCEEDED,
  TypeMismatchError: FileErrorCode.TYPE_MISMATCH,
};

/** Why a file operation failed. */
export class FileError extends Error {
  constructor(readonly code: number) {
    super(`File error ${code}`);
  }
}

export interface CreateOptions {
  create?: boolean;
  /** With `create`: fails when there is such an entry already. */
  exclusive?: boolean;
}

/** Safari before 26 writes files only in a worker. It needs no connection, which a car may have lost. */
async function writeInWorker(
  handle: FileSystemFileHandle,
  data: string | Blob,
  keepExistingData: boolean,
): Promise<void> {
  const path = (await (await navigator.storage.getDirectory()).resolve(handle))!;
  const bytes = new Uint8Array(await new Blob([data]).arrayBuffer());
  const worker = new FileWriter();
  const failure = await new Promise<string>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<string>) => resolve(data);
    // A site may forbid it, and a phone that is short of memory starts none: nobody must wait for it.
    worker.onerror = () => resolve('InvalidStateError');
    worker.postMessage({ path, bytes, keepExistingData } satisfies FileWriting);
  });
  worker.terminate();
  if (failure) throw new DOMException('', failure);
}

/** Every failure becomes a `FileError`. */
async function run<T>(job: () => Promise<T>): Promise<T> {
  try {
    return await job();
  } catch (error) {
    if (error instanceof FileError) throw error;
    throw new FileError(CODES[(error as DOMException)?.name] ?? FileErrorCode.INVALID_STATE);
  }
}

/** A file in the application's own file system. */
export class FileEntry {
  readonly isFile = true;
  readonly isDirectory = false;

  constructor(
    private readonly m_handle: FileSystemFileHandle,
    readonly fullPath: string,
    private readonly m_parent: FileSystemDirectoryHandle,
  ) {}

  get name(): string {
    return this.m_handle.name;
  }

  file(): Promise<File> {
    return run(() => this.m_handle.getFile());
  }

  /** Writes at the end of the file. */
  append(text: string): Promise<void> {
    return this.write(text, true);
  }

  /** Puts new content in the place of the old, which stays whole until the new one is written. */
  replace(data: string | Blob): Promise<void> {
    return this.write(data, false);
  }

  remove(): Promise<void> {
    return this.queue(() => this.m_parent.removeEntry(this.name));
  }

  /** Changes of one file follow each other, those of other tabs too: each begins with what the last one left. */
  private queue(job: () => Promise<void>): Promise<void> {
    return run(() => navigator.locks.request(nameInStore(`file:${this.fullPath}`), job));
  }

  private write(data: string | Blob, keepExistingData: boolean): Promise<void> {
    return this.queue(async () => {
      if (!('createWritable' in this.m_handle)) return writeInWorker(this.m_handle, data, keepExistingData);
      const { size } = await this.m_handle.getFile();
      const writable = await this.m_handle.createWritable({ keepExistingData });
      try {
        await writable.write({ type: 'write', position: keepExistingData ? size : 0, data });
      } catch (error) {
        await writable.abort();
        throw error;
      }
      await writable.close();
    });
  }
}

/** A directory in the application's own file system. Paths are relative to it, their parts joined by "/". */
export class DirectoryEntry {
  readonly isFile = false;
  readonly isDirectory = true;

  constructor(
    private readonly m_handle: FileSystemDirectoryHandle,
    readonly fullPath: string,
    private readonly m_parent?: FileSystemDirectoryHandle,
  ) {}

  get name(): string {
    return this.m_handle.name;
  }

  getDirectory(path: string, options: CreateOptions = {}): Promise<DirectoryEntry> {
    return run(async () => {
      const { parent, name, fullPath } = await this.walk(path);
      if (!name) return this;
      await refuseExisting(parent, name, options);
      const handle = await parent.getDirectoryHandle(name, { create: options.create });
      return new DirectoryEntry(handle, fullPath, parent);
    });
  }

  getFile(path: string, options: CreateOptions = {}): Promise<FileEntry> {
    return run(async () => {
      const { parent, name, fullPath } = await this.walk(path);
      await refuseExisting(parent, name, options);
      return new FileEntry(await parent.getFileHandle(name, { create: options.create }), fullPath, parent);
    });
  }

  readEntries(): Promise<(FileEntry | DirectoryEntry)[]> {
    return run(async () => {
      const entries: (FileEntry | DirectoryEntry)[] = [];
      for await (const handle of this.m_handle.values()) {
        const fullPath = `${this.fullPath.replace(/\/$/, '')}/${handle.name}`;
        entries.push(
          handle.kind === 'file'
            ? new FileEntry(handle, fullPath, this.m_handle)
            : new DirectoryEntry(handle, fullPath, this.m_handle),
        );
      }
      return entries;
    });
  }

  /** Removes the directory, which must be empty unless `recursive` is set. The root can't be removed. */
  remove(recursive = false): Promise<void> {
    return run(async () => {
      if (!this.m_parent) throw new FileError(FileErrorCode.NO_MODIFICATION_ALLOWED);
      await this.m_parent.removeEntry(this.name, { recursive });
    });
  }

  /** Walks down to the directory that holds the last part of a path. */
  private async walk(
    path: string,
  ): Promise<{ parent: FileSystemDirectoryHandle; name: string; fullPath: string }> {
    const parts = path.split('/').filter(Boolean);
    const name = parts.pop() ?? '';
    let parent = this.m_handle;
    for (const part of parts) parent = await parent.getDirectoryHandle(part);
    return { parent, name, fullPath: [this.fullPath.replace(/\/$/, ''), ...parts, name].join('/') };
  }
}

async function refuseExisting(
  parent: FileSystemDirectoryHandle,
  name: string,
  { create, exclusive }: CreateOptions,
): Promise<void> {
  if (!create || !exclusive) return;
  for await (const existing of parent.keys()) {
    if (existing === name) throw new FileError(FileErrorCode.PATH_EXISTS);
  }
}

const roots = new Map<string, DirectoryEntry>();

/** The directories that an application may use; a browser keeps both in the page's private file system. */
export function resolveRoot(kind: 'external' | 'data'): Promise<DirectoryEntry> {
  return run(async () => {
    const known = roots.get(kind);
    if (known) return known;
    const root = await navigator.storage.getDirectory();
    const name = encodeURIComponent(nameInStore(kind));
    const made = new DirectoryEntry(await root.getDirectoryHandle(name, { create: true }), '/');
    roots.set(kind, made);
    return made;
  });
}

/**
 * Takes a name, such as that of a file, for this tab alone. Answers how to give it back, or nothing while somebody
 * has it; a tab that is closed gives back what it had.
 */
export function claim(name: string): Promise<(() => void) | undefined> {
  return run(
    () =>
      new Promise((resolve, reject) => {
        const keep = (lock: Lock | null) =>
          lock ? new Promise<void>((release) => resolve(release)) : resolve(undefined);
        navigator.locks.request(nameInStore(`claim:${name}`), { ifAvailable: true }, keep).catch(reject);
      }),
  );
}
