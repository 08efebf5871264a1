import { appDomain } from '#core/system/appDomain';

/** By the end of their getters' and setters' names: the key of each, and its value until one is stored. */
type Numbers = Record<string, readonly [key: string, value: number]>;

type Accessors<Names extends string> = Record<`get${Names}`, () => number> &
  Record<`set${Names}`, (value: number) => void>;

/**
 * The base of a record of numbers that the phone keeps: with `{ CooldownMS: ['cooldownMS', 0] }` it has
 * `getCooldownMS()` and `setCooldownMS(value)`. What is stored is read once, when the record is made.
 */
export function withStoredNumbers<const Table extends Numbers>(table: Table) {
  class Stored {
    readonly m_numbers = new Map<string, number>();

    constructor() {
      for (const [key, value] of Object.values(table)) {
        const stored = Number.parseFloat(appDomain.app.getLocalStorage().getItem(key) ?? '');
        this.m_numbers.set(key, Number.isNaN(stored) ? value : stored);
      }
    }
  }
  for (const [name, [key]] of Object.entries(table)) {
    const get = function (this: Stored) {
      return this.m_numbers.get(key);
    };
    const set = function (this: Stored, value: number) {
      if (Number.isNaN(value) || value === this.m_numbers.get(key)) return;
      this.m_numbers.set(key, value);
      appDomain.app.getLocalStorage().setItem(key, value);
    };
    Object.assign(Stored.prototype, { [`get${name}`]: get, [`set${name}`]: set });
  }
  return Stored as unknown as new () => Accessors<keyof Table & string>;
}
