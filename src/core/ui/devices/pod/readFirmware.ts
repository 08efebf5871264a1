import { FileStorageFactory } from '#core/storages/FileStorageFactory';
import type { FileOutcome } from '#core/storages/IFileStorage';

/** Reads a firmware file, and writes its bytes as numbers into a file beside it, for whoever compares them. */
export function readFirmware(path: string): FileOutcome<Uint8Array> {
  const storage = FileStorageFactory.createInstance();
  return storage.readAsArrayBuffer(path).then((signed) => {
    const image = Uint8Array.from(signed);
    storage.saveTextToFile(JSON.stringify([...image]), `${path}.out`);
    return image;
  });
}
