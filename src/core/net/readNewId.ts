import { type Outcome, rejected, resolved } from '#core/base/Deferred';
import type { RequestFailure } from './RequestFailure';

/** The id that the service has given to a new record. Without one it could be neither changed nor deleted any more. */
export const readNewId = (entry?: { id?: string }): Outcome<[string], RequestFailure> =>
  entry?.id ? resolved(String(entry.id)) : rejected(undefined, 'exception', 'no id');
