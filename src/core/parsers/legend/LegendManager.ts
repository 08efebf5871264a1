import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { ILegend } from './ILegend';
import type { ILegendManager } from './ILegendManager';

/** Holds the formulas of one tracker's sensors, so that one can refer to another. */
export class LegendManager implements ILegendManager {
  static {
    Classes.createClass(LegendManager, 'core.parsers.legend.LegendManager');
  }

  protected readonly m_legends = new HashTableCollection<ILegend>();

  getLegends(): HashTableCollection<ILegend> {
    return this.m_legends;
  }

  evalAll(): void {
    this.m_legends.forEach((legend) => {
      legend.eval();
    });
  }
}
