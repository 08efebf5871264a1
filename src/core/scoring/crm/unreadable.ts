import { rejected } from '#core/base/Deferred';

/** How a request ends whose answer lacks what was asked for. */
export const unreadable = () =>
  rejected(undefined, 'exception', 'Error', 'The answer tells nothing of the trip');
