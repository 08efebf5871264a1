import { Debug } from '#core/debug/Debug';
import { appDomain, type Namespace } from './appDomain';

/** Any class, abstract ones included. */
// biome-ignore lint/suspicious/noExplicitAny: a class of whatever arguments
export type AnyClass<T = object> = abstract new (...args: any[]) => T;

/** The run-time value of an interface: the names of its operations, and what `is` asks for. */
export interface Interface<T = unknown> {
  readonly isInterface: true;
  readonly interfaceName?: string;
  readonly protoChain: object[];
  readonly prototype: Members;
  /** Only for the compiler: the type that an object of this interface has. */
  readonly of?: T;
}

type Members = Record<string, unknown>;
type Operation = ((this: unknown, ...args: unknown[]) => unknown) & { isAbstract?: true };

interface Named {
  shortClassName: string;
  className: string;
  nsName: string;
  ns: Namespace;
}

const IDENTITY = new Set(['constructor', 'protoChain', 'className', 'shortClassName', 'ns', 'nsName']);

const isInterface = (value: unknown): value is Interface => (value as Interface)?.isInterface === true;

const isAbstract = (member: unknown): boolean => (member as Operation)?.isAbstract === true;

const table = (cls: AnyClass): Members => cls.prototype as Members;

const ownChain = (cls: AnyClass | Interface): object[] => {
  if (isInterface(cls)) return cls.protoChain;
  const members = table(cls);
  if (!Object.hasOwn(members, 'protoChain')) {
    const inherited = (members.protoChain as object[] | undefined) ?? [];
    Object.defineProperty(members, 'protoChain', { value: [members, ...inherited] });
  }
  return members.protoChain as object[];
};

/** Copies what the child does not have: its own members, and what it got before, stay. */
const copyMissing = (child: object, parent: object): void => {
  for (const name of Object.getOwnPropertyNames(parent)) {
    if (IDENTITY.has(name)) continue;
    const standing = (child as Members)[name];
    if (standing !== undefined && !isAbstract(standing)) continue;
    Object.defineProperty(child, name, Object.getOwnPropertyDescriptor(parent, name)!);
  }
  const base = Object.getPrototypeOf(parent);
  if (base !== Object.prototype && base !== Function.prototype) copyMissing(child, base);
};

/**
 * Names classes and interfaces in the tree of names and answers what an object is. Inheritance itself
 * is the language's `extends`; a second base, or an interface asked for at run time, joins by `inherit`.
 */
export class Classes {
  static createInterface<T>(names: readonly (keyof T & string)[], fullName?: string): Interface<T> {
    const members: Members = {};
    for (const name of names) {
      const placeholder: Operation = () => {
        Debug.trace();
        throw new Error(`You must define this method: ${name}`);
      };
      placeholder.isAbstract = true;
      members[name] = placeholder;
    }
    const created: Interface<T> = {
      isInterface: true,
      interfaceName: fullName,
      prototype: members,
      protoChain: [members],
    };
    if (fullName) {
      const parts = fullName.split('.');
      const shortName = parts.pop()!;
      appDomain.createNamespace(parts.join('.'))[shortName] = created;
    }
    return created;
  }

  /** Names a class; the first line of its body: `static { Classes.createClass(Task, 'core.utils.Task'); }`. */
  static createClass<C extends AnyClass>(cls: C, fullName?: string, genericSuffix = ''): C {
    ownChain(cls);
    if (fullName) {
      const parts = fullName.split('.');
      const shortClassName = parts.pop()! + genericSuffix;
      const nsName = parts.join('.');
      const identity: Named = {
        shortClassName,
        className: fullName + genericSuffix,
        nsName,
        ns: appDomain.createNamespace(nsName),
      };
      for (const [name, value] of Object.entries(identity)) {
        Object.defineProperty(cls, name, { value, configurable: true });
        Object.defineProperty(cls.prototype, name, { value, configurable: true });
      }
      identity.ns[shortClassName] = cls;
    }
    return cls;
  }

  /** Gives a class (or interface) an interface, or the members of a further class; what it defines itself stays. */
  static inherit(child: AnyClass | Interface, parent: AnyClass | Interface): void {
    Debug.assert(parent, 'inherit: no parent');
    copyMissing(child.prototype, parent.prototype);
    if (!isInterface(parent)) copyMissing(child, parent);
    ownChain(child).push(...ownChain(parent));
  }

  static aggregate(classOrObject: object, name: string, operation: Operation): void {
    const target = typeof classOrObject === 'function' ? table(classOrObject as AnyClass) : classOrObject;
    (target as Members)[name] = operation;
  }

  static is<T>(object: unknown, type: AnyClass<T> | Interface<T>): object is T;
  static is(object: unknown, type: string): boolean;
  static is(object: unknown, type: AnyClass | Interface | string): boolean {
    const found = appDomain.getClass(type) as AnyClass | Interface | undefined;
    if (!found || object === null || object === undefined) return false;
    return ((object as Members).protoChain as object[] | undefined)?.includes(found.prototype) ?? false;
  }

  /** Takes an option record: `timeout` goes to `m_timeout`, if there is such a member; unset values are left out. */
  static addMembers(instance: object, options?: object | null, addIfNotSet = false): void {
    const members = instance as Members;
    for (const [key, value] of Object.entries(options ?? {})) {
      const name = `m_${key}`;
      if (value === null || value === undefined || !(name in members)) continue;
      if (addIfNotSet && members[name]) continue;
      members[name] = value;
    }
  }

  static getInterfaceMethodNames(type: unknown): string[] | undefined {
    if (!isInterface(type)) return undefined;
    return Object.keys(type.prototype);
  }
}

Classes.createClass(Classes, 'core.system.Classes');
