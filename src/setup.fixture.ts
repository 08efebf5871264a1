import { vi } from 'vitest';
import { SECOND_TAP } from './core/ui/common/secondTap';
import { PATIENCE } from './patience.mjs';

// Runs before each file of tests: those of one window share its storage, where the last one's login leads to its service.
localStorage.clear();

// Nor does anybody in them tap by mistake, or need time to read.
SECOND_TAP.way = 0;
document.documentElement.style.setProperty('--unread', '0s');

/** What Chromium has and Safari 16.4 lacks: whatever counts on it fails here, too. */
const LACKING: [owner: object, ...names: string[]][] = [
  [URL, 'canParse', 'parse'],
  [AbortSignal, 'any'],
  [Blob.prototype, 'bytes'],
  [Response.prototype, 'bytes'],
  [ReadableStream, 'from'],
  [Element.prototype, 'getHTML', 'moveBefore', 'setHTMLUnsafe'],
  [HTMLElement.prototype, 'hidePopover', 'popover', 'showPopover', 'togglePopover'],
  [Document.prototype, 'startViewTransition'],
  [CanvasRenderingContext2D.prototype, 'reset'],
  [window, 'CloseWatcher', 'requestIdleCallback', 'scheduler'],
  [Navigator.prototype, 'connection', 'vibrate'],
];
for (const [owner, ...names] of LACKING) for (const name of names) Reflect.deleteProperty(owner, name);

const { waitFor, waitUntil } = vi;
const bePatient = (options?: Parameters<typeof waitFor>[1]) =>
  typeof options === 'number' ? options : { timeout: PATIENCE, ...options };
vi.waitFor = (check, options) => waitFor(check, bePatient(options));
vi.waitUntil = (check, options) => waitUntil(check, bePatient(options));

// A clock of the tests lets the browser go on after each timer. With one of the browser's own that takes 4 ms.
const { port1, port2 } = new MessageChannel();
const jobs: (() => void)[] = [];
port1.onmessage = () => jobs.shift()!();
Object.assign(window, {
  setImmediate(job: () => void) {
    jobs.push(job);
    port2.postMessage(null);
  },
});
