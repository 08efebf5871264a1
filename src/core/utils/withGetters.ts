import type { AnyClass } from '#core/system/Classes';

/** What each getter answers: the member of the entry that stands behind its name. */
export type Getters<Entry, Names extends Record<string, keyof Entry>> = {
  [Getter in keyof Names]: () => Entry[Names[Getter]];
};

/**
 * The base of a record with many plain getters: with `{ getTrips: 'trips' }`, `getTrips()` answers
 * `m_entry.trips`. The entry given here stands until one is loaded.
 */
export function withGetters<
  Entry extends object,
  const Names extends Record<string, keyof Entry>,
  B extends AnyClass = AnyClass,
>(entry: Entry, names: Names, Base = class {} as AnyClass as B) {
  abstract class Recorded extends Base {
    protected m_entry = { ...entry };
  }
  for (const [getter, name] of Object.entries(names)) {
    const value = function (this: Recorded) {
      return this.m_entry[name];
    };
    Object.defineProperty(Recorded.prototype, getter, { value, writable: true, configurable: true });
  }
  return Recorded as typeof Recorded & AnyClass<Getters<Entry, Names>>;
}
