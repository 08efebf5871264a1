/** Servers write numbers as texts, or leave a value out: 5 equals '5', and a missing value equals null. */
export function looselyEqual(a: unknown, b: unknown): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: the language's own loose comparison is the one meant
  return a == b;
}
