import { Classes } from '#core/system/Classes';
import { type AppConsts, consts } from './constants';

/** Lets the constants table configure the classes. */
export class Consts {
  static {
    Classes.createClass(Consts, 'core.consts.Consts');
  }

  private static readonly s_copies: ((keys: string[]) => void)[] = [];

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
        if (memberCopyCallback) memberCopyCallback(key, consts, classObject);
        else Object.defineProperty(classObject, key, Object.getOwnPropertyDescriptor(consts, key)!);
      }
    };
    copy(Object.keys(consts));
    Consts.s_copies.push(copy);
  }

  /** Takes the constants that a deployment sets, for the classes that stand already too. */
  static configure(values: Partial<AppConsts>): void {
    for (const [key, value] of Object.entries(values)) {
      // Settings hold plain values only, also where the table has an operation or reads a key from elsewhere.
      const isMade = typeof consts[key as keyof AppConsts] === 'function' && typeof value !== 'function';
      Object.defineProperty(consts, key, {
        value: isMade ? () => value : value,
        configurable: true,
        enumerable: true,
        writable: true,
      });
    }
    for (const copy of Consts.s_copies) copy(Object.keys(values));
  }
}
