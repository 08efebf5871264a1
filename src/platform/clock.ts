/** Timers and clocks. The globals are read at call time, so that a test can put its own clock in their place. */

export type Timer = number;

/** Milliseconds since 1970 by the phone's clock, which its user may set back or forward. */
export const now = (): number => Date.now();

/** Milliseconds since the page was opened; never runs backwards. */
export const elapsed = (): number => performance.now();

export const after = (milliseconds: number, job: () => void): Timer => window.setTimeout(job, milliseconds);

export const every = (milliseconds: number, job: () => void): Timer => window.setInterval(job, milliseconds);

/** Ends a timer made by `after` or `every`; one that has run, or none, is fine too. */
export const cancel = (timer: Timer | undefined): void => window.clearTimeout(timer);
