import { Classes } from '#core/system/Classes';
import { pickKnown } from '#platform/settings';
import { type AppConsts, consts, optionalConsts } from './constants';

/** Lets the constants table configure the classes. */
export class Consts {
  static {
    Classes.createClass(Consts, 'core.consts.Consts');
  }

  private static readonly s_copies: ((keys: string[]) => void)[] = [];
  /** What a deployment sets, and nobody has read so far: many classes come only with their pages. */
  private static readonly s_unread = new Set<string>();

  /**
   * Gives each constant that a class has and the table knows the table's value. A class calls it right
   * after its constants; one that is declared later keeps its own value. A value that the table reads
   * from the settings stays read from there.
   */
  static copyTo(
    classObject: object,
    memberCopyCallback?: (key: string, table: object, classObject: object) => void,
  ): void {
    const copy = (keys: string[]) => {
      for (const key of keys) {
        if (!(key in classObject)) continue;
        Consts.s_unread.delete(key);
        if (memberCopyCallback) memberCopyCallback(key, consts, classObject);
        else Object.defineProperty(classObject, key, Object.getOwnPropertyDescriptor(consts, key)!);
      }
    };
    copy(Object.keys(consts));
    Consts.s_copies.push(copy);
  }

  /**
   * Takes the constants that a deployment sets, for the classes that stand already too. Of a record it may set a part.
   */
  static configure(values: object): void {
    const known = { ...optionalConsts, ...consts };
    const picked = pickKnown(values, { ...values, ...known });
    for (const [key, value] of picked) {
      if (!Object.hasOwn(known, key)) Consts.s_unread.add(key);
      const shipped: unknown = consts[key as keyof AppConsts];
      const isMade = typeof shipped === 'function';
      const isRecord = typeof value === 'object' && !Array.isArray(value);
      const changed = isRecord ? { ...(isMade ? shipped() : shipped), ...value } : value;
      Object.defineProperty(consts, key, {
        value: isMade ? () => changed : changed,
        configurable: true,
        enumerable: true,
        writable: true,
      });
    }
    for (const copy of Consts.s_copies) copy(picked.map(([key]) => key));
  }

  /** All classes of this deployment are there by now. */
  static tellUnread(): void {
    for (const key of Consts.s_unread)
      console.warn(`The settings have a constant that nobody reads: "${key}"`);
  }
}
