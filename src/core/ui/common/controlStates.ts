import type { UiStates } from './optionSets';

/** A state that a control can show: its name and style class, and where the control keeps it. */
interface ControlState {
  name: string;
  css: string;
  member: string;
  getter: string;
  setter: string;
  /** The class of the control knows nothing of it. */
  isDynamic: boolean;
}

const known = new WeakMap<UiStates, readonly ControlState[]>();

function read({ order = [], params = {} }: UiStates): readonly ControlState[] {
  return order.map((name) => {
    const { css = '', dynamic = false } = params[name] ?? {};
    const capitalized = name[0].toUpperCase() + name.slice(1);
    const [getter, setter] = [`get${capitalized}`, `set${capitalized}`];
    return { name, css, member: `m_${name}`, getter, setter, isDynamic: dynamic };
  });
}

/** The states of an option set, in the order in which their style classes are added. */
export function getControlStates(table: UiStates): readonly ControlState[] {
  let states = known.get(table);
  if (!states) {
    states = read(table);
    known.set(table, states);
  }
  return states;
}
