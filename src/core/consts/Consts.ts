import { Classes } from '#core/system/Classes';
import { consts } from './constants';

/** Lets the constants table configure the classes. */
export class Consts {
  static {
    Classes.createClass(Consts, 'core.consts.Consts');
  }

  /**
   * Gives each constant that a class has and the table knows the table's value. A class calls it right
   * after its constants; one that is declared later keeps its own value. A value that the table reads
   * from the settings stays read from there.
   */
  static copyTo(
    classObject: object,
    memberCopyCallback?: (key: string, table: object, classObject: object) => void,
  ): void {
    for (const key of Object.keys(consts)) {
      if (!(key in classObject)) continue;
      if (memberCopyCallback) memberCopyCallback(key, consts, classObject);
      else Object.defineProperty(classObject, key, Object.getOwnPropertyDescriptor(consts, key)!);
    }
  }
}
