/**
 * Calls somebody who waits for news. An error of his is reported, and keeps neither the others from hearing nor
 * the teller from going on with his own work.
 */
export function tell<A extends unknown[]>(listener: (...args: A) => unknown, ...args: A): void {
  try {
    listener(...args);
  } catch (error) {
    reportError(error);
  }
}
