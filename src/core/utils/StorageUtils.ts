import { Classes } from '#core/system/Classes';
import { storage } from '#platform/storage';

interface LocalDataKey {
  userId: string;
  section: string;
}

const toText = ({ userId, section }: LocalDataKey): string => `${userId}/${section}`;

const succeeds = (job: () => void): boolean => {
  try {
    job();
    return true;
  } catch {
    return false;
  }
};

/** Texts kept on the phone for one user. A storage that fails is answered, never thrown. */
export class StorageUtils {
  static {
    Classes.createClass(StorageUtils, 'core.utils.StorageUtils');
  }

  /** The text, null where there is none, undefined where the storage fails. */
  static getLocalData(key: LocalDataKey): string | null | undefined {
    try {
      return storage.getItem(toText(key));
    } catch {
      return undefined;
    }
  }

  static setLocalData(key: LocalDataKey, text: string): boolean {
    return succeeds(() => storage.setItem(toText(key), text));
  }

  static removeLocalData(key: LocalDataKey): boolean {
    return succeeds(() => storage.removeItem(toText(key)));
  }
}
