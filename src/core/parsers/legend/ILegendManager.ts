import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { ILegend } from './ILegend';

/** The formulas of one tracker's sensors by the sensors' names. */
export interface ILegendManager {
  getLegends(): IHashTableCollection<ILegend>;
  evalAll(): void;
}
