import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { Listed } from '#core/utils/toList';
import type { ILegendManager } from './ILegendManager';
import type { IVariable, ValuesContext, VariableEntry } from './IVariable';

/** A legend as the sensors service sends it. Its further members are for the screens, such as "command". */
export interface LegendEntry {
  visible?: unknown;
  editable?: unknown;
  variables?: { var?: Listed<VariableEntry> } | '' | null;
  /** Works out the result: the type is the result's, `f` the formula. */
  function?: VariableEntry & { f?: string };
  [more: string]: unknown;
}

/** The formula that turns a sensor's raw value into what the user sees. */
export interface ILegend {
  /** The name of its sensor. */
  getId(): string;
  /** Names the formula in the log. */
  getDesc(): string | undefined;
  setDesc(desc: string): void;
  getVisible(): boolean;
  getEditable(): boolean;
  getLegendManager(): ILegendManager;
  /** 0 is the sensor's last reading, 1 its description. */
  setValuesContextAt(context: ValuesContext, index: number): void;
  getVariables(): IHashTableCollection<IVariable>;
  /** Receives the formula's result. */
  getReturnVariable(): IVariable;
  /** Whether there is a formula that can be run. */
  getCanEval(): boolean;
  /** The return variable, or none when the formula or one of its variables fails. */
  eval(): IVariable | undefined;
  getCustomProperties(name: string): unknown;
}
