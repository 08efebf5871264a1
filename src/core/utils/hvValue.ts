/** Tests a value for presence. */
export const hvValue = {
  /** Only null and undefined are missing; false, 0 and an empty text are there. */
  isSet<T>(value: T): value is NonNullable<T> {
    return value !== null && value !== undefined;
  },
};
