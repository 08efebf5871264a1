import type { IImageDesc } from '#core/resources/IImageDesc';
import type { IImageTileset } from '#core/resources/IImageTileset';
import type { ILegend } from './ILegend';
import type { Types } from './Types';

export type LegendValue = number | boolean | string | IImageDesc | IImageTileset | unknown[];

/** A record in which a formula's references are looked up, such as the sensor's last reading. */
export type ValuesContext = Record<string, unknown>;

/** What a legend's record says of a variable. */
export interface VariableEntry {
  name?: string;
  type?: string;
  value?: unknown;
  default?: unknown;
}

/** A named value of a formula. */
export interface IVariable {
  name?: string;
  metaType?: string;
  /** A literal, or a reference in braces. */
  metaValue?: string;
  /** Takes its place when it is empty or fails. */
  metaDefaultValue?: string;
  getType(): Types | undefined;
  getValue(): LegendValue | undefined;
  setValue(value: LegendValue | undefined): void;
  getLegend(): ILegend;
  /** The first context that holds a name wins. */
  getValuesContexts(): ValuesContext[];
  setValuesContexts(contexts: ValuesContext[]): void;
  /** Works out value and type. Throws when there is none, and a `LegendWarning` when the default had to do. */
  eval(): void;
}
