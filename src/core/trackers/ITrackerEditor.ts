import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ITracker } from './ITracker';

/** What the user may change of a tracker, apart from the tracker until the server has accepted it. */
export interface ITrackerEditor {
  getTracker(): ITracker;
  getIconId(): string | number | undefined;
  setIconId(iconId: string | number | undefined): void;
  getIconColor(): string | undefined;
  setIconColor(color: string | undefined): void;
  getName(): string;
  setName(name: string): void;
  getComment(): string | undefined;
  setComment(comment: string | undefined): void;
  /** Bits of `TrackerBlockedStatus`. */
  getBlockedStatus(): number;
  setBlockedStatus(status: number): void;
  /** Sends what differs from the tracker, then gives it to the tracker. */
  commit(): Outcome<[]>;
  /** Icon, name and comment only. */
  save(): Outcome<[], RequestFailure>;
  release(): void;
}
