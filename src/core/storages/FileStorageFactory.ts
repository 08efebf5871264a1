import { Classes } from '#core/system/Classes';
import { FileStorage } from './FileStorage';
import type { IFileStorage } from './IFileStorage';

/** Makes the file storage that suits the phone. */
export class FileStorageFactory {
  static {
    Classes.createClass(FileStorageFactory, 'core.storages.FileStorageFactory');
  }

  static createInstance(params?: { basePath?: string }): IFileStorage {
    return new FileStorage(params);
  }
}
