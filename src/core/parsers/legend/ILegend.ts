import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { ILegendManager } from './ILegendManager';
import type { IVariable, ValuesContext } from './IVariable';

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
