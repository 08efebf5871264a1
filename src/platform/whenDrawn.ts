import { after, awake } from './clock';

/** Milliseconds that jobs may take together between two frames. */
const TIME = 5;

/** A frame that was drawn in fewer milliseconds leaves room for a job. */
const QUICK = 10;

/** Milliseconds to wait for a frame: a page that nobody sees draws none. */
const PATIENCE = 100;

const jobs: (() => void)[] = [];
let isAwaiting = false;

function awaitFrame(): void {
  isAwaiting = true;
  let isDue = true;
  const run = () => {
    if (!isDue) return;
    isDue = false;
    work();
  };
  after(PATIENCE, run);
  // To draw what a long job has changed may take as long as the job: the next one waits until a frame was quick.
  const follow = () =>
    requestAnimationFrame(() => {
      const start = awake();
      after(0, () => {
        if (awake() - start < QUICK) run();
        else if (isDue) follow();
      });
    });
  follow();
}

function work(): void {
  const end = awake() + TIME;
  try {
    while (jobs.length && awake() < end) jobs.shift()!();
  } finally {
    isAwaiting = false;
    if (jobs.length) awaitFrame();
  }
}

/**
 * Does a job when the screen has been drawn, and after those that already wait for that. So a slow phone draws between
 * two long ones, and a fast one does many at once.
 */
export function whenDrawn(job: () => void): void {
  jobs.push(job);
  if (!isAwaiting) awaitFrame();
}
