import type { Outcome } from './Deferred';

/** Asks once for all who want to know, also while the answer is on its way; after a failure anew. */
export function shareAnswer<O extends Outcome>(ask: () => O): () => O {
  let answer: O | undefined;
  return () => {
    if (!answer || answer.state() === 'rejected') answer = ask();
    return answer;
  };
}
