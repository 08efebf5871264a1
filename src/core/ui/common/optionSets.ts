import { appDomain } from '#core/system/appDomain';

declare module '#core/system/appDomain' {
  interface AppDomain {
    /** The option sets of each control class, by the class's full name. */
    uiOptions: Record<string, UiOptionSets>;
  }
}

/** How a state shows: its style class; `dynamic` for one that the class itself does not declare. */
interface UiStateParams {
  css?: string;
  dynamic?: boolean;
}

export interface UiStates {
  order?: string[];
  params?: Record<string, UiStateParams>;
}

/** One way to configure a control class. Further keys fill the control's members. */
export interface UiOptionSet {
  css?: string;
  states?: UiStates;
  skin?: string;
  [member: string]: unknown;
}

type UiOptionSets = Record<string, UiOptionSet>;

appDomain.uiOptions = {};

/** Says how a class can be configured; the last line of its static block. Markup chooses a set by its name. */
export function setOptions({ prototype }: { prototype: object }, sets: UiOptionSets): void {
  appDomain.uiOptions[(prototype as { className: string }).className] = sets;
}

/** States in the order in which their style classes are added; each with its class, if it has one. */
export const states = (classes: Record<string, string>): UiStates => ({
  order: Object.keys(classes),
  params: Object.fromEntries(Object.entries(classes).map(([name, css]) => [name, css ? { css } : {}])),
});

/** Marks states that the class does not declare itself. */
export const dynamic = (table: UiStates, names: string[]): UiStates => {
  for (const name of names) table.params![name].dynamic = true;
  return table;
};

type Values = Record<string, unknown>;

const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Lays one value over another: records key by key, lists position by position. */
function merge(under: unknown, over: unknown): unknown {
  if (Array.isArray(over)) return [...over, ...(Array.isArray(under) ? under.slice(over.length) : [])];
  if (!isRecord(over)) return over;
  const merged: Values = isRecord(under) ? { ...under } : {};
  for (const [key, value] of Object.entries(over)) merged[key] = merge(merged[key], value);
  return merged;
}

const known = new WeakMap<object, UiOptionSets>();

/** The option sets of a class over those of the classes it extends, set by set of the same name. */
function getOptionSets(prototype: object): UiOptionSets {
  let sets = known.get(prototype);
  if (!sets) {
    const parent = Object.getPrototypeOf(prototype) as object;
    const inherited = parent && parent !== Object.prototype ? getOptionSets(parent) : {};
    const isNamed = Object.hasOwn(prototype, 'className');
    const own = isNamed ? appDomain.uiOptions[(prototype as { className: string }).className] : undefined;
    sets = merge(inherited, own ?? {}) as UiOptionSets;
    known.set(prototype, sets);
  }
  return sets;
}

/** The options that a set's name stands for; a set without options of its own has those of the default one. */
export function getOptions(prototype: object, set: string): UiOptionSet {
  const sets = getOptionSets(prototype);
  return sets[set] ?? sets.default ?? {};
}
