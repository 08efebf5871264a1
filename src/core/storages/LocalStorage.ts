import { Log } from '#core/debug/Log';
import { Classes } from '#core/system/Classes';
import { protectedStorage } from '#platform/protectedStorage';
import { type KeyValueStore, storage } from '#platform/storage';
import type { ILocalStorage } from './ILocalStorage';

/** The application's settings and caches. An owner that wants a key space of its own takes a tagged storage. */
export class LocalStorage implements ILocalStorage {
  static {
    Classes.createClass(LocalStorage, 'core.storages.LocalStorage');
  }

  /** The untagged keys whose values are kept encrypted. */
  static readonly CREDENTIAL_KEYS: readonly string[] = [
    'pin',
    'guestPin',
    'userData_loginPass',
    'userData_authorize',
  ];

  private m_tag = '';

  static createTaggedStorage(tag: string): LocalStorage {
    const tagged = new LocalStorage();
    tagged.m_tag = tag;
    return tagged;
  }

  getItem(id: string): string | null {
    const key = this.getId(id);
    const text = this.getStore(key).getItem(key);
    return text === null && this.isCredential(key) ? this.protect(key) : text;
  }

  /** A store that is full keeps what it had, and the application goes on. */
  setItem(id: string, value: unknown): boolean {
    const key = this.getId(id);
    try {
      this.getStore(key).setItem(key, String(value));
    } catch {
      Log.warn(`${key} could not be stored`, 'LocalStorage');
      return false;
    }
    if (this.isCredential(key)) storage.removeItem(key);
    return true;
  }

  removeItem(id: string): void {
    const key = this.getId(id);
    this.getStore(key).removeItem(key);
    if (this.isCredential(key)) storage.removeItem(key);
  }

  getId(id: string): string {
    return this.m_tag ? `${this.m_tag}_${id}` : id;
  }

  private isCredential(key: string): boolean {
    return !this.m_tag && LocalStorage.CREDENTIAL_KEYS.includes(key);
  }

  private getStore(key: string): KeyValueStore {
    return this.isCredential(key) ? protectedStorage : storage;
  }

  /** Earlier installations kept credentials in the clear: such a value moves at its first use. */
  private protect(key: string): string | null {
    const text = storage.getItem(key);
    if (text !== null) {
      protectedStorage.setItem(key, text);
      storage.removeItem(key);
    }
    return text;
  }
}
