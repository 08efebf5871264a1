import { Debug } from '#core/debug/Debug';
import { type AnyClass, Classes } from './Classes';

declare module './Classes' {
  namespace Classes {
    /** A class whose instances are set up by each of its mix-ins in turn. */
    function createMixedClass(setUp: ((...args: unknown[]) => void) | undefined, fullName: string): AnyClass;
    function mixin(mixed: AnyClass, mixinClass: AnyClass): void;
    function createMixedMethods(mixed: AnyClass, names?: string[]): void;
    /** Makes a class of a generic one for the parameters in `<…>`, a list of JSON members. */
    function instantiateGeneric<T extends object>(
      generic: (new (...args: never[]) => T) & { instantiate(created: AnyClass<T>): void },
      params: string,
    ): new (
      ...args: unknown[]
    ) => T;
  }
}

/**
 * Classes that are put together while the application runs, for whoever gets their parts from a table. The house
 * itself has the language's own: a second base is a function that extends the first.
 */
Object.assign(Classes, {
  createMixedClass(setUp: ((...args: unknown[]) => void) | undefined, fullName: string): AnyClass {
    class Mixed {
      static readonly mixins: AnyClass[] = [];

      constructor(...args: unknown[]) {
        setUp?.apply(this, args);
        for (const mixin of Mixed.mixins) Object.assign(this, Reflect.construct(mixin, args));
      }
    }
    Object.assign(Mixed.prototype, { isMixed: true, mixins: Mixed.mixins });
    return Classes.createClass(Mixed, fullName);
  },

  mixin(mixed: AnyClass, mixinClass: AnyClass): void {
    Classes.inherit(mixed, mixinClass);
    (members(mixed).mixins as AnyClass[]).push(mixinClass);
  },

  createMixedMethods(mixed: AnyClass, names: string[] = []): void {
    for (const name of names) {
      const callAll = function (this: { mixins: AnyClass[] }, ...args: unknown[]): void {
        for (const mixin of this.mixins) (members(mixin)[name] as () => void).apply(this, args as []);
      };
      members(mixed)[name] = Object.assign(callAll, { isMixed: true });
    }
  },

  instantiateGeneric(
    generic: (new (
      ...args: unknown[]
    ) => object) & { className: string; instantiate(created: AnyClass): void },
    params: string,
  ): AnyClass {
    Debug.assert(/^<.*>$/s.test(params), 'instantiateGeneric: parameters stand in <>');
    const created = class extends generic {};
    Classes.createClass(created, generic.className, params);
    members(created).genericParams = JSON.parse(`{${params.slice(1, -1)}}`);
    generic.instantiate(created);
    return created;
  },
});

const members = (cls: AnyClass): Record<string, unknown> => cls.prototype as Record<string, unknown>;
