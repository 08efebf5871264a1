import { Debug } from '#core/debug/Debug';

/** A class whose set-up waits until every field of its derived classes stands. */
export interface Constructable {
  construct(...args: never[]): void;
}

/**
 * Makes an object and runs its `construct`. A constructor of a base class runs before the fields of a
 * derived class are initialised and would have its work overwritten by them; `construct` runs after.
 */
export function create<T extends Constructable>(type: new () => T, ...args: Parameters<T['construct']>): T {
  // Without a name of its own a class takes that of its base, and so its options and templates.
  Debug.assert(Object.hasOwn(type.prototype, 'className'), `${type.name} is not registered by a name`);
  const made = new type();
  made.construct(...args);
  return made;
}
