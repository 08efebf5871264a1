import { Classes } from '#core/system/Classes';

/** Comparisons for sorting: -1, 0 or 1. */
export class StringUtils {
  static {
    Classes.createClass(StringUtils, 'core.utils.StringUtils');
  }

  static compare<T extends string | number>(a: T, b: T): number {
    if (a < b) return -1;
    return b < a ? 1 : 0;
  }

  static compareNoCase(a: string, b: string): number {
    return StringUtils.compare(a.toLowerCase(), b.toLowerCase());
  }
}
