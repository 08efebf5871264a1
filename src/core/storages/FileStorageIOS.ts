import { Classes } from '#core/system/Classes';
import { type DirectoryEntry, resolveRoot } from '#platform/files';
import { FileStorage } from './FileStorage';

/** Files below the application's own data directory. */
export class FileStorageIOS extends FileStorage {
  static {
    Classes.createClass(FileStorageIOS, 'core.storages.FileStorageIOS');
  }

  protected override openRoot(): Promise<DirectoryEntry> {
    return resolveRoot('data');
  }
}
