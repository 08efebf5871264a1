/** One call of a watched operation, as its watchers are told of it. */
export interface CallDesc<T = unknown> {
  /** The object whose operation ran. */
  target: T;
  /** The object on which the watch was placed; for a watched path, where the path starts. */
  currentTarget: object;
  ret: unknown;
  args: unknown[];
}

export type Watcher = (call: CallDesc) => void;
