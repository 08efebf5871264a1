import type { IMA } from './IMA';

/** What the averages have in common: when there is one, a watch on `getIsReady` hears of it. */
export abstract class BaseMA implements IMA {
  protected m_last: number | null = null;
  private m_isReady = false;
  private m_processedCount = 0;

  constructor(protected m_length: number) {}

  getLength(): number {
    return this.m_length;
  }

  setLength(length: number): void {
    this.m_length = length;
  }

  getIsReady(): boolean {
    return this.m_isReady;
  }

  __setIsReady(isReady: boolean): void {
    this.m_isReady = isReady;
  }

  getLast(): number | null {
    return this.m_last;
  }

  getProcessedCount(): number {
    return this.m_processedCount;
  }

  process(value: number): void {
    this.m_last = this.average(value);
    if (this.m_last !== null && !this.m_isReady) this.__setIsReady(true);
    this.m_processedCount++;
  }

  clear(): void {
    this.m_last = null;
    this.m_isReady = false;
    this.m_processedCount = 0;
  }

  /** The average with a further value, if there is one already. */
  protected abstract average(value: number): number | null;
}
