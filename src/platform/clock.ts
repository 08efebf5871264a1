/** Timers and clocks. The globals are read at call time, so that a test can put its own clock in their place. */

export type Timer = number;

/** Milliseconds by which a phone's two clocks drift apart by themselves, and by which it may be ahead of a server. */
const DRIFT = 1000;
const TOLERANCE = 60_000;

/** Milliseconds for which the phone was awake since the page was opened: a browser's stopwatch sleeps with it. */
export const awake = (): number => performance.now();

/** By how much the time of day is ahead of that. */
const readLead = (): number => Date.now() - awake();

let lead = readLead();
let slept = 0;

/**
 * Milliseconds since the page was opened; never runs backwards. In a phone that sleeps timers stand still, too: what has
 * to end while nobody looks, such as the time without a lock, is measured by this.
 */
export function elapsed(): number {
  const jump = readLead() - lead;
  if (Math.abs(jump) > DRIFT) {
    lead += jump;
    slept += Math.max(jump, 0);
  }
  return awake() + slept;
}

/** What time it was when the page was opened, as far as a server has told it. */
let start: number | undefined;

export const isTimeTold = (): boolean => start !== undefined;

/** Milliseconds since 1970. The phone's own clock may be wrong, or set on the way: what a server has told counts. */
export const now = (): number => (start === undefined ? Date.now() : Math.floor(start + elapsed()));

/**
 * A server has told what time it is; it was asked at that moment by `elapsed`. The phone may have slept before it read
 * the answer, so a clock that is ahead by no more than that may be right.
 */
export function tellTime(time: number, asked = elapsed()): void {
  start ??= Date.now() - elapsed();
  const ahead = start + elapsed() - time;
  if (ahead < 0 || ahead > elapsed() - asked + TOLERANCE) start -= ahead;
}

export const after = (milliseconds: number, job: () => void): Timer => window.setTimeout(job, milliseconds);

export const every = (milliseconds: number, job: () => void): Timer => window.setInterval(job, milliseconds);

/** Ends a timer made by `after` or `every`; one that has run, or none, is fine too. */
export const cancel = (timer: Timer | undefined): void => window.clearTimeout(timer);
