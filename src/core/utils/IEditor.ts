import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';

/** What listeners get with an editor's "committed". */
export type CommitResult = { success: true } | { success: false; args: unknown[] };

/**
 * Holds a record's edited fields until they are saved or dropped. It tells of "committing", "committed"
 * (with a `CommitResult`), "canceled" and "released"; after the last one it is done with.
 */
export interface IEditor extends Observable {
  /** Whether the server doesn't know the record yet. */
  getIsNew(): boolean;
  setIsNew(isNew: boolean): void;
  /** What a derived class says of it, and false until then. That a save has ended is told by "committed". */
  getIsCommitted(): boolean;
  /** Whether a save is under way. */
  getIsCommitting(): boolean;
  commit(): Outcome;
  cancel(): void;
  release(): void;
}
