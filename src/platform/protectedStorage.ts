import { after } from './clock';
import { createMemoryStore, type KeyValueStore, nameInStore, storage } from './storage';

const PREFIX = 'protected_';
const DATABASE = 'protected';
const KEYS = 'keys';
const ALGORITHM = 'AES-GCM';
const IV_LENGTH = 12;

/** A browser whose store hangs may never answer, in milliseconds. */
const OPEN_TIMEOUT = 3000;

const memory = createMemoryStore();
const listeners: (() => void)[] = [];
let key: CryptoKey | undefined;
let written: Promise<unknown> = Promise.resolve();

const ask = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** The key that encrypts the entries. The browser keeps it and never gives its bytes away. */
async function openKey(): Promise<CryptoKey> {
  const opening = indexedDB.open(DATABASE, 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(KEYS);
  const database = await ask(opening);
  try {
    const known: CryptoKey | undefined = await ask(database.transaction(KEYS).objectStore(KEYS).get(PREFIX));
    if (known) return known;
    const made = await crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, false, [
      'encrypt',
      'decrypt',
    ]);
    const keys = database.transaction(KEYS, 'readwrite').objectStore(KEYS);
    // Another tab may have been faster.
    const others: CryptoKey | undefined = await ask(keys.get(PREFIX));
    if (!others) await ask(keys.put(made, PREFIX));
    return others ?? made;
  } finally {
    database.close();
  }
}

const toText = (bytes: Uint8Array): string => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));

async function encrypt(withKey: CryptoKey, text: string): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH));
  const data = await crypto.subtle.encrypt({ name: ALGORITHM, iv }, withKey, new TextEncoder().encode(text));
  return toText(new Uint8Array([...iv, ...new Uint8Array(data)]));
}

async function decrypt(withKey: CryptoKey, text: string): Promise<string> {
  const bytes = toBytes(text);
  const iv = bytes.slice(0, IV_LENGTH);
  const data = await crypto.subtle.decrypt({ name: ALGORITHM, iv }, withKey, bytes.slice(IV_LENGTH));
  return new TextDecoder().decode(data);
}

/** Takes an entry as it is stored now into memory. */
async function read(withKey: CryptoKey, name: string): Promise<void> {
  const text = storage.getItem(PREFIX + name);
  if (text === null) {
    memory.removeItem(name);
    return;
  }
  try {
    memory.setItem(name, await decrypt(withKey, text));
  } catch {
    // Written with a key that is gone: nobody can read it any more.
    storage.removeItem(PREFIX + name);
  }
}

/** What another tab stores or removes holds here too. */
function followOtherTabs(withKey: CryptoKey, names: readonly string[]): void {
  window.addEventListener('storage', ({ key: changed }) => {
    const affected = names.filter((name) => changed === null || changed === nameInStore(PREFIX + name));
    if (!affected.length) return;
    written = written
      .then(() => Promise.all(affected.map((name) => read(withKey, name))))
      .then(() => {
        for (const listener of listeners) listener();
      });
  });
}

/**
 * Reads the entries of the protected store into memory, once and before anything asks for them. A page
 * without a key store that answers (one that came over plain http, say) keeps its secrets for this run only.
 */
export async function openProtectedStorage(names: readonly string[]): Promise<void> {
  const tooLate = new Promise<undefined>((resolve) => after(OPEN_TIMEOUT, () => resolve(undefined)));
  const opened = await Promise.race([openKey().catch(() => undefined), tooLate]);
  if (!opened) return;
  key = opened;
  for (const name of names) await read(opened, name);
  followOtherTabs(opened, names);
}

/** Hears that another tab has changed a secret. */
export const onSecretsChange = (listener: () => void): void => void listeners.push(listener);

/** Keeps credentials. It answers from memory at once and stores them encrypted a moment later. */
export const protectedStorage: KeyValueStore = {
  getItem: (name) => memory.getItem(name),
  setItem(name, text) {
    memory.setItem(name, text);
    const withKey = key;
    if (!withKey) {
      storage.removeItem(PREFIX + name);
      return;
    }
    written = written
      .then(async () => {
        const encrypted = await encrypt(withKey, text);
        if (memory.getItem(name) === text) storage.setItem(PREFIX + name, encrypted);
      })
      // A full store keeps the secret for this run, and nothing that no longer holds.
      .catch(() => storage.removeItem(PREFIX + name));
  },
  removeItem(name) {
    memory.removeItem(name);
    storage.removeItem(PREFIX + name);
  },
};

/** Ends when every secret set so far is stored; a page that is about to be left waits for it. */
export const protectedStorageWritten = (): Promise<unknown> => written;
