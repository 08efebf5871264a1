import { Classes } from '#core/system/Classes';
import { StringUtils } from './StringUtils';

type Comparison<K extends PropertyKey, V> = (x: Record<K, V>, y: Record<K, V>) => number;

/** Makes comparisons of items by one of their fields. */
export class ItemSorter {
  static {
    Classes.createClass(ItemSorter, 'core.utils.ItemSorter');
  }

  static stringNoCaseAsc<K extends PropertyKey>(key: K): Comparison<K, string> {
    return (x, y) => StringUtils.compareNoCase(x[key], y[key]);
  }

  static stringNoCaseDesc<K extends PropertyKey>(key: K): Comparison<K, string> {
    return (x, y) => StringUtils.compareNoCase(y[key], x[key]);
  }

  static numericAsc<K extends PropertyKey>(key: K): Comparison<K, number> {
    return (x, y) => x[key] - y[key];
  }

  static numericDesc<K extends PropertyKey>(key: K): Comparison<K, number> {
    return (x, y) => y[key] - x[key];
  }

  /** Sorts by the rank that `order` gives each value. */
  static reorderedEnum<K extends PropertyKey, V extends PropertyKey>(
    key: K,
    order: Record<V, number>,
  ): Comparison<K, V> {
    return (x, y) => order[x[key]] - order[y[key]];
  }

  static compareAsc<K extends PropertyKey>(key: K): Comparison<K, string | number> {
    return (x, y) => StringUtils.compare(x[key], y[key]);
  }

  static compareDesc<K extends PropertyKey>(key: K): Comparison<K, string | number> {
    return (x, y) => StringUtils.compare(y[key], x[key]);
  }
}
