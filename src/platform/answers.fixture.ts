import { vi } from 'vitest';

/** What was asked of a server, and what is being read of its answer. */
const underWay = new Set<Promise<unknown>>();

function follow<T>(answer: Promise<T>): Promise<T> {
  const end = () => underWay.delete(answer);
  underWay.add(answer);
  answer.then(end, end);
  return answer;
}

const { fetch } = window;
window.fetch = (...request) => follow(fetch(...request));
const { text, blob, arrayBuffer } = Response.prototype;
Object.assign(Response.prototype, {
  text(this: Response) {
    return follow(text.call(this));
  },
  blob(this: Response) {
    return follow(blob.call(this));
  },
  arrayBuffer(this: Response) {
    return follow(arrayBuffer.call(this));
  },
});

/** For tests: whether an answer is still on its way. */
export const isAwaiting = (): boolean => underWay.size > 0;

/** For tests: waits until every answer has come, and whoever asked has heard of it. */
export const answered = (): Promise<boolean> => vi.waitUntil(() => !isAwaiting(), { interval: 1 });

/**
 * For tests with a clock of their own: lets it run until something holds. It stops for each answer, since a busy
 * machine would bring it too late.
 */
export const hurryUntil = (check: () => unknown): Promise<void> =>
  vi.waitFor(
    async () => {
      for (let step = 0; step < 20 && !isAwaiting(); step++) await vi.advanceTimersByTimeAsync(100);
      await check();
    },
    { interval: 5 },
  );
