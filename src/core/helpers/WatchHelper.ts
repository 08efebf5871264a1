import { Debug } from '#core/debug/Debug';
import { Classes } from '#core/system/Classes';
import { type BoundOperation, bindable, isBound, type Operation } from '#core/utils/bindable';
import type { Watcher } from './CallDesc';

interface Step {
  name: string;
  isGetter: boolean;
}

interface Path {
  steps: Step[];
  /** The watched name at the end. */
  name: string;
}

interface Chain {
  path: string;
  watcher: Watcher;
  /** Where the path begins: on behalf of this object its watcher hears of every call. */
  origin: object;
  /** How to end the watch that was placed on each object along the path. */
  stops: (() => void)[];
}

type Members = Record<string, unknown>;

const paths = new Map<string, Path>();
const chainsOf = new WeakMap<object, Chain[]>();

const parse = (text: string): Path => {
  let path = paths.get(text);
  if (!path) {
    const parts = text.split('.');
    const name = parts.pop()!;
    const steps = parts.map((part) =>
      part.endsWith('()') ? { name: part.slice(0, -2), isGetter: true } : { name: part, isGetter: false },
    );
    path = { steps, name };
    paths.set(text, path);
  }
  return path;
};

/** A getter's name stands for the setter that changes what it reads. */
const toOperation = (object: object, name: string): string | undefined => {
  const property = /^get(.*)$/.exec(name)?.[1];
  const names = property === undefined ? [name] : [`__set${property}`, `set${property}`];
  return names.find((one) => one in object);
};

const follow = (object: object, step: Step): object | undefined => {
  const member = (object as Members)[step.name];
  return (step.isGetter ? (member as Operation).call(object) : member) as object | undefined;
};

const register = (operation: string, target: object, currentTarget: object, watcher: Watcher): void => {
  const member = (target as Members)[operation];
  const bound = isBound(member) ? member : bindable(target as Record<string, Operation>, operation);
  bound.watchers ??= new Map();
  const currentTargets = bound.watchers.get(watcher);
  if (!currentTargets) bound.watchers.set(watcher, [currentTarget]);
  else if (!currentTargets.includes(currentTarget)) currentTargets.push(currentTarget);
};

const unregister = (operation: string, target: object, currentTarget: object, watcher: Watcher): void => {
  const { watchers } = (target as Members)[operation] as BoundOperation;
  const left = watchers?.get(watcher)?.filter((one) => one !== currentTarget);
  if (!watchers || !left) return;
  if (left.length) watchers.set(watcher, left);
  else watchers.delete(watcher);
};

/** Places the watches of a path anew from one of its steps on, as far as there are objects. */
const build = (chain: Chain, from: number, start: object | undefined): void => {
  for (const stop of chain.stops.splice(from)) stop();
  const { steps, name } = parse(chain.path);
  const watch = (object: object, operation: string | undefined, watcher: Watcher): void => {
    if (operation) register(operation, object, chain.origin, watcher);
    chain.stops.push(() => operation && unregister(operation, object, chain.origin, watcher));
  };
  let object = start;
  for (let index = from; object && index < steps.length; index++) {
    const [target, step] = [object, steps[index]];
    watch(target, step.isGetter ? toOperation(target, step.name) : undefined, (call) => {
      // The next object was exchanged.
      build(chain, index + 1, follow(target, step));
      chain.watcher(call);
    });
    object = follow(target, step);
  }
  if (object) watch(object, toOperation(object, name), chain.watcher);
};

/** What can be watched on an object: one of its operations, or a path that leads on from it. */
export type Watched<T> = (keyof T & string) | `${string}.${string}`;

/**
 * Lets an object hear of the calls of another's operations, right after each call. A getter's name
 * watches the matching setter; a path such as `getTracker().getRoutePoint` follows the objects along it.
 */
export class WatchHelper {
  static {
    Classes.createClass(WatchHelper, 'core.helpers.WatchHelper');
  }

  static addWatch<T extends object>(path: Watched<T>, object: T | null | undefined, watcher: Watcher): void {
    if (!object) return;
    Debug.assert(watcher, `addWatch: no watcher for ${path}`);
    const { steps, name } = parse(path);
    if (!steps.length) {
      const operation = toOperation(object, name);
      if (operation) register(operation, object, object, watcher);
      return;
    }
    const chains = chainsOf.get(object) ?? [];
    if (chains.some((chain) => chain.path === path && chain.watcher === watcher)) return;
    const chain: Chain = { path, watcher, origin: object, stops: [] };
    chainsOf.set(object, [...chains, chain]);
    build(chain, 0, object);
  }

  static removeWatch<T extends object>(
    path: Watched<T>,
    object: T | null | undefined,
    watcher: Watcher,
  ): void {
    const parsed = paths.get(path);
    if (!object || !parsed) return;
    if (!parsed.steps.length) {
      const operation = toOperation(object, parsed.name);
      if (operation) unregister(operation, object, object, watcher);
      return;
    }
    const chains = chainsOf.get(object) ?? [];
    const chain = chains.find((one) => one.path === path && one.watcher === watcher);
    if (!chain) return;
    chainsOf.set(
      object,
      chains.filter((one) => one !== chain),
    );
    build(chain, 0, undefined);
  }
}
