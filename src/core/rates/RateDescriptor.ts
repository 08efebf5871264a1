import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';
import type { IRateDescriptor, RateDescriptorEntry } from './IRateDescriptor';

const NOTHING: RateDescriptorEntry = {};
const GETTERS = { getId: 'id', getName: 'name', getDescription: 'description' } as const;

/** What the catalogue says of a tariff. */
export class RateDescriptor extends withGetters(NOTHING, GETTERS) implements IRateDescriptor {
  static {
    Classes.createClass(RateDescriptor, 'core.rates.RateDescriptor');
  }

  private static readonly s_nullDescriptor = new RateDescriptor();

  /** Stands in for the descriptor of a tariff that the catalogue lacks. */
  static getNullDescriptor(): RateDescriptor {
    return RateDescriptor.s_nullDescriptor;
  }

  loadFromData(entry: RateDescriptorEntry): void {
    this.m_entry = entry;
  }
}
