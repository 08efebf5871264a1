/** A store of texts that answers at once. A write may fail when the store is full. */
export interface KeyValueStore {
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
}

/** Holds what it is given until the page is closed. */
export function createMemoryStore(): KeyValueStore {
  const items = new Map<string, string>();
  return {
    getItem: (key) => items.get(key) ?? null,
    setItem: (key, text) => void items.set(key, text),
    removeItem: (key) => void items.delete(key),
  };
}

/** A browser keeps entries by host: a deployment in a folder has its own beside those of others. */
const FOLDER = new URL('.', window.location.href).pathname.slice(1);

/** The name under which an entry really lies. */
export const nameInStore = (name: string): string => FOLDER + name;

const inFolder = (store: KeyValueStore): KeyValueStore => ({
  getItem: (name) => store.getItem(nameInStore(name)),
  setItem: (name, text) => store.setItem(nameInStore(name), text),
  removeItem: (name) => store.removeItem(nameInStore(name)),
});

function openStorage(): KeyValueStore {
  // A browser may refuse its storage to a page, and a web view may have none: the application then
  // remembers for this run.
  try {
    return window.localStorage ? inFolder(window.localStorage) : createMemoryStore();
  } catch {
    return createMemoryStore();
  }
}

export const storage: KeyValueStore = openStorage();
