/** An average over a stream of numbers. */
export interface IMA {
  getLength(): number;
  setLength(length: number): void;
  /** Whether there is an average. */
  getIsReady(): boolean;
  getLast(): number | null;
  getProcessedCount(): number;
  process(value: number): void;
  /** Forgets every value; the length stays. */
  clear(): void;
}
