import type { RequestFailure } from '#core/net/RequestFailure';

/** How a sign-in or load ends whose place another has taken, or whose user has signed out: nobody refused it. */
export const CANCELLED: RequestFailure = [undefined, -1, 'cancelled'];

export const isCancelled = ([, kind, code]: RequestFailure | []): boolean =>
  kind === CANCELLED[1] && code === CANCELLED[2];
