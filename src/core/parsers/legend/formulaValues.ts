/** How formulas read the values they work on. The unset value is `undefined`. */

const OTHER_NOTATION = /^\s*0[box]/i;

/** Only decimal numbers count as such; a list, a picture and the unset value are none. */
export function toNumber(value: unknown): number {
  if (value === undefined || typeof value === 'object') return Number.NaN;
  return OTHER_NOTATION.test(String(value)) ? Number.NaN : Number(value);
}

export function toText(value: unknown): string {
  if (typeof value === 'object') return JSON.stringify(value);
  return value === undefined ? '' : String(value);
}

export function add(a: unknown, b: unknown): unknown {
  const isText = typeof a === 'string' || typeof b === 'string';
  return isText ? toText(a) + toText(b) : toNumber(a) + toNumber(b);
}

export const isPlain = (value: unknown): value is string | number | boolean =>
  value !== undefined && typeof value !== 'object';

/** A truth value, a number and a text compare with each other as numbers. */
export function isEqual(a: unknown, b: unknown): boolean {
  const isMixed = typeof a !== typeof b && isPlain(a) && isPlain(b);
  return isMixed ? toNumber(a) === toNumber(b) : a === b;
}

/** Below 0, 0 or above it, as texts or as numbers; not a number when the two don't compare. */
export function compare(a: unknown, b: unknown): number {
  const isText = typeof a === 'string' && typeof b === 'string';
  return isText ? compareAlike(a, b) : compareAlike(toNumber(a), toNumber(b));
}

function compareAlike<T extends string | number>(a: T, b: T): number {
  if (a === b) return 0;
  if (a < b) return -1;
  return a > b ? 1 : Number.NaN;
}

/** An element of a list, counted from 0. */
export function getElement(list: unknown, index: unknown): unknown {
  if (list === undefined) throw new Error('an element of nothing');
  return Array.isArray(list) ? (list[toNumber(index)] ?? undefined) : undefined;
}
