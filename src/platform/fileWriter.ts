/** What is to be written. Safari can't send a worker the file itself, but its path. */
export interface FileWriting {
  path: string[];
  bytes: Uint8Array<ArrayBuffer>;
  keepExistingData: boolean;
}

interface SyncAccessHandle {
  getSize(): number;
  write(bytes: Uint8Array, options: { at: number }): number;
  truncate(size: number): void;
  flush(): void;
  close(): void;
}

async function write({ path, bytes, keepExistingData }: FileWriting): Promise<void> {
  let folder = await navigator.storage.getDirectory();
  for (const name of path.slice(0, -1)) folder = await folder.getDirectoryHandle(name);
  const handle = (await folder.getFileHandle(path.at(-1)!)) as unknown as {
    createSyncAccessHandle(): Promise<SyncAccessHandle>;
  };
  const file = await handle.createSyncAccessHandle();
  // The first versions answer later.
  try {
    const size = await file.getSize();
    // What takes the place of the old content stands behind it first: without room for it, nothing is lost.
    if (file.write(bytes, { at: size }) !== bytes.length) {
      await file.truncate(size);
      throw new DOMException('', 'QuotaExceededError');
    }
    if (!keepExistingData) {
      file.write(bytes, { at: 0 });
      await file.truncate(bytes.length);
    }
    await file.flush();
  } finally {
    await file.close();
  }
}

self.onmessage = ({ data }: MessageEvent<FileWriting>) =>
  write(data).then(
    () => self.postMessage(''),
    (error: DOMException) => self.postMessage(error.name),
  );
