import { onResume } from './lifecycle';

/** Hears when the phone is turned. Answers how to stop. */
export function onOrientationChange(listener: () => void): () => void {
  const query = window.matchMedia('(orientation: landscape)');
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
}

export const getWindowSize = (): { width: number; height: number } => ({
  width: window.innerWidth,
  height: window.innerHeight,
});

/** The whole screen, whatever part of it the application has. */
export const getScreenSize = (): { width: number; height: number } => window.screen;

const lessMotion = window.matchMedia('(prefers-reduced-motion: reduce)');

export const prefersLessMotion = (): boolean => lessMotion.matches;

let lock: Promise<WakeLockSentinel | undefined> | undefined;
let stopRenewing: (() => void) | undefined;

const takeLock = (): void => {
  lock = navigator.wakeLock?.request('screen').catch(() => undefined);
};

/** Keeps the screen on, or lets it go dark again. Phones that can't do it go on as they are. */
export function keepAwake(enable: boolean): void {
  if (enable === Boolean(stopRenewing)) return;
  if (enable) {
    takeLock();
    // The browser takes the lock away from a page that is covered.
    stopRenewing = onResume(takeLock);
  } else {
    stopRenewing?.();
    stopRenewing = undefined;
    lock?.then((sentinel) => sentinel?.release());
  }
}
