import type { RequestFailure } from './RequestFailure';

/** How a request ends whose place another has taken, or whose session is over: nobody refused it, and nobody is told. */
export const CANCELLED: RequestFailure = [undefined, -1, 'cancelled'];

/** Whether nobody has answered, or somebody else: the service has not refused anything. */
export const isOutage = ([, kind]: RequestFailure | []): boolean =>
  kind === 'httpError' || kind === 'exception';

export const isCancelled = ([, kind, code]: RequestFailure | []): boolean =>
  kind === CANCELLED[1] && code === CANCELLED[2];
