/**
 * How a request can go wrong: no answer ever, the connection cut, an HTTP status, an answer with this text
 * in place of its own, or its own: in parts with so many milliseconds before each, or late, after `clear`.
 */
export type Fault = 'hang' | 'cut' | 'late' | { status: number } | { body: string } | { pause: number };

/** The requests that a test wants to go wrong. A path ("Login.aspx") stands for every address that ends with it. */
export class Faults {
  private waiting: { path: string; fault: Fault; isLasting: boolean }[] = [];
  private lateAnswers: (() => void)[] = [];

  /** The next request to a path goes wrong; further calls add one request each. */
  next(path: string, fault: Fault): void {
    this.waiting.push({ path, fault, isLasting: false });
  }

  /** Every request to a path goes wrong, until `clear`. */
  every(path: string, fault: Fault): void {
    this.waiting.push({ path, fault, isLasting: true });
  }

  clear(): void {
    this.waiting = [];
    for (const send of this.lateAnswers.splice(0)) send();
  }

  /** Keeps an answer back until `clear`. */
  delay(send: () => void): void {
    this.lateAnswers.push(send);
  }

  /** What happens to a request that has just come in. */
  take(path: string): Fault | undefined {
    const index = this.waiting.findIndex((one) => path.endsWith(one.path));
    const found = this.waiting[index];
    if (found && !found.isLasting) this.waiting.splice(index, 1);
    return found?.fault;
  }
}
