/** A store of small texts that outlasts the application's run. */
export interface ILocalStorage {
  /** The text stored under the key, or null when there is none; an empty text is a text. */
  getItem(id: string): string | null;
  /** Stores the value's text form; answers whether it is stored. */
  setItem(id: string, value: unknown): boolean;
  removeItem(id: string): void;
}
