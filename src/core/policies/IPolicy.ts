/** A policy in the server's list. */
export interface PolicyEntry {
  name?: string;
  url?: string;
}

export interface IPolicy {
  /** The address of its text. */
  getUrl(): string | undefined;
  getName(): string | undefined;
  /** Its place in the server's list. */
  getIndex(): number | undefined;
  setIndex(index: number): void;
  loadFromData(entry: PolicyEntry): void;
}
