import { after, awake, cancel, type Timer } from './clock';

/** Milliseconds that jobs may take together between two frames. */
const TIME = 5;

/** A frame that was drawn in fewer milliseconds leaves room for a job. */
const QUICK = 10;

/** Milliseconds to wait for a frame: a page that nobody sees draws none. */
const PATIENCE = 100;

const jobs: (() => void)[] = [];
/** Runs while jobs wait for a frame, and ends their patience. */
let timer: Timer | undefined;

function awaitFrame(): void {
  const own = after(PATIENCE, work);
  timer = own;
  // To draw what a long job has changed may take as long as the job: the next one waits until a frame was quick.
  const follow = () =>
    requestAnimationFrame(() => {
      const start = awake();
      after(0, () => {
        if (own !== timer) return;
        if (awake() - start < QUICK) work();
        else follow();
      });
    });
  follow();
}

function work(): void {
  cancel(timer);
  const end = awake() + TIME;
  try {
    while (jobs.length && awake() < end) jobs.shift()!();
  } finally {
    timer = undefined;
    if (jobs.length) awaitFrame();
  }
}

/**
 * Does a job when the screen has been drawn, and after those that already wait for that. So a slow phone draws between
 * two long ones, and a fast one does many at once.
 */
export function whenDrawn(job: () => void): void {
  jobs.push(job);
  if (timer === undefined) awaitFrame();
}
