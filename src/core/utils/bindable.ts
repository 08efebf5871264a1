import type { Outcome } from '#core/base/Deferred';
import { tell } from '#core/base/tell';
import { Debug } from '#core/debug/Debug';
import type { Watcher } from '#core/helpers/CallDesc';

// biome-ignore lint/suspicious/noExplicitAny: an operation of whatever arguments
export type Operation = (...args: any[]) => any;

/** Decides when a bound member runs: the member follows as soon as its outcome is resolved. */
type AsyncCallController = (name: string, args: unknown[]) => Outcome;

/** An operation fixed to its object, so that it can be handed out, and told of after each call. */
export interface BoundOperation extends Operation {
  isBindable: true;
  asyncCallController?: AsyncCallController;
  /** The watchers in the order in which they came, each with the objects on whose behalf it watches. */
  watchers?: Map<Watcher, object[]>;
}

export const isBound = (value: unknown): value is BoundOperation =>
  (value as BoundOperation)?.isBindable === true;

/**
 * Binds an operation to an object. Given the name of a member, the bound one takes that member's place
 * on this one object and can be watched.
 */
export function bindable<T extends object, K extends keyof T & string>(
  object: T,
  name: K,
  asyncCallController?: AsyncCallController,
): T[K] & BoundOperation;
export function bindable<F extends Operation>(object: object, operation: F): F & BoundOperation;
export function bindable(
  object: object,
  nameOrOperation: string | Operation,
  asyncCallController?: AsyncCallController,
): BoundOperation {
  if (typeof nameOrOperation !== 'string') {
    if (isBound(nameOrOperation)) return nameOrOperation;
    return Object.assign(nameOrOperation.bind(object) as Operation, { isBindable: true as const });
  }
  const members = object as Record<string, Operation>;
  const member = members[nameOrOperation];
  Debug.assert(member, `bindable: no member ${nameOrOperation}`);
  if (isBound(member)) {
    member.asyncCallController = asyncCallController;
    return member;
  }
  const run = (args: unknown[]): unknown => {
    const ret = member.apply(object, args);
    if (bound.watchers?.size) tellWatchers(object, bound, ret, args);
    return ret;
  };
  const bound: BoundOperation = Object.assign(
    (...args: unknown[]) => {
      const controller = bound.asyncCallController;
      return controller ? controller(nameOrOperation, args).done(() => run(args)) : run(args);
    },
    { isBindable: true as const, asyncCallController },
  );
  members[nameOrOperation] = bound;
  return bound;
}

/** A watch that one of the watchers ends is not told of the call any more. */
function tellWatchers(target: object, bound: BoundOperation, ret: unknown, args: unknown[]): void {
  for (const [watcher, currentTargets] of [...(bound.watchers ?? [])]) {
    for (const currentTarget of [...currentTargets]) {
      const isWatching = bound.watchers?.get(watcher)?.includes(currentTarget);
      if (isWatching) tell(watcher, { target, currentTarget, ret, args });
    }
  }
}
