import { cancel, elapsed, every, type Timer } from '#platform/clock';

const FRAME_TIME = 10;
const WINDOW_TIME = 1000;

let fpsLabel: HTMLElement | undefined;
let fpsTimer: Timer | undefined;

/** Thin wrappers over the console, and a frame counter for development. */
export class Debug {
  static log(...args: unknown[]): void {
    console.log(...args);
  }

  static info(...args: unknown[]): void {
    console.info(...args);
  }

  static debug(...args: unknown[]): void {
    console.debug(...args);
  }

  static warn(...args: unknown[]): void {
    console.warn(...args);
  }

  static error(...args: unknown[]): void {
    console.error(...args);
  }

  static trace(...args: unknown[]): void {
    console.trace(...args);
  }

  /** Reports a broken assumption; the program goes on. */
  static assert(condition: unknown, ...message: unknown[]): void {
    console.assert(Boolean(condition), ...message);
  }

  static showFps(enable: boolean): void {
    cancel(fpsTimer);
    if (!enable) {
      fpsLabel?.replaceChildren();
      return;
    }
    if (!fpsLabel) {
      fpsLabel = document.createElement('div');
      fpsLabel.style.cssText = 'position:absolute;right:10px;top:10px;color:red;z-index:100';
      document.body.append(fpsLabel);
    }
    fpsLabel.textContent = ' ';
    let frames = 0;
    let start = elapsed();
    fpsTimer = every(FRAME_TIME, () => {
      frames++;
      const passed = elapsed() - start;
      if (passed < WINDOW_TIME || !fpsLabel) return;
      fpsLabel.textContent = ((frames * WINDOW_TIME) / passed).toFixed(3);
      frames = 0;
      start = elapsed();
    });
  }
}
