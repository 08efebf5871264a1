/** Turns what a user typed into a value. */
export interface IParser<T> {
  getResult(): T | null;
  /** The value, or null when the text doesn't fit. */
  parse(text: string, format?: string): T | null;
}
