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

function openStorage(): KeyValueStore {
  // A browser may refuse its storage to a page, and a web view may have none: the application then
  // remembers for this run.
  try {
    return window.localStorage ?? createMemoryStore();
  } catch {
    return createMemoryStore();
  }
}

export const storage: KeyValueStore = openStorage();
