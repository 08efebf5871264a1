/** What a record of the service tells: it may write null for what it doesn't know. */
export const withoutNulls = <T extends object>(record: T | null | undefined): T =>
  Object.fromEntries(Object.entries(record ?? {}).filter(([, value]) => value !== null)) as T;
