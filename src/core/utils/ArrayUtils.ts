import { Classes } from '#core/system/Classes';
import { looselyEqual } from './looselyEqual';

type Missing = null | undefined;

/** Comparison of arrays, searches in them, and bytes as text. */
export class ArrayUtils {
  static {
    Classes.createClass(ArrayUtils, 'core.utils.ArrayUtils');
  }

  static areArraysEqual(a: readonly unknown[] | Missing, b: readonly unknown[] | Missing): boolean {
    if (!a || !b) return !a && !b;
    return a.length === b.length && a.every((value, index) => looselyEqual(value, b[index]));
  }

  static findByGetter<K extends PropertyKey, T extends Record<K, () => unknown>>(
    array: readonly T[] | Missing,
    getterName: K,
    value: unknown,
  ): T | null {
    return array?.find((item) => looselyEqual(item[getterName](), value)) ?? null;
  }

  static findByValue<T>(array: readonly T[] | Missing, fieldName: keyof T, value: unknown): T | null {
    return array?.find((item) => looselyEqual(item[fieldName], value)) ?? null;
  }

  /** The values in that base, at least two digits each: `0a 1f ff`. */
  static uint8ArrayJoin(bytes: ArrayLike<number> | Missing, separator?: string | null, base = 16): string {
    const texts = Array.from(bytes ?? [], (byte) => byte.toString(base || 16).padStart(2, '0'));
    return texts.join(separator ?? ' ');
  }

  static uint8ToArray(bytes: ArrayLike<number> | Missing): number[] | null {
    return bytes ? Array.from(bytes) : null;
  }
}
